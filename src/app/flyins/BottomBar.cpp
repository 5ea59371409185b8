/*
 * Fills, opens, updates and closes a bar of gift slots that slides in and out. The list of places
 * fixes the order: OnAwake makes one slot and one label for each entry, so the index from SlotOf
 * fits both vectors, and it has to run before a slot can be shown. OpenBottomBar notes the shown
 * slots in BarInOutObjectsActive, which the later count updates go through. Closing runs as a
 * routine, which opening the bar again stops.
 */
#include "app/flyins/BottomBar.h"

#include "app/flyins/InOutManager.h"
#include "app/flyins/UnlimitedBooster.h"
#include "foundation/common/TweenSequence.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/rewards/GiftTypeExtensions.h"
#include "foundation/rewards/IconsPlaceholder.h"
#include "foundation/text/TimeLimitedAddon.h"

DESCRIBE(BottomBar, Board, Slots, Slot)

static std::vector<GiftType> WithAllInStock(std::vector<GiftType> kinds) {  // new ones come last
  for (auto& gift : stockedGifts)
    if (std::ranges::count(kinds, gift.kind) == 0) kinds.push_back(gift.kind);
  return kinds;
}
static const std::vector<GiftType> places =
    WithAllInStock({GiftType::Rocket, GiftType::Bomb, GiftType::Disco, GiftType::Pickaxe, GiftType::Paintbucket,
                    GiftType::Rake, GiftType::FreePlay});

static Ref<Object> BadgeOf(const Ref<Object>& slot) { return slot->Child("Shown/Badge"); }

void BottomBar::OnEnabled() {
  // Child i of Slots belongs to places[i], because OnAwake creates the slots in that order.
  for (std::size_t i = 0; i < places.size(); ++i)
    if (IsSpecialBall(places[i])) BadgeOf(Slots->Child(int(i)))->SetActive(UnlimitedBooster::Of(places[i]).Existed);
}
void BottomBar::OnLateUpdate() {
  // How far the board is from its home is added to each slot's own home: with the board 50 below,
  // the content of each slot is 50 below as well.
  Vector2 slid = Board->object->LocalPosition() - Board->Home();
  for (auto& slot : Slots->Children()) {
    auto shown = slot->Child("Shown");
    shown->SetLocalPosition(shown->Get<Frame>()->Home() + slid);
  }
}

// --- the part of the manager that makes, opens, fills and closes it
const std::vector<GiftType> InOutManager::altBarGifts = WithAllInStock(
    {GiftType::Bomb, GiftType::CrossRocket, GiftType::Disco, GiftType::Paintbucket, GiftType::Pickaxe, GiftType::Rake,
     GiftType::Rocket, GiftType::UnlimitedDisco, GiftType::UnlimitedBomb, GiftType::UnlimitedRocket});

void InOutManager::OnAwake() {
  auto bar = BarInOut->Get<BottomBar>();
  for (GiftType kind : places) {
    auto slot = bar->Slot.Create({}, bar->Slots);
    slot->Name = NameOf(kind);
    BarInOutObjects.push_back(slot);
    BarInOutText.push_back(slot->Child("Shown/Count/Text")->Get<Label>());
  }
}

// An unlimited booster has no place of its own here: it shares the slot and icon of its limited
// kind.
static GiftType Limited(GiftType kind) { return IsUnlimitedBooster(kind) ? UnlimitedToLimited(kind) : kind; }

// The place of a kind in the bar; below zero if it has none.
static int SlotOf(GiftType kind) {
  auto at = std::ranges::find(places, Limited(kind));
  return at == places.end() ? -1 : int(at - places.begin());
}

static bool IsUnlimitedNow(GiftType kind) { return IsSpecialBall(kind) && UnlimitedBooster::Of(kind).Existed; }

static std::string SlotText(GiftType kind) {
  // While the unlimited booster runs, the time left stands in place of the stored number.
  if (IsUnlimitedNow(kind)) return TimeLimitedAddon::GetDurationText(UnlimitedBooster::Of(kind).MinutesLeft());
  return std::to_string(PlayerPrefsManager::GetPrefValue<int>(GetPlayerPrefsEnum(kind)));
}

Ref<Object> InOutManager::GetBottomBarEndPosition(GiftType kind) {
  // FreePlay has a slot but is refused as an end position. It gets the logged error and a null
  // object, like a kind without a place.
  int slot = kind == GiftType::FreePlay ? -1 : SlotOf(kind);
  if (slot >= 0 && slot < int(BarInOutObjects.size())) {
    if (auto frame = BarInOutObjects[slot]->Get<Frame>()) frame->Home();  // the bar may have opened in this frame
    return BarInOutObjects[slot];
  }
  Log::Error("bottomBarObject not found for: {0}", kind);
  return {};
}

bool InOutManager::OpenBottomBar(const std::vector<GiftType>& kinds) {
  try {
    BarInOutObjectsActive.clear();
    // Slots from the last opening would otherwise stay beside the new ones.
    for (auto& slot : BarInOutObjects) slot->SetActive(false);
    for (GiftType kind : kinds) {
      int slot = SlotOf(kind);
      // Kinds without a place are skipped, which lets OpenBottomBarAll pass the whole enum. If
      // none is left, the bar is not opened and the result is false.
      if (slot < 0) continue;
      BarInOutObjects.at(slot)->SetActive(true);
      if (IconsPlaceholder::Instance)
        BarInOutObjects[slot]->Child("Shown/Icon")->Get<Picture>()->Sprite = ToIcon(Limited(kind));
      BarInOutText.at(slot)->Text = SlotText(Limited(kind));
      BarInOutObjectsActive.push_back({BarInOutObjects[slot], kind});
    }
    isBarInOutActive = !BarInOutObjectsActive.empty();
    if (!isBarInOutActive) return false;
    slidingOut.Stop();  // else it would hide what is shown now
    BarInOut->object->SetActive(true);
    BarInOut->StartSequence(0);
    return true;
  } catch (const std::exception& error) {
    Log::Error("InOutManager: {0}", error.what());
    return false;
  }
}

void InOutManager::OpenBottomBarAll() {
  std::vector<GiftType> kinds;
  for (auto& kind : AllOf<GiftType>()) kinds.push_back(GiftType(kind.value));
  OpenBottomBar(kinds);
}

bool InOutManager::CloseBottomBar(float waitTime) {
  if (!IsLive()) return false;
  if (!isBarInOutActive) return true;  // it is closed, or slides out already
  // While an earlier call still waits, the bar counts as active, so a new call replaces it and its
  // own waiting time holds.
  slidingOut.Stop();
  slidingOut = Run(SlideOut(waitTime));
  return true;
}

Routine InOutManager::SlideOut(float waitTime) {
  if (waitTime > 0) co_await Seconds(waitTime);
  float seconds = BarInOut->StartSequence(1);
  // Emptied when the slide begins, not when it ends: from here on CloseBottomBar returns at once,
  // and count updates no longer touch the slots that are leaving.
  BarInOutObjectsActive.clear();
  isBarInOutActive = false;
  co_await EndOfFrame();
  co_await Seconds(seconds);
  BarInOut->object->SetActive(false);
}

Running InOutManager::RequestCloseBottomBar() {
  // A new request takes the place of the one still waiting, so there is one waiter at most.
  _closeBottomBarRequestCor.Stop();
  return _closeBottomBarRequestCor = Run(CloseWhenFinished());
}

Routine InOutManager::CloseWhenFinished() {
  co_await Until(&GetInOutFinished);
  // The bar may have been closed by other code during the wait.
  if (BarInOutObjectsActive.empty()) co_return;
  // This only starts the closing, which runs in a routine of its own. Whoever waits for the
  // request goes on about a frame later, before the bar is hidden.
  CloseBottomBar(0.1f);
  co_await NextFrame();
}

bool InOutManager::BarOpeningControl(GiftType kind) {
  return std::find(altBarGifts.begin(), altBarGifts.end(), kind) != altBarGifts.end();
}
bool InOutManager::BarOpeningControl(const std::vector<GiftType>& kinds) {
  // One fitting kind is enough; an empty list gives false.
  return std::any_of(kinds.begin(), kinds.end(), [](GiftType kind) { return BarOpeningControl(kind); });
}

void InOutManager::AddInOutBarObjectCount(GiftType kind, int amount) {
  int slot = SlotOf(kind);
  // A running unlimited booster shows its time left, which a count must not overwrite.
  if (slot < 0 || kind == GiftType::FreePlay || IsUnlimitedNow(kind)) return;
  try {
    auto& label = BarInOutText.at(slot);
    if (IsUnlimitedBooster(kind)) BadgeOf(BarInOutObjects.at(slot))->SetActive(true);
    // The amount replaces the text and is not added to it: 3 makes the label read 3. For an
    // unlimited kind it is a duration, in the same unit as MinutesLeft.
    label->Text = IsUnlimitedBooster(kind) ? TimeLimitedAddon::GetDurationText(amount) : std::to_string(amount);
  } catch (const std::exception& error) {
    Log::Error("InOutManager: {0}", error.what());
  }
}

bool InOutManager::IncreaseInOutBarObjectCount() {
  try {
    // Reads the stored numbers again for the slots shown now. With none shown nothing changes, and
    // the result is still true.
    for (auto& [slot, kind] : BarInOutObjectsActive)
      if (IsBooster(kind) || IsSpecialBall(kind)) BarInOutText.at(SlotOf(kind))->Text = SlotText(kind);
    return true;
  } catch (const std::exception& error) {
    Log::Error("InOutManager: {0}", error.what());
    return false;
  }
}
