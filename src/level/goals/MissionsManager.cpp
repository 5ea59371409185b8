/*
 * Runs the goals of a level from loading to the win. Once the level's data is there, its list of
 * goals is taken over and shown in the top bar. A collected thing raises the count of a matching
 * goal first, then its picture flies, and only after the landing are the number or the tick
 * updated and the win checked. The flights record how many pictures are under way to each goal,
 * which keeps the display and the win from running ahead of what the player sees.
 */
#include "level/goals/MissionsManager.h"

#include "app/audio/AudioManager.h"
#include "engine/DescribeShared.h"
#include "level/core/GameLooperManager.h"
#include "level/core/GameStateManager.h"
#include "level/core/Interaction.h"
#include "level/core/LevelInitializer.h"
#include "level/core/SpawnPointManager.h"
#include "level/goals/GoalIcons.h"
#include "level/goals/MissionsUIManager.h"
#include "level/view/LevelFieldsManager.h"

DESCRIBE(MissionsManager, lineCollectInOutFirstSpeed, lineCollectInOutLastSpeed, lastAngledVectorRange,
         lastAngledVectorCurveRange, topBarInoutEndSize, isManagerActive, TryIncreaseToMissions,
         ForceCompleteAllMissions, SetIsManagerActive, MissionEntries, TryIncreaseCurrentlyInGame,
         TryDecreaseCurrentlyInGame, TryCheckIfMissionCanSpawnMore, GetIsManagerActive, LoadMissions,
         AreAllMissionsCompleted)

void MissionsManager::OnEnabled() {
  isManagerActive = true;
  if (auto level = LevelInitializer::Instance) level->OnLevelDataLoaded.Add(this, &MissionsManager::OnLevelDataLoaded);
}

void MissionsManager::OnLevelDataLoaded(std::shared_ptr<LevelInfo> levelInfo) {
  // This pointer shares ownership with the level info but points at the list inside it. So the
  // whole info stays alive as long as the list is in use, and counting changes the level's own
  // entries rather than a copy.
  MissionEntries = std::shared_ptr<MissionEntriesList>(levelInfo, &levelInfo->MissionEntries);
  LoadMissions();
}

static Sprite IconOf(const MissionEntry& goal) { return GoalIconOf(goal.MainType, goal.SubType); }

void MissionsManager::LoadMissions() {
  auto& goals = MissionEntries->Entries;
  for (int i = 0; i < int(goals.size()); ++i) {
    auto icon = IconOf(goals[i]);
    // A goal without a picture is reported and gets no number either; the others are still shown,
    // and OnMissionsLoaded is raised all the same.
    if (!icon) {
      Log::Error("Can't load given MissionEntries SO! Won't load mission Image... Faulty Type : {0}-{1}",
                 goals[i].MainType, goals[i].SubType);
    } else if (auto places = MissionsUIManager::Instance) {
      places->UpdateMissionUIImage(i, icon);
      places->UpdateMissionUICountText(i, goals[i].MaxAmount);
    }
  }
  OnMissionsLoaded.Raise();
}

// --- what is in play
void MissionsManager::TryIncreaseCurrentlyInGame(const std::string& mainType, const std::string& subType, int key) {
  for (auto& goal : MissionEntries->Entries) goal.TryIncreaseCurrentlyInGame(mainType, subType, key);
}
void MissionsManager::TryDecreaseCurrentlyInGame(const std::string& mainType, const std::string& subType, int key) {
  for (auto& goal : MissionEntries->Entries) goal.TryDecreaseCurrentlyInGame(mainType, subType, key);
}
bool MissionsManager::TryCheckIfMissionCanSpawnMore(const std::string& mainType, const std::string& subType) const {
  // The first goal that fits decides, even if a later one could still take more.
  for (auto& goal : MissionEntries->Entries)
    if (goal.CheckTypeSimilarity(mainType, subType)) return goal.CanSpawnMore();
  // A kind that no goal asks for isn't limited.
  return true;
}
static auto spawnPointsAsk = SpawnPoint::CanMissionSpawnMore.Always([](std::string mainType, std::string subType) {
  auto goals = MissionsManager::Instance;
  // Without a manager there is no answer, which isn't the same as a no.
  return goals ? std::optional(goals->TryCheckIfMissionCanSpawnMore(mainType, subType)) : std::nullopt;
});

// A level with things that split has a song of its own.
static auto musicAsks = AudioManager::LevelHasFragileGoal.Always([] {
  auto goals = MissionsManager::Instance;
  return goals && std::ranges::count(goals->MissionEntries->Entries, "MissionFragileCollect", &MissionEntry::MainType);
});

// --- what is collected
void MissionsManager::TryIncreaseToMissions(std::string mainType, std::string subType, Vector2 startPosition) {
  if (isManagerActive && !object->IsLeaving())  // balls that go with the level don't count
    Run(TryIncreaseToMissionsRoutine(std::move(mainType), std::move(subType), startPosition));
}

Routine MissionsManager::TryIncreaseToMissionsRoutine(std::string mainType, std::string subType,
                                                      Vector2 startPosition) {
  // Lives in the routine's frame, so it lasts through the flights below until the routine ends.
  Interaction collecting("Goals");
  auto goals = MissionEntries;
  bool isAnyIncreased = false;
  for (int i = 0; i < int(goals->Entries.size()); ++i) {
    // One thing can count for several goals, so the loop goes on after a match. The next goal has
    // its turn when the flight to this one is over.
    if (!goals->Entries[i].CheckMissionAndIncreaseIfMatch(mainType, subType)) continue;
    isAnyIncreased = true;
    // Raised before the flight and lowered before ShowProgress, which relies on it to tell what
    // has landed.
    ++flights[i].underWay;
    OnCanIncreaseMissionCurrentAmount.Raise(mainType, subType);
    // Without a picture there is no flight, and the progress shows at once.
    if (auto icon = IconOf(goals->Entries[i])) co_await FlyToGoal(i, icon, startPosition);
    --flights[i].underWay;
    ShowProgress(i);
  }
  CheckWinCondition(isAnyIncreased);
}

void MissionsManager::ShowProgress(int index) {
  auto& goal = MissionEntries->Entries[index];
  auto places = MissionsUIManager::Instance;
  if (places) places->Bump(index);
  if (!IsComplete(index)) {
    // Pictures still in the air count as missing. With 4 of 10 collected and 2 of those under way,
    // the bar shows 10 - 4 + 2 = 8, and goes down as they land.
    int missing = goal.MaxAmount - goal.CurrentAmount + flights[index].underWay;
    if (places) places->UpdateMissionUICountText(index, missing);
    return;
  }
  auto spawning = SpawnPointManager::Instance;
  auto fields = LevelFieldsManager::Instance;
  // Reached only once nothing is under way to this goal, so spawning changes when the last picture
  // has landed, not when the last thing was collected.
  if (spawning && fields) spawning->TryChangeSpawnFromCondition(goal.SpawnTrigger(), fields->CurrentFieldIndex);
  if (places) places->ActivateTick(index);
}

bool MissionsManager::IsComplete(int index) const {
  // A goal without an entry has had no flights yet, so its amount alone decides.
  auto* ofGoal = flights.Find(index);
  return MissionEntries->Entries[index].IsMissionCompleted() && (!ofGoal || ofGoal->underWay == 0);
}

// --- the win
bool MissionsManager::AreAllMissionsCompleted() const {
  return std::ranges::all_of(MissionEntries->Entries, &MissionEntry::IsMissionCompleted);
}

// Also when the last move is spent and the level counts as lost already: the goal was on its way.
void MissionsManager::CheckWinCondition(bool isAnyIncreased) {
  bool isAnyUnderWay = false;
  // Flights to all goals are looked at, not just to the one that was served. If the last two
  // pictures are in the air, the first to land finds the other under way and does nothing; the
  // second one wins.
  for (auto& [index, ofGoal] : flights) isAnyUnderWay |= ofGoal.underWay > 0;
  // Something that counted for no goal can't set off the win, and a level that is won isn't won
  // again.
  if (!GameStateManager::IsWon() && isAnyIncreased && !isAnyUnderWay && AreAllMissionsCompleted()) Win();
}
void MissionsManager::Win() {
  GameStateManager::Instance->SetGameState(GameState::Win);
  GameLooperManager::Instance->StartWinActions();
}

void MissionsManager::ForceCompleteAllMissions() {
  auto& goals = MissionEntries->Entries;
  for (int i = 0; i < int(goals.size()); ++i) {
    // Fills the goals directly, without flights, spawn triggers or the check in CheckWinCondition.
    goals[i].CurrentAmount = goals[i].MaxAmount;
    if (auto places = MissionsUIManager::Instance) places->ActivateTick(i);
  }
  static constexpr GameState statesToWinFrom[]{GameState::Play, GameState::Resume, GameState::Lose};
  // In other states the goals are filled and ticked, but no win starts. Win isn't among these
  // states, so a second call doesn't start the win actions again.
  if (std::ranges::count(statesToWinFrom, GameStateManager::Instance->CurrentGameState) > 0) Win();
}

// --- a step of the level
class TickLoadMissions : public TickBase {
  bool willWait() const override { return false; }
  Routine Tick() override {
    // Shows the goals with their full amounts and raises OnMissionsLoaded, as loading the level's
    // data does, so listeners have to cope with hearing it more than once.
    MissionsManager::Instance->LoadMissions();
    co_return;
  }
};
DESCRIBE(TickLoadMissions)
