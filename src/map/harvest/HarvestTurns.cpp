// The harvest's turns on the map.
#include "app/audio/AudioManager.h"
#include "app/buttons/LevelSlots.h"
#include "app/flyins/InOutManager.h"
#include "app/popups/WindowManager.h"
#include "engine/Tween.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "level/minigames/MiniGameData.h"
#include "map/MapCamera.h"
#include "map/PlayerIconMove.h"
#include "map/harvest/HarvestBottomBar.h"
#include "map/harvest/HarvestLesson.h"
#include "map/harvest/HarvestManager.h"
#include "map/harvest/HourlyHarvestNotificationPopup.h"
#include "map/turns/MapTurns.h"

// The crop of a field that has been won leaves its sign and is shown large, once.
class NewCropTurn : public MapTurn {
 public:
  Template Shown;

 private:
  // Looks for a field that ends with the level opened last and compares its index with the highest
  // one shown so far. When nothing is stored the answer is -1, so that field 0 counts as new too.
  Routine Take() override {
    int won = StaticPlayerPref::LastOpenedLevel();
    auto* field = HarvestFields::EndingWith(won);
    int last = PlayerPrefsManager::GetPrefValue<int>(PlayerPrefsEnums::lastUnlockedHarvestField, -1);
    auto bed = HarvestManager::Instance->FieldOf(won);
    // Each of these ends the turn with nothing shown: the level ends no field, the field has no
    // bed here, its crop has had its show, or no harvest waits. With 3 stored, the fields 0 to 3
    // are passed over and 4 goes on.
    if (!field || !bed || last >= field->FieldIndex || !HarvestManager::IsHarvestWaiting()) co_return;
    // Stored before the show and not after it, so that a crop whose flight is cut short by leaving
    // the map does not fly again.
    PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::lastUnlockedHarvestField, field->FieldIndex);
    co_await ShowLarge(bed->object->Child("Sign/Crop"));
  }

  // Hides the crop on the sign while its large copy is on its way, and undoes both in the
  // destructor. As a local of the routine it is also destroyed when the routine ends early. Both
  // objects are tested there, since they may have gone first.
  struct OnItsWay {  // also when the map is left meanwhile
    Ref<Object> crop, large;
    OnItsWay(Ref<Object> crop, Ref<Object> large) : crop(crop), large(large) { crop->SetActive(false); }
    ~OnItsWay() {
      if (large) large->Destroy();
      if (crop) crop->SetActive(true);
    }
  };

  Routine ShowLarge(Ref<Object> crop) {
    // Lives to the end of the routine, and so also covers the camera's way there and back.
    PlayingHarvestAnimation untilAllIsSeen;
    auto map = MapCamera::Instance;
    float before = map->object->Position().y;
    static constexpr float inSight = 6;  // metres that the view would have to move, as far as the page goes
    // Measures how far the view could really move, not how far away the crop is. With the view at
    // 20 and the crop at 30, but the bounds ending at 24, the difference is 4: not more than 6, so
    // the camera stays.
    bool isFar = std::abs(map->ApplyBounds(crop->Position()).y - before) > inSight;
    if (isFar) co_await map->StartSetMapPositionToGivenPosition(crop->Position());
    co_await FlyToTheMiddleAndBack(crop);
    if (isFar) co_await map->StartSetMapPositionToGivenPosition({0, before});
  }

  Routine FlyToTheMiddleAndBack(Ref<Object> crop) {
    auto& flights = *InOutManager::Instance;
    auto large = Shown.Create(flights.PlaceOf(crop), flights.ItemParent);
    large->Child("Crop")->Get<Picture>()->Sprite = crop->Get<Picture>()->Sprite;
    OnItsWay untilItIsBack(crop, large);
    AudioManager::Instance->PlaySoundOneShot(MapAudioNames::NewProduct);
    // The starting place has to be read before the first tween moves the copy, for the way back
    // ends there.
    Vector2 home = large->Position(), middle = Camera::Of(flights.ItemParent)->Seen().Center();
    large->SetLocalScale({0.1f, 0.1f});
    // Not awaited: it runs beside the move below, which takes the same 0.6 seconds, so that
    // waiting for the move covers both. The way back does the same with 0.4, and with the second
    // of rest the whole show takes 2 seconds.
    Tween::Scale(large, {1, 1}, 0.6f).Ease(Ease::OutBack);
    co_await Tween::Move(large, middle, 0.6f).Ease(Ease::InOutSine);
    co_await Seconds(1);
    Tween::Scale(large, {0.1f, 0.1f}, 0.4f).Ease(Ease::InQuad);
    co_await Tween::Move(large, home, 0.4f).Ease(Ease::InOutSine);
  }
};
DESCRIBE(NewCropTurn, Shown)

// The hourglass of a field that has been won flies to the harvest. While a harvest waits, no level's window opens by
// itself, but that of a mini game does.
class HarvestTurn : public MapTurn {
  Routine Take() override {
    auto harvest = HarvestManager::Instance;
    // The hourglass goes first and is waited for, so that the question whether crops are ready is
    // asked after its flight.
    if (harvest->IsHourglassDue()) co_await harvest->StartHarvestFreeTimerCor();
    if (!harvest->AreCropsReady()) co_return;
    bool isLesson = harvest->IsHarvestTutorialDue();
    // With level 20 opened last, this asks for a mini game before 21. A lesson goes on even if one
    // is due, since Teach itself leads to the next level's window.
    if (isLesson || !MiniGameDataHandler::IsDue(StaticPlayerPref::LastOpenedLevel() + 1))
      MapTurns::Instance->GoOnWith("Champions league");
    if (isLesson) co_await Teach();
  }

  // Owns the lesson's object for the length of a block, so that each way out of it, an early
  // co_return too, takes the object away.
  struct Lesson {
    Ref<HarvestLesson> there = HarvestLesson::Begin();
    Lesson() = default;
    ~Lesson() {
      if (there) there->object->Destroy();
    }
    // A copy would destroy the same object when it went.
    Lesson(const Lesson&) = delete;
  };

  static Opening AskForNotifications() {
    auto& windows = *WindowManager::Instance;
    // Written before the window opens, because the answer reads this count and reports it to
    // analytics.
    PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::notificationPermissionCheckCount, 1);
    windows.hourlyHarvestNotificationPopup->Get<HourlyHarvestNotificationPopup>()->SetInfoText(true);
    return windows.OpenWindow(windows.hourlyHarvestNotificationPopup, WindowOpenOrders::NormalPriority);
  }

  // First the harvest, then the level that comes next.
  Routine Teach() {
    // Read once before the first wait, so that the button, the check and the window at the end all
    // mean the same level.
    int next = StaticPlayerPref::LastOpenedLevel() + 1;
    {
      // The block ends before the window is asked for below, so that the lesson's object is gone
      // by then.
      Lesson lesson;
      co_await lesson.there->PointAt(HarvestBottomBar::Instance->ReadyOnMap, "lessonHarvest");
      co_await HarvestManager::Instance->HarvestObjects(false);
      co_await AskForNotifications();
      auto map = MapCamera::Instance;
      auto button = map->GetLevelButton(next);
      // Without a visible button, or when the player can't go on from the level before it, the
      // lesson ends here. This leaves the whole routine, so that no level window is asked for
      // either.
      if (!button || !button->object->IsActive() || !PlayerIconMove::CanPlayerProceed(next - 1)) co_return;
      co_await map->StartSetMapPositionToGivenPosition(button->object->Position() +
                                                       Vector2{0, map->cameraSetPositionOffset});
      co_await lesson.there->PointAt(button->object, "lessonNextLevel");
    }
    LevelSlots::OpenMenuPlay.Raise(next, true, true);
  }
};
DESCRIBE(HarvestTurn)
