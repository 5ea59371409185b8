// What a special day changes on objects. Each looks for its key in the day's data when it is first shown; where the day
// has none, all stays as it is. Without a target it is the matching component of the same object.
#include "engine/Drawing.h"
#include "foundation/time/DateTimeSerializer.h"
#include "liveops/days/SpecialDays.h"

class SpecialDayComponent : public Component {
 public:
  std::string key;
  virtual void UpdateTarget() = 0;

 protected:
  static SpecialDayData& Day() {
    static SpecialDayData none;
    return SpecialDayManager::Instance ? SpecialDayManager::Instance->currentSpecialDay : none;
  }

 private:
  void OnEnabled() override {  // in time for the first picture
    if (!std::exchange(isUpdated, true)) UpdateTarget();
  }
  bool isUpdated = false;
};
DESCRIBE(SpecialDayComponent, key, UpdateTarget)

template <class T> class SpecialDayTarget : public SpecialDayComponent {
 public:
  Ref<T> target;

 protected:
  Ref<T> Target() const { return target ? target : Get<T>(); }
};

// --- pictures
class SpecialDaySpriteRenderer : public SpecialDayTarget<Picture> {
  void UpdateTarget() override {
    if (auto* sprite = Day().images.Find(key)) Target()->Sprite = *sprite;
  }
};
DESCRIBE(SpecialDaySpriteRenderer, target)

// For pictures that every day has: it is a mistake to forget one.
class SpecialDayImage : public SpecialDayTarget<Picture> {
  void UpdateTarget() override {
    if (!SpecialDayManager::Instance) return;
    auto* sprite = Day().images.Find(key);
    if (!sprite) throw std::runtime_error("the special day has no image " + key);
    Target()->Sprite = *sprite;
  }
};
DESCRIBE(SpecialDayImage, target)

// By chance that play knows nothing of.
class SpecialDayRandomImage : public SpecialDayTarget<Picture> {
  void UpdateTarget() override {
    static Dice dice(std::uint32_t(DateTimeSerializer::Timestamp::ToUnixTimeSeconds(DeviceClock::UtcNow())));
    auto* images = Day().imageLists.Find(key);
    if (!images || images->spriteList.empty()) return;
    Target()->Sprite = images->spriteList[std::size_t(dice.Range(0, int(images->spriteList.size())))];
  }
};
DESCRIBE(SpecialDayRandomImage, target)

// --- texts
class SpecialDayText : public SpecialDayTarget<Label> {
  void UpdateTarget() override {
    if (auto* text = Day().localizationKeys.Find(key)) Target()->Key = *text;
  }
};
DESCRIBE(SpecialDayText, target)

// --- objects
class SpecialDayObject : public SpecialDayComponent {
  void UpdateTarget() override {
    if (auto* isShown = Day().objectToggles.Find(key)) target->SetActive(*isShown);
  }

 public:
  Ref<Object> target;
};
DESCRIBE(SpecialDayObject, target)

class SpecialDayPrefab : public SpecialDayComponent {
  void UpdateTarget() override {
    auto* prefab = Day().prefab.Find(key);
    if (!prefab) return;
    auto old = target ? target : object;
    int place = old->Index();
    auto replacement = prefab->Create({}, old->Parent());
    replacement->SetLocalPosition(old->LocalPosition());
    replacement->SetLocalRotation(old->LocalRotation());
    old->Destroy();
    replacement->SetIndex(place);
  }

 public:
  Ref<Object> target;
};
DESCRIBE(SpecialDayPrefab, target)
