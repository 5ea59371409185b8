// Lets rewards fly from where they were won to the counter or button that holds them, and owns the bar at the foot of
// the screen that boosters fly to. Whatever has to wait until all have landed asks GetInOutFinished().
#pragma once
#include <memory>

#include "app/flyins/InOutRules.h"
#include "engine/Complete.h"
#include "engine/Tween.h"
#include "engine/View.h"
#include "foundation/rewards/GiftAmount.h"

class FlyingItem;
class InOutPrefs;
class TweenSequence;

struct InOutBottomBarObject {
  Ref<Object> BarObject;
  GiftType BarObjectType;  // as it was asked for
};

class InOutManager : public LastingSingleton<InOutManager, InOutRules> {
 public:
  // --- flights
  // As the rule says, with giftAmount items at most. Without a sprite the rule's own. Rewards fly over the interface:
  // of what lies in the map or a level, take the PlaceOf.
  std::shared_ptr<InOutPrefs> CreateInOut(int giftAmount, Vector2 start, Vector2 end, const InOutRule& rule,
                                          Sprite sprite = {});
  Vector2 PlaceOf(Ref<Object> object) const;
  Running StartInOutRoutine(std::shared_ptr<InOutPrefs> flight);

  static inline int InOutCheck = 0;  // flights that have begun and not yet ended
  static bool GetInOutFinished() { return InOutCheck < 1; }
  static bool IncreaseInOutCheck() { return ++InOutCheck, true; }  // for a feature that flies things by itself
  static bool DecreaseInOutCheck() { return --InOutCheck, true; }
  bool IsInProgress() const;  // also flights to the level button
  bool IsParticleInOutInProgress() const { return _particleInOutCount > 0; }

  Running WaitInoutAndDo(Function<void()> action);
  static Running RunAfterAllFinished(std::vector<std::shared_ptr<InOutPrefs>> flights, Function<void()> callback,
                                     float delay = 0);
  // Clears a count that no flight stands behind any more, so many seconds from now. Only a longer one replaces it.
  Running StartInOutWatchdog(float time);

  OrderedMap<int, std::shared_ptr<InOutPrefs>> InOutDict;  // those on their way, by ID
  Template InOutTemplate;                                  // what flies, if a flight has nothing of its own
  Ref<Object> ItemParent;                                  // of what flies
  Curve DropAnimCurveY;                                    // height while dropping, over the part of its time
  float zeroDistance = 1;                                  // so far from its end an item that dropped begins to fade
  int SoundPlayValueForCoins = 5;                          // of so many items one is heard, if there are so many
  float inOutScaleAnimTime = 0.3f, inOutScaleAnimValue = 1.5f;  // of the pulse of a target
  InOutRule inOutRule;                                          // of the flight made last

  // --- rewards and their counters
  // The reward is stored when the flight starts; its counter follows as the items land. Call it between CreateInOut and
  // Play.
  void SetupGiftsForInOut(InOutPrefs& flight, GiftType kind, int addAmount);
  static int CalculateInOutMaxAmount(int rewardCount);  // 1 to 3
  static void CalculateInOutMaxAmount(InOutPrefs& flight, int rewardCount);
  static Ref<Object> GetInOutEndTransform(GiftType kind);
  Ref<Object> GetBottomBarEndPosition(GiftType kind);
  // Grows to the scale and back. While it does, further calls for the same target do nothing.
  void PerformInOutTargetAnimation(Ref<Object> target, float time, Vector2 scale);
  void Shrink(Ref<Object> target, float time, Function<void()> onComplete = {});
  // The rule for rewards from the store, in a level or on the map; none elsewhere.
  const InOutRule* SetInAppsAndCampaignsInOutRule() const;
  // The last reward of this kind changes places with the first reward, unless that is of the kind already.
  static void SetInOutPriority(std::vector<GiftAmount>& rewards, GiftType kind);

  // For developers: so many coins, and a crowd.
  void TestSetupCoinInout(int imageCount);
  void InOutTest();

  using Items = Complete<OrderedMap<GiftType, Template>,
                         Each<GiftType, GiftType::None, GiftType::Hammer, GiftType::ExtraFiveMoves,
                              GiftType::ExtraOneMove, GiftType::ExtraThreeMoves>>;
  Items giftTypeTemplateMap;
  Template Item(GiftType kind) const;  // fails if there is none

  // --- the bar at the foot of the screen
  bool OpenBottomBar(const std::vector<GiftType>& kinds);  // false if none of them has a place there
  void OpenBottomBarAll();
  bool CloseBottomBar(float waitTime);
  Running RequestCloseBottomBar();  // when all have landed
  static bool BarOpeningControl(const std::vector<GiftType>& kinds);
  static bool BarOpeningControl(GiftType kind);  // whether the bar should open for it
  void AddInOutBarObjectCount(GiftType kind, int amount);
  bool IncreaseInOutBarObjectCount();  // what is shown comes from storage again

  static const std::vector<GiftType> altBarGifts;
  Ref<TweenSequence> BarInOut;               // slides in and out
  std::vector<Ref<Object>> BarInOutObjects;  // rocket, bomb, disco, pickaxe, paint bucket, rake, free play, new kinds
  std::vector<Ref<Label>> BarInOutText;
  std::vector<InOutBottomBarObject> BarInOutObjectsActive;
  bool isBarInOutActive = false;

  // --- flights to the current level's button on the map
  struct InOutData;
  void Move(std::shared_ptr<InOutData> data);
  void MoveObjects(std::shared_ptr<InOutData> data);
  void MoveParticles(std::shared_ptr<InOutData> data);
  Vector2 CurrentLevelButtonPosition() const;
  static int ClampAmount(int amount, int max) { return std::min(amount, max); }

  Vector2 currentLvlBtnOffset;
  int maxAmountParticles = 20, maxAmountObjects = 5;
  float scaleMultiplier = 1;
  // Over the part of the time: the part of the way, metres beside it, and size.
  Curve movement{{{0, 0, 1, 1}, {1, 1, 1, 1}}}, curve{{{0, 1}, {1, 1}}}, scale{{{0, 1, -1, -1}, {1, 0, -1, -1}}};

 private:
  void OnAwake() override;
  Routine InOutRoutine(std::shared_ptr<InOutPrefs> flight);
  void StartItem(std::shared_ptr<InOutPrefs> flight);
  Routine FlyItem(std::shared_ptr<FlyingItem> item);
  Routine Drop(std::shared_ptr<FlyingItem> item);
  Routine FlyStraight(std::shared_ptr<FlyingItem> item);
  Routine FollowPath(std::shared_ptr<FlyingItem> item);
  Routine WaitAndDo(Function<void()> action);
  Routine WaitForAll(std::vector<std::shared_ptr<InOutPrefs>> flights, Function<void()> callback, float delay);
  Routine ClearStaleCount(float after);
  static void BindCounter(InOutPrefs& flight, GiftType kind, int addAmount);
  static void SetUpGiftsForLifeSystem(InOutPrefs& flight, GiftType kind, int addAmount);
  Routine SlideOut(float waitTime);
  Routine CloseWhenFinished();
  Routine SendObjects(std::shared_ptr<InOutData> data);
  void PlaceObject(Object& object, Vector2 from, Vector2 to, float part);
  Routine FlyObject(Ref<Object> object, Vector2 to, std::shared_ptr<InOutData> data);
  void AddCoinCollectionData(Particles& particles, const InOutData& data);
  Routine SendParticles(std::shared_ptr<InOutData> data);

  float LongestWatchDogTime = 0;
  Running InOutWatchDog;
  struct Pulse {
    Ref<Object> target;
    Tween tween;
  };
  std::vector<Pulse> pulses;
  Running slidingOut, _closeBottomBarRequestCor;
  int _particleInOutCount = 0, _objectInOutCount = 0;
};
