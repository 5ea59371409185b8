// What levels tell the collectible events, and when these pay.
#include "classic/BallTypeData.h"
#include "level/core/InGameEvents.h"
#include "level/goals/GoalIcons.h"
#include "liveops/events/collectible/InGameEventsManager.h"
#include "liveops/events/daily/InGameEventTriggerManager.h"
#include "map/turns/MapTurn.h"

// --- balls, by the names that older levels have for them

// The first kind that is called so today.
template <class Kind, class F> static Kind KindOf(const std::string& mainType, F typeOf) {
  for (auto& kind : AllOf<Kind>())
    if (typeOf(Kind(kind.value)).MainType == mainType) return Kind(kind.value);
  return Kind::Blank;
}

static CollectiblesData NamesOf(const std::string& mainType, const std::string& subType) {
  // A name can fit several kinds. Each match is kept in its own field, and a later one overwrites
  // BallType: mission wins over obstacle, obstacle over special, special over normal.
  // CollectiblesData::Counts then compares just the field that BallType points to.
  CollectiblesData names;
  auto take = [&](BallType type, auto kind) {
    if (kind != decltype(kind)::Blank) names.BallType = type;
    return kind;
  };
  // KindOf compares main types and nothing else, so one colour does for the lookup.
  constexpr auto anyColour = NormalBallType::Red;
  auto special = [](SpecialBallType kind) { return GetSpecialBallTypeData(kind, anyColour); };
  auto obstacle = [](ObstacleBallType kind) { return GetObstacleBallTypeData(kind, anyColour); };
  auto goal = [](MissionBallType kind) { return GetMissionBallTypeData(kind, 1, anyColour); };
  // "Normal" with "Red" gives Red. A sub type without a value ends as Blank and leaves BallType
  // alone.
  auto colour = mainType == "Normal" ? ValueOf<NormalBallType>(subType) : std::nullopt;
  names.NormalBallType = take(BallType::Normal, colour.value_or(NormalBallType::Blank));
  // "BombBomb" is looked up as "Bomb" here, so events can't tell the two apart as specials.
  names.SpecialBallType =
      take(BallType::Special, KindOf<SpecialBallType>(mainType == "BombBomb" ? "Bomb" : mainType, special));
  names.ObstacleBallType = take(BallType::Obstacle, KindOf<ObstacleBallType>(mainType, obstacle));
  names.MissionBallType = take(BallType::Mission, KindOf<MissionBallType>(mainType, goal));
  return names;
}

static void Count(const std::string& mainType, const std::string& subType, EventCondition condition, Vector2 position) {
  auto events = InGameEventsManager::Instance;
  // Comes before NamesOf, so that the search through three lists of kinds is spared when nothing
  // can count.
  if (!events || events->Events.IsEmpty() || !InGameEventTriggerManager::DoBallsCount()) return;
  auto happening = NamesOf(mainType, subType);
  happening.eventCondition = condition;
  events->CheckAndAddEventCollectibles(happening, GoalIconOf(mainType, subType), position);
}
static auto created = InGameEvents::BallCreated.Always([](std::string mainType, std::string subType, Vector2 at) {
  Count(mainType, subType, EventCondition::Created, at);
});
static auto destroyed = InGameEvents::BallDestroyed.Always([](std::string mainType, std::string subType, Vector2 at) {
  Count(mainType, subType, EventCondition::Destroyed, at);
});

// --- what else there is
static MiscEventType OtherOf(NewEventType type) {
  switch (type) {
    case NewEventType::remainingMoves:
      return MiscEventType::Moves;
    case NewEventType::firstTry:
      return MiscEventType::FirstTry;
    case NewEventType::threeStars:
      return MiscEventType::ThreeStar;
    default:
      return MiscEventType::Blank;
  }
}

static auto count = InGameEventTriggerManager::Happened.Always([](NewEventType type, Vector2 position) {
  CollectiblesData other;
  other.MiscEventType = OtherOf(type);
  // Has to stop here: with BallType::Event, a Blank would equal the MiscEventType of a record that
  // has Blank there, and could count for it.
  if (other.MiscEventType == MiscEventType::Blank) return;
  // eventCondition keeps its default, and Counts compares it first, so a record for moves or stars
  // has to carry that same value.
  other.BallType = BallType::Event;
  if (auto events = InGameEventsManager::Instance) events->CheckAndAddEventCollectibles(other, {}, position);
});

class CollectibleEventsTurn : public MapTurn {
  Routine Take() override {
    auto events = InGameEventsManager::Instance;
    if (!events) co_return;
    // CheckEvents returns before completed collectibles are looked for. That second step is
    // awaited, so the turn lasts until it is done.
    events->CheckEvents();
    co_await Run(events->CheckForCompletedCollectibles());
  }
};
DESCRIBE(CollectibleEventsTurn)
