/*
 * Gives older levels their own special balls, the conditions under which groups leave them, and
 * their merges. On waking it fills the catalogue with its templates and rewrites the running
 * level's conditions. A tap on a special ball goes through ExplodeSpecialPairs to
 * StartCheckSpcCombo, which merges it with its most important neighbour or lets it explode alone.
 * MergeHint asks the same GetMostImportantNeighbor, so the hint and the tap agree on what can be
 * joined.
 */
#include "older/SpecialBallManager.h"

#include "classic/BallTypeData.h"
#include "engine/Tween.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/remote/EditorClassInitializer.h"
#include "level/balls/BallInfo.h"
#include "level/balls/BallManager.h"
#include "level/balls/TickExplodeGivenBalls.h"
#include "level/balls/special/IBallVisuals.h"
#include "level/balls/special/ISpecialMerge.h"
#include "level/balls/special/SpecialBall.h"
#include "level/boosters/BroughtAlong.h"
#include "level/core/GameRelevantDatas.h"
#include "level/core/GameStateManager.h"
#include "level/core/InGameEvents.h"
#include "level/core/Interaction.h"
#include "level/core/InteractionManager.h"
#include "level/hud/TopBarAnimationManager.h"
#include "older/spawn/BallSpawnManager.h"
#include "platform/remote/RemoteConfig.h"

DESCRIBE(SpecialBallCondition, Amount, SpecialBallType)
DESCRIBE(SpecialBallSpawnCondition, Conditions)
DESCRIBE(SpecialBallManager, SpecialBallSpawnConditions, Balls, Merges, MergeShowParticle,
         SpecialBallMergeCheckLayerMask)

// Their own names. What the player has brought along was made before.
static std::optional<std::string> NameForEvents(const BallBase& ball) {
  static constexpr std::string_view counted[]{"Rocket", "Bomb", "Disco"};
  bool isCounted = !ball.Get<BroughtAlong>() && std::ranges::count(counted, ball.MainType) > 0;
  return isCounted ? ball.MainType : "";
}

// The catalogue is the running level's own.
void SpecialBallManager::OnAwake() {
  // Has to come before balls are made from these templates.
  for (auto& [mainType, made] : Balls)
    BallTypesDataManager::Instance->BallSubTypeDataByMainType[mainType].BallTemplate = made;
  InGameEvents::NameOfNew.Add(this, &NameForEvents);
  BallManager::Instance->BoostersInOrder = {"Rocket", "CrossRocket", "Bomb", "Disco", "BombBomb"};
  BallManager::Instance->DoBoostersTakeTurns = false;
  GameRelevantDatas::Instance->MergeConditions.clear();
  ReadConditions();
}

void SpecialBallManager::OnStart() { BallManager::Instance->OnBallAdded.Add(this, &SpecialBallManager::OnBallAdded); }

static int ImportanceOf(const BallBase& ball) {
  static constexpr std::string_view inOrder[]{"Rocket", "CrossRocket", "Bomb", "Disco"};
  // Rocket gives 1, CrossRocket 2, Bomb 3 and Disco 4. Anything else gives 0, which the callers
  // take as not special.
  auto at = std::ranges::find(inOrder, ball.MainType);
  return at == std::end(inOrder) ? 0 : 1 + int(at - std::begin(inOrder));
}

void SpecialBallManager::OnBallAdded(Ref<BallBase> ball) {
  if (ImportanceOf(*ball) > 0) MergeShowParticle.Create(ball->object->Position(), ball->object);
  if (ball->MainType == "CrossRocket") ball->Score = EditorClassInitializer::Instance->Scores().rocket;
  // A disco ball needs a colour that the data knows. Otherwise it gets one of those that are
  // spawning now, or stays as it is if there are none.
  if (ball->MainType != "Disco" || InfoOf("Disco", ball->SubType)) return;
  auto colours = BallSpawnManager::Instance->GetCurrentNormalBallsColors();
  if (!colours.empty()) ball->ChangeToType(colours[std::size_t(Random::Range(0, int(colours.size())))]);
}

// --- what groups leave
static SpecialBallSpawnCondition FromServer() {
  static constexpr const char* key = "SpecialBallConditions";
  auto& remote = *RemoteConfig::Instance;
  // Values from any other source are passed over. The empty result has fewer conditions than
  // ReadConditions asks for, so the list set on this component holds; the same goes for text that
  // can't be parsed.
  if (remote.SourceOf(key) != RemoteConfig::Source::Server) return {};
  try {
    return FromJson<SpecialBallSpawnCondition>(remote.Text(key));
  } catch (const std::exception& error) {
    Log::Warning("The usual SpecialBallConditions hold: {0}", error.what());
    return {};
  }
}

static void AddCondition(const SpecialBallCondition& condition, std::vector<std::string> colours, std::string subType) {
  GameRelevantDatas::Instance->Conditions.push_back({.MainTypeThatExploded = "Normal",
                                                     .SubTypeThatExploded = std::move(colours),
                                                     .AmountNeedsToBeExploded = condition.Amount,
                                                     .MainTypeToSpawn = NameOf(condition.SpecialBallType),
                                                     .SubTypeToSpawn = std::move(subType)});
}

void SpecialBallManager::ReadConditions() {
  // Newcomers learn one after the other, and from groups of the usual size.
  static constexpr int lastWithoutAny = 2, lastWithoutDisco = 4;
  int level = StaticPlayerPref::LastOpenedLevel();

  static constexpr std::size_t least = 3;
  auto fromServer = FromServer();
  // A list from the server replaces the whole own list, never parts of it, and only if it has at
  // least three conditions.
  if (level > lastWithoutDisco && fromServer.Conditions.size() >= least) SpecialBallSpawnConditions = fromServer;

  std::vector<std::string> colours;
  for (auto& colour : AllOf<NormalBallType>())
    if (colour.value != int(NormalBallType::Blank)) colours.push_back(colour.name);
  GameRelevantDatas::Instance->Conditions.clear();
  for (auto& condition : SpecialBallSpawnConditions.Conditions) {
    bool isDisco = condition.SpecialBallType == SpecialBallType::Disco;
    bool isThere = GetSpecialBallTypeData(condition.SpecialBallType, NormalBallType::Red).IsKnown();
    // With 2 as the last opened level groups leave nothing special, with 3 or 4 all but disco
    // balls, and from 5 on those too. Types without ball data are left out at any level.
    if (!isThere || level <= (isDisco ? lastWithoutDisco : lastWithoutAny)) continue;
    // One condition serves all colours here, as the new ball's subtype doesn't depend on them. A
    // disco ball needs one condition for each colour, because a condition names a single subtype
    // to spawn.
    if (!isDisco) AddCondition(condition, colours, "Normal");
    else
      for (auto& colour : colours) AddCondition(condition, {colour}, colour);  // it has that of the group
  }
}

// --- pairs
SpcComboTypes ComboOf(const std::string& mainType, const std::string& other) {
  // Both orders are tried, so a rocket beside a bomb and a bomb beside a rocket find their combo
  // even if the enum names only one order.
  for (auto& name : {mainType + "_" + other, other + "_" + mainType})
    if (auto combo = ValueOf<SpcComboTypes>(name)) return *combo;
  return SpcComboTypes::None;
}

Ref<BallBase> SpecialBallManager::GetMostImportantNeighbor(const BallBase& clicked) const {
  Ref<BallBase> best;
  int most = 0;
  for (auto& [index, ball] : clicked.Neighboors) {
    // As most begins at 0, ordinary balls drop out here. Of two equally important neighbours the
    // first one found stays.
    if (!ball || ball->isDestroyed || !ball->isInteractable() || ImportanceOf(*ball) <= most) continue;
    best = ball;
    most = ImportanceOf(*ball);
  }
  // Only the best neighbour is tried: if it has no combo with the clicked ball, a lesser one
  // doesn't step in. This also keeps None from being looked up in Merges.
  if (!best || ComboOf(clicked.MainType, best->MainType) == SpcComboTypes::None) return nullptr;
  // A solid collider of the mask between the two centres keeps them apart, while areas don't. If
  // the ray meets nothing, the pair may merge.
  auto between = Physics::Ray(clicked.object->Position(), best->object->Position(), SpecialBallMergeCheckLayerMask);
  return std::ranges::all_of(between, [](auto& hit) { return hit.collider->IsArea; }) ? best : nullptr;
}

void SpecialBallManager::StartCheckSpcCombo(Ref<BallBase> clicked) {
  auto neighbour = GetMostImportantNeighbor(*clicked);
  if (neighbour) Run(Merge(clicked, neighbour, Merges[ComboOf(clicked->MainType, neighbour->MainType)]));
  else clicked->Explode(BallActionData::ByPlayer());
}

// The pair's own points count, not those of the two.
static MainAndSubType TakeOut(BallBase& ball) {
  ball.Score = 0;
  ball.Hold(BallHold::Merge);
  return {ball.MainType, ball.SubType};
}

Routine SpecialBallManager::Merge(Ref<BallBase> clicked, Ref<BallBase> neighbour, Template merge) {
  static constexpr float longest = 30, flight = 0.2f;  // seconds
  // Lives as long as this routine, so it spans the flight, the merge and the explosions that
  // follow.
  Interaction game("Game", longest);
  // Types and place are read before the wait, because both balls are gone when StartMerge needs
  // them.
  auto one = TakeOut(*clicked), other = TakeOut(*neighbour);
  Vector2 place = clicked->object->Position();
  Ref<Object> looks;
  auto visuals = neighbour->Get<IBallVisuals>();
  // Only the neighbour's looks fly to the clicked ball; the neighbour itself stays where it is
  // until it is destroyed.
  if (visuals && visuals->TryGetVisualObj(looks)) Tween::Move(looks, place, flight).Ease(Ease::InQuad);
  co_await Seconds(flight);
  // Either ball may have gone during the flight, hence the checks.
  if (neighbour) neighbour->Destroy();
  if (clicked) clicked->Destroy();

  // Puts a disco ball second: a clicked red one with a rocket beside it becomes the rocket first,
  // then the red disco ball. If the neighbour is the disco ball, the order is right already.
  if (one.MainType == "Disco") std::swap(one, other);  // its colour counts
  merge.Create<ISpecialMerge>(place)->StartMerge(one, other);
  while (InteractionManager::IsAnyInteractionRunning("ExplodeGivenBalls")) co_await NextFrame();
}

// --- the tap
class ExplodeSpecialPairs : public Component {
  void OnEnabled() override {
    Get<TickExplodeGivenBalls>()->ExplodeGivenBalls.Add(this, [](const std::vector<Ref<BallBase>>& balls) {
      // The first ball decides: groups of ordinary balls are left to others.
      if (balls.empty() || !balls[0] || !balls[0]->Get<SpecialBall>()) return;
      static constexpr int movesBeforeWarning = 6;  // the lamb worries then; this move isn't taken off yet
      if (GameRelevantDatas::Instance->MoveAmount != movesBeforeWarning)
        TopBarAnimationManager::React(LambReaction::LickPowerUps);
      SpecialBallManager::Instance->StartCheckSpcCombo(balls[0]);
    });
  }
};
DESCRIBE(ExplodeSpecialPairs)

// --- the hint
class MergeHint : public Component {
 public:
  Ref<Object> Shown;

 private:
  void OnStart() override { Run(Watch()); }
  Routine Watch() {
    static constexpr float often = 0.2f;
    auto ball = object->GetInParents<BallBase>();
    // Looks again five times a second, since neighbours change as balls move, and ends once the
    // ball is gone. The hint can therefore lag behind by up to 0.2 seconds.
    for (; ball; co_await Seconds(often)) {
      auto manager = SpecialBallManager::Instance;
      // The manager is tested first, as the last condition calls it.
      bool canJoin = manager && !GameStateManager::IsWon() && ball->isInteractable() && !ball->isDestroyed &&
                     manager->GetMostImportantNeighbor(*ball);
      if (Shown->IsActive() != canJoin) Shown->SetActive(canJoin);
    }
  }
};
DESCRIBE(MergeHint, Shown)
