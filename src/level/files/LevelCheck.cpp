// Finds mistakes in level files before they are played.
#include "engine/Content.h"
#include "engine/Log.h"
#include "engine/Scenes.h"
#include "level/files/AdditionalData.h"
#include "level/files/ScriptableLevel.h"
#include "level/goals/GoalIcons.h"
#include "level/obstacles/LevelObjsTypesDataManager.h"

static const Table<ScriptableLevel> levels{"level/levels/"};

// What a lock waits for, and what a chest has in it.
struct BallsInData {
  // A lock that names only a subtype is looked up among the Normal balls.
  std::string MainMatchType = "Normal", SubMatchType, MainTypeToSpawn, SubTypeToSpawn;
};
DESCRIBE(BallsInData, MainMatchType, SubMatchType, MainTypeToSpawn, SubTypeToSpawn)

class UnknownThings {
 public:
  // Does the whole check: it creates the templates of balls and level content under one object,
  // then looks up each name that the level uses. Unknown names are collected and not thrown, so
  // one run finds them all.
  explicit UnknownThings(const ScriptableLevel& level) {
    known->SetActive(false);  // it only lies there
    balls = Template("level/balls/BallTypes").Create({}, known);
    auto& others = *Template("level/LevelContent").Create<LevelObjsTypesDataManager>({}, known);
    // A goal without a subtype passes if its main type has an icon, since it need not be a ball.
    // Otherwise it must be one.
    for (auto& goal : level.levelInfo.MissionEntries.Entries)
      if (!goal.SubType.empty() || !GoalIconOf(goal.MainType, "")) NeedBall(goal.MainType, goal.SubType);
    for (auto& ball : level.levelBalls) {
      NeedBall(ball.MainType, ball.SubType);
      NeedBallsIn(ball.AdditionalData);
    }
    auto& groups = level.levelInfo.SpawnData.Datas;
    // An empty name means that no group is assigned, which is allowed.
    auto needGroup = [&](const std::string& name) {  // else no balls come
      if (!name.empty() && !std::ranges::count(groups, name, &SpawnGroupData::SpawnGroupDataName)) Add(name);
    };
    for (auto& point : level.spawnPoints) {
      needGroup(point.SpawnData.AssignedFirstSpawnGroupDataName);
      needGroup(point.SpawnData.AssignedSpawnGroupDataName);
    }
    // Both sides of a swap must exist: the group that is replaced and the one that takes its
    // place.
    for (auto& condition : level.levelInfo.SpawnConditions.Datas)
      for (auto& [from, to] : condition.SwapDatas) needGroup(from), needGroup(to);
    for (auto& group : groups)
      for (auto& entry : group.Entries)
        for (auto& ball : entry.SubTypesWithSliders) {
          NeedBall(entry.MainType, ball.SubType);
          NeedBall(ball.MainTypeToSpawn, ball.SubTypeToSpawn);
        }
    for (auto& ground : level.simplifiedTerrains) Need(others.LevelTerrainTemplatesData, ground.TerrainType);
    for (auto& obstacle : level.levelObjects) {
      Need(others.LevelObjsData, obstacle.LevelObjType);
      NeedBallsIn(obstacle.AdditionalData);
    }
    for (auto& decoration : level.DecorationSaveDatas) Need(others.LevelDecorationData, decoration.DecorationType);
  }
  // The object lies in the lasting scene, so no change of scene can be relied on to remove it and
  // the templates under it.
  ~UnknownThings() { known->DestroyNow(); }

  std::string Names;

 private:
  // Subtypes are children of their main type. If either is missing, the pair is added as one name,
  // such as "Normal Red".
  void NeedBall(const std::string& mainType, const std::string& subType) {
    auto type = balls->Child(mainType);
    if (!type || !type->Child(subType)) Add(mainType + " " + subType);
  }
  void NeedBallsIn(const std::string& data) {
    auto named = ReadAdditionalData<BallsInData>(data);
    auto& wanted = named.SubMatchType;
    // Empty and "_Blank" both mean that no certain subtype is wanted.
    if (!wanted.empty() && wanted != "_Blank") NeedBall(named.MainMatchType, wanted);
    if (!named.MainTypeToSpawn.empty()) NeedBall(named.MainTypeToSpawn, named.SubTypeToSpawn);
  }
  template <class T> void Need(const OrderedMap<std::string, T>& all, const std::string& type) {
    if (!all.Find(type)) Add(type);
  }
  void Add(const std::string& name) {
    // The quotes make the search exact. Without them "Lock" would be found inside "UnLock" and
    // left out of the list.
    auto quoted = '"' + name + '"';
    if (Names.find(quoted) == std::string::npos) Names += (Names.empty() ? "" : ", ") + quoted;
  }

  Ref<Object> known = Object::Create("Known", Scenes::Lasting()), balls;
};

// The temporary lives until its Names have been taken over; then its destructor removes the
// templates.
std::string ScriptableLevel::Unknown() const { return UnknownThings(*this).Names; }

// Throws at the first check that fails, so a wrong number hides unknown names until it is
// corrected.
void ScriptableLevel::CheckName(const std::string& name) {
  auto level = levels[name];
  auto fail = [&](const std::string& what) {
    throw std::runtime_error(Format("content/level/levels/{0}.json: {1}", name, what));
  };
  // Only the end of the name is compared, so there may be a prefix. The word Level keeps the
  // number whole: Level12 doesn't pass with the number 2.
  if (!name.ends_with(Format("Level{0}", level.LevelNumber())))
    fail(Format("its LevelNumber is {0}", level.LevelNumber()));
  if (auto unknown = level.Unknown(); !unknown.empty()) fail("there is no " + unknown);
}
