// Behaviours that tell the level of balls that come and go: its registry, its spawn points and its score.
#include "app/scenes/SceneManagement.h"
#include "level/balls/BallManager.h"
#include "level/balls/OnActionBase.h"
#include "level/core/InGameEvents.h"
#include "level/core/ScoreManager.h"
#include "level/files/SpawnGroupData.h"

using EventTypes = std::span<const std::pair<std::string_view, const char*>>;

// Raises the event name paired with the kind. A kind that the table lacks raises nothing.
static void Count(std::string_view kind, EventTypes types, Vector2 position) {
  for (auto& [counted, type] : types)
    if (kind == counted) InGameEvents::Happened.Raise(type, position);
}

// Offers the ball to the registry first, and only then raises the events about it.
class OnStartAddToBallManager : public OnActionBase {
  bool OnAction(const BallActionData&) override {
    auto ball = AttachedBall();
    BallManager::Instance->TryAddBall(ball);
    static constexpr std::pair<std::string_view, const char*> created[]{
        {"Rocket", "Rocket"}, {"CrossRocket", "Bomb"}, {"BombBomb", "Disco"}, {"DiscoDisco", "DiscoDisco"}};
    // Three answers are possible: no name leaves the choice to the table by main type, an empty
    // name keeps this event silent, and any other name is raised instead of the table's.
    auto name = InGameEvents::NameOfNew.Ask(*ball);
    if (!name) Count(ball->MainType, created, object->Position());
    else if (!name->empty()) InGameEvents::Happened.Raise(*name, object->Position());
    // Raised for every new ball, whatever became of the named event above.
    InGameEvents::BallCreated.Raise(ball->MainType, ball->SubType, object->Position());
    return true;
  }
};
DESCRIBE(OnStartAddToBallManager)

class OnDisableRemoveFromBallManager : public OnActionBase {
  bool OnAction(const BallActionData&) override {
    auto ball = AttachedBall();
    // When a level is left, the registry may go first, and a ball before it has come into play.
    auto registry = BallManager::Instance;
    // TryRemoveBall is called only for an index that the registry holds.
    if (registry && registry->BallsByIndex.Has(ball->Index)) registry->TryRemoveBall(ball);
    static constexpr std::pair<std::string_view, const char*> gone[]{
        {"Yellow", "ballColorYellow"}, {"Red", "ballColorRed"},       {"Blue", "ballColorBlue"},
        {"Pink", "ballColorPink"},     {"Purple", "ballColorPurple"}, {"Green", "ballColorGreen"}};
    // Only normal balls are counted by colour, so the table is searched by sub type, not by main
    // type as for new balls.
    if (ball->MainType == "Normal") Count(ball->SubType, gone, object->Position());
    // A ball that is merely switched off, without isDestroyed, doesn't raise this event.
    if (ball->isDestroyed) InGameEvents::BallDestroyed.Raise(ball->MainType, ball->SubType, object->Position());
    return true;
  }
};
DESCRIBE(OnDisableRemoveFromBallManager)

class OnDisableGiveScore : public OnActionBase {
  bool OnAction(const BallActionData&) override {
    int score = AttachedBall()->Score;
    // A ball worth nothing reports false, as no score was due.
    if (score < 1) return false;
    auto manager = ScoreManager::Instance;
    // In a mini game, or when the score manager is already gone, the points are dropped, yet the
    // result is still true.
    if (manager && !SceneManagement::IsCurrentSceneMiniGameCommon()) manager->AddScore(score, object->Position());
    return true;
  }
};
DESCRIBE(OnDisableGiveScore)

// A ball that goes makes room for the next one.
class OnDisableRemoveFromConnectedSpawnGroupEntry : public OnActionBase {
  bool OnAction(const BallActionData&) override {
    // CurrentAmount is the entry's count of its balls, lowered by one for each that goes. A ball
    // without an entry changes no count.
    if (auto entry = AttachedBall()->GetConnectedSpawnEntry()) --entry->CurrentAmount;
    return true;
  }
};
DESCRIBE(OnDisableRemoveFromConnectedSpawnGroupEntry)
