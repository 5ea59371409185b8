/*
 * Pairs touching special balls and replaces each pair with one merged ball. Events from
 * BallManager keep BallsToBeChecked filled with the balls whose kind can begin a merge, and a
 * coroutine goes through them until the level is won. For each ball it looks for a neighbour that
 * a rule accepts, then freezes, slides and destroys the two and creates their successor. Merges of
 * one pass run one after another, because each is awaited.
 */
#include "level/balls/special/CheckSelectedBallsMerge.h"

#include "engine/Tween.h"
#include "level/balls/BallTypesDataManager.h"
#include "level/balls/special/IBallVisuals.h"
#include "level/balls/special/INeighboorTrigger.h"
#include "level/balls/special/IOnMergeSpecialBall.h"
#include "level/balls/special/ISpecialMergeMainAndSubTypes.h"
#include "level/core/GameRelevantDatas.h"
#include "level/core/GameStateManager.h"
#include "level/core/Interaction.h"
#include "level/core/InteractionManager.h"

DESCRIBE(CheckSelectedBallsMerge, waitTimeBeforeMergeTime, mergeTime, interactionGroupsToStopMergeList,
         BallsToBeChecked)

using Rule = MainAndSubTypeToMergeAndChangeTo;

template <class T> static bool Has(const std::vector<T>& list, const T& wanted) {
  return std::ranges::count(list, wanted) > 0;
}

void CheckSelectedBallsMerge::OnStart() {
  BallManager::Instance->OnBallAdded.Add(this, &CheckSelectedBallsMerge::OnBallAdded);
  BallManager::Instance->OnBallRemove.Add(this, &CheckSelectedBallsMerge::OnBallRemove);
  Run(CheckAllMerges());
}

// --- the rules
void CheckSelectedBallsMerge::OnBallAdded(Ref<BallBase> ball) {
  auto& rules = GameRelevantDatas::Instance->MergeConditions;
  auto rule = std::ranges::find(rules, ball->MainType, &Rule::MainType);
  if (rule != rules.end() && Has(rule->SubTypes, ball->SubType)) BallsToBeChecked[ball->Index] = ball;
}

// The order of the two counts: the first must fit the rule's own kind, the second the kind it
// merges with. The pointer leads into MergeConditions and holds only while that list stays
// unchanged.
static const Rule* RuleFor(const BallBase& first, const BallBase& second) {
  auto& rules = GameRelevantDatas::Instance->MergeConditions;
  auto rule = std::ranges::find_if(
      rules, [&](const Rule& each) { return each.MainType == first.MainType && Has(each.SubTypes, first.SubType); });
  bool fits =
      rule != rules.end() && rule->MainTypeMergeWith == second.MainType && Has(rule->SubTypesMergeWith, second.SubType);
  return fits ? &*rule : nullptr;
}

// --- finding pairs
static bool CanMerge(Ref<BallBase> ball) { return ball && !ball->isDestroyed && ball->isInteractable(); }

Routine CheckSelectedBallsMerge::CheckAllMerges() {
  while (GameStateManager::Instance->GetGameState() != GameState::Win) {
    // Waiting comes first, so the loop gives up control in each round even when a running
    // interaction forbids merging.
    co_await NextFixedStep();
    if (!InteractionManager::IsAnyInteractionRunning(interactionGroupsToStopMergeList)) co_await MergeAllOnce();
  }
}

Routine CheckSelectedBallsMerge::MergeAllOnce() {
  Balls watched, met;
  // A copy is needed: merging destroys and creates balls, and the events for that change
  // BallsToBeChecked while this coroutine is suspended.
  for (auto& [index, ball] : BallsToBeChecked) watched.push_back(ball);
  for (auto& ball : watched) {
    // An earlier merge of this pass may have taken seconds, so each ball is tested again when its
    // turn comes.
    if (!CanMerge(ball) || Has(met, ball)) continue;
    met.push_back(ball);
    Template merged = FindPartner(ball, met);
    // FindPartner adds the neighbour just before it returns a template, so with a template in hand
    // the last one met is the partner.
    if (merged) co_await Merge(ball, met.back(), merged);
  }
}

Template CheckSelectedBallsMerge::FindPartner(Ref<BallBase> ball, Balls& met) {
  for (auto& [index, neighbour] : ball->Neighboors) {
    if (!CanMerge(neighbour) || Has(met, neighbour)) continue;
    auto rule = RuleFor(*ball, *neighbour);
    if (!rule) continue;
    met.push_back(neighbour);
    Template merged;
    // If no template exists for the kind, the search goes on, but that neighbour stays met and is
    // passed over for the rest of the pass.
    if (BallTypesDataManager::Instance->TryGetBallTemplateByType(rule->MainTypeToSpawn, merged)) return merged;
  }
  return {};
}

// --- merging
void CheckSelectedBallsMerge::Freeze(BallBase& ball) {
  ball.Hold(BallHold::Merge);
  Ref<Collider> reach;
  auto trigger = ball.Get<INeighboorTrigger>();
  if (trigger && trigger->TryGetNeighboorTrigger(reach)) reach->SetEnabled(false);
}

void CheckSelectedBallsMerge::SlideLooks(const BallBase& ball, Vector2 to) const {
  Ref<Object> looks;
  auto visuals = ball.Get<IBallVisuals>();
  // Only the pictures move, and for as long as Merge then waits, so they meet when the balls are
  // destroyed.
  if (visuals && visuals->TryGetVisualObj(looks)) Tween::Move(looks, to, mergeTime);
}

static Ref<BallBase> CreateMergedBall(Template merged, Vector2 position, MainAndSubType first, MainAndSubType second) {
  auto ball = merged.Create<BallBase>(position, BallManager::Instance->object);
  ball->ChangeToType(ball->SubType);
  if (auto kinds = ball->Get<ISpecialMergeMainAndSubTypes>())
    kinds->SetFirstAndSecondMergedSpecialBallsMainAndSubTypes(std::move(first), std::move(second));
  return ball;
}

Routine CheckSelectedBallsMerge::Merge(Ref<BallBase> first, Ref<BallBase> second, Template merged) {
  Interaction merging("MergeGivenBalls");
  // Kinds, middle and sizes are read before the first wait, as either ball may be gone after it.
  // Balls at (1, 2) and (3, 2) give the middle (2, 2).
  MainAndSubType firstKind(first->MainType, first->SubType), secondKind(second->MainType, second->SubType);
  Vector2 middle = (first->object->Position() + second->object->Position()) * 0.5f;
  Vector2 firstSize = first->object->LocalScale(), secondSize = second->object->LocalScale();
  Freeze(*first);
  Freeze(*second);
  co_await Seconds(waitTimeBeforeMergeTime);
  if (first) SlideLooks(*first, middle);
  if (second) SlideLooks(*second, middle);
  co_await Seconds(mergeTime);
  if (first) first->Destroy();
  if (second) second->Destroy();

  auto ball = CreateMergedBall(merged, middle, firstKind, secondKind);
  // Widths alone decide which size is larger: 1.2 against 0.9 passes on the first, and so does a
  // tie.
  if (auto arrival = ball->Get<IOnMergeSpecialBall>())
    arrival->OnMerge(firstSize.x >= secondSize.x ? firstSize : secondSize);
}
