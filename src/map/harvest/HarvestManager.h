// The harvest: when crops are ripe, what they pay, and how they are brought in. It stands on each page of the map.
#pragma once
#include "map/harvest/FieldManager.h"

enum class HarvestState {
  Blank,
  InactiveHarvest,    // until there are new levels, and before the first field
  HarvestCropsReady,  // the player can harvest
  HarvestTimeSpan,    // crops are growing
};

class HarvestManager : public SceneSingleton<HarvestManager> {
 public:
  // --- when
  HarvestState HarvestStatus() const { return state; }
  static inline Event<void(HarvestState)> HarvestStateChanged;
  static bool IsHarvestAllowed();  // not while the player waits for new levels
  static bool IsHarvestWaiting();  // a field has been won and not yet harvested
  bool AreCropsReady() const { return state == HarvestState::HarvestCropsReady; }
  bool IsHarvestTutorialDue() const;                        // until the first harvest
  static float Progress();                                  // from the last harvest to the next, from 0 to 1
  static void SendHarvestNotification(int seconds = 3600);  // the reminder comes then

  // --- what
  static int CalculateCoinAmount();
  // Once for each time that crops are ripe, whoever calls: a video that ends after the harvest brings nothing more.
  Running HarvestObjects(bool doubleCoin);

  // --- the beds of this page
  void ShowFieldsOf(int lastReleasedLevel);     // and hides those whose levels are still to come
  Ref<FieldManager> FieldOf(int highestLevel);  // its upper bed, if it has two; none on another page

  // --- the hourglass that stands where a field ends. It flies to the player's button when the field has been won, and
  // the crops are ripe as it lands. Where none can fly they are ripe at once.
  bool IsHourglassDue() const { return isHourglassDue; }
  Routine StartHarvestFreeTimerCor();
  bool IsHarvestAnimationPlaying = false;

  float HarvestCameraAnchorOffset = 1;  // of the view's middle above a bed that is harvested
  int MostCrops = 26;                   // that fly

 private:
  void OnEnabled() override;
  void OnDisabled() override;
  void NoteClearedField();
  bool CanHourglassFly() const;
  void PlaceHourglasses();
  void Refresh();
  void ShowCrops();
  void SetState(HarvestState now);
  const std::vector<Ref<FieldManager>>& Fields();

  void OweHarvest(bool doubleCoin);
  Routine HarvestCropsCorNew(bool doubleCoin);
  Ref<FieldManager> NearestRipeField();
  Running LetCropsFly(Ref<FieldManager> seen);
  void OpenNextWindow();

  std::vector<Ref<FieldManager>> fieldManagers;  // in their order
  HarvestState state = HarvestState::Blank;
  bool isHourglassDue = false;
};

// As long as it lives, the back key does nothing.
class PlayingHarvestAnimation {
 public:
  PlayingHarvestAnimation();
  ~PlayingHarvestAnimation();
  PlayingHarvestAnimation(const PlayingHarvestAnimation&) = delete;

 private:
  Ref<HarvestManager> manager;
};
