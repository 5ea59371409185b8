// What levels tell the collectible events, and when these pay.
#include "liveops/events/collectible/InGameEventsManager.h"
#include "liveops/events/daily/InGameEventTriggerManager.h"
#include "map/turns/MapTurn.h"

static CollectiblesData Ball(NormalBallType color) {
  CollectiblesData popped;
  popped.BallType = BallType::Normal;
  popped.NormalBallType = color;
  return popped;
}
static CollectiblesData Made(SpecialBallType ball) {
  CollectiblesData made;
  made.BallType = BallType::Special;
  made.SpecialBallType = ball;
  made.eventCondition = EventCondition::Created;
  return made;
}
static CollectiblesData Other(MiscEventType type) {
  CollectiblesData other;
  other.BallType = BallType::Event;
  other.MiscEventType = type;
  return other;
}

static CollectiblesData HappeningOf(NewEventType type) {
  switch (type) {
    case NewEventType::Rocket:
      return Made(SpecialBallType::Rocket);
    case NewEventType::Bomb:
      return Made(SpecialBallType::Bomb);
    case NewEventType::Disco:
      return Made(SpecialBallType::Disco);
    case NewEventType::remainingMoves:
      return Other(MiscEventType::Moves);
    case NewEventType::firstTry:
      return Other(MiscEventType::FirstTry);
    case NewEventType::threeStars:
      return Other(MiscEventType::ThreeStar);
    case NewEventType::ballColorBlue:
      return Ball(NormalBallType::Blue);
    case NewEventType::ballColorGreen:
      return Ball(NormalBallType::Green);
    case NewEventType::ballColorPink:
      return Ball(NormalBallType::Pink);
    case NewEventType::ballColorPurple:
      return Ball(NormalBallType::Purple);
    case NewEventType::ballColorRed:
      return Ball(NormalBallType::Red);
    case NewEventType::ballColorYellow:
      return Ball(NormalBallType::Yellow);
    case NewEventType::DiscoDisco:  // has no name among these
    case NewEventType::blank:
      break;
  }
  return {};
}

static auto count = InGameEventTriggerManager::Happened.Always([](NewEventType type, Vector2 position) {
  auto picture = NewDailyEventTypesPlaceHolder::IconOf(type);
  if (auto events = InGameEventsManager::Instance)
    events->CheckAndAddEventCollectibles(HappeningOf(type), picture, position);
});

class CollectibleEventsTurn : public MapTurn {
  Routine Take() override {
    auto events = InGameEventsManager::Instance;
    if (!events) co_return;
    events->CheckEvents();
    co_await Run(events->CheckForCompletedCollectibles());
  }
};
DESCRIBE(CollectibleEventsTurn)
