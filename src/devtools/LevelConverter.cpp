/*
 * Turns the text of an older level into that of one in today's form. The level is held twice: as
 * JSON in its written order, from which most parts are copied, and as typed records, from which
 * decisions are made. FindNames settles the new names, Fields gathers lists, points and swaps for
 * each field, and AddField makes spawn groups and conditions of them, which refer to each other by
 * name. Convert runs these steps in this order and puts the file together. Results pile up in
 * members, so one converter serves one conversion.
 */
#include "devtools/LevelConverter.h"

#include "classic/BallTypeData.h"
#include "devtools/LevelFileWriter.h"
#include "engine/Log.h"
#include "level/balls/BreakableBall.h"
#include "level/files/AdditionalData.h"
#include "level/files/ScriptableLevel.h"
#include "level/obstacles/locks/Padlock.h"
#include "older/spawn/TodaysEntries.h"

using Entries = std::vector<SpawnGroupDataEntry>;

class LevelConverter {
 public:
  // The two last arguments make the parser throw on malformed text and skip comments, which level
  // files may contain.
  explicit LevelConverter(const std::string& older)
      : file(OrderedJson::parse(older, nullptr, true, true)), level(FromJson<ScriptableLevel>(older)) {
    if (!level.classicLevel.IsGiven()) throw std::runtime_error("this level is not of the older kind");
  }
  int OlderNumber() const { return level.levelInfo.LevelNumber; }
  OrderedJson Convert(int levelNumber);

 private:
  // The trigger is a goal's spawn trigger or the new name of an object, and the lists are what
  // falls in once it has happened.
  struct Swap {
    std::string trigger;
    SpawnList lists;
  };
  struct Field {
    int index;
    bool isHighest;
    SpawnList first, running;
    // They index level.spawnPoints as well as the converter's own points, which begin as a copy in
    // the same order. New points may therefore only be added at the end.
    std::vector<std::size_t> points;  // numbers of the level's spawn points
    std::vector<Swap> swaps;
    std::string name;  // begins those of its groups
    bool IsShared() const;
  };

  void FindNames();
  void Rename(const char* member, OrderedJson& data) const;
  OrderedJson ObjectAt(std::size_t i) const;
  OrderedJson BallAt(std::size_t i) const;

  std::vector<Field> Fields() const;
  std::vector<Swap> SwapsOf(int field) const;
  SpawnGroupDataEntry EntryFor(const BallTypeData& type, int amount, const SpawnList& list) const;
  std::vector<Entries> GroupsOf(const SpawnList& list, const Entries& coloured, std::size_t count) const;
  std::vector<Entries> RunningGroupsOf(const SpawnList& list, std::size_t count) const {
    return GroupsOf(list, TodaysEntriesOf(list), count);
  }
  void AddPlacedBalls(const Field& field, bool isColoured, std::vector<Entries>& groups) const;
  std::vector<std::string> Add(const std::string& name, const Field& field, const std::vector<Entries>& groups);
  void AddFirstBalls(const Field& field, const std::vector<Entries>& running);
  void AddField(const Field& field);

  OrderedJson file;  // as it was written
  ScriptableLevel level;
  OrderedMap<std::string, std::string> names;  // new ones by old ones
  // In the order of level.levelObjects, so that an index serves for both.
  std::vector<std::string> objectNames;        // new ones
  OrderedJson groups = OrderedJson::array(), conditions = OrderedJson::array();
  std::vector<OrderedJson> points;
};

std::string ConvertLevel(const std::string& older, int levelNumber) {
  LevelConverter converter(older);
  return Format("// Made of level {0} by tumbix-convert-level: change that one. Only moves and stars are set here.\n",
                converter.OlderNumber()) +
         WriteLevelFile(converter.Convert(levelNumber));
}

// --- names
static void UseNewNames(std::string& mainType, std::string& subType) {
  // Borrows a ball record for the renaming, so that goals, padlocks and contents follow the same
  // rules as placed balls.
  BallSaveData ball;
  ball.MainType = mainType;
  ball.SubType = subType;
  ball.UseNewNames();
  mainType = ball.MainType;
  subType = ball.SubType;
}

void LevelConverter::FindNames() {
  OrderedMap<std::string, int> counts;
  for (auto& levelObj : level.levelObjects) {
    // Numbers run from 0 within each type: the first two of type Water become Water_0 and Water_1.
    // The level's own record keeps the old names, because SwapsOf still reads the numbers of
    // locks, chains and water from them.
    objectNames.push_back(Format("{0}_{1}", levelObj.LevelObjType, counts[levelObj.LevelObjType]++));
    auto& old = levelObj.LevelObjName;
    // If an old name occurs twice, references to it go to the first object that had it.
    if (!old.empty() && !names.Has(old)) names[old] = objectNames.back();
  }
  // The loop works on copies, so the level's balls keep their old types. The lambda refers to the
  // copy, which is why it gives the old name before UseNewNames and the new one after it.
  for (auto ball : level.levelBalls) {  // some are others today
    auto nameOf = [&] { return Format("{0}_{1}_{2}", ball.MainType, ball.SubType, ball.Index); };
    auto old = nameOf();
    ball.UseNewNames();
    if (ball.Index) names[old] = nameOf();
  }
  // Goals are changed in place, since SwapOfGoal and EntryFor compare them with today's types
  // later on.
  for (auto& goal : level.levelInfo.MissionEntries.Entries) UseNewNames(goal.MainType, goal.SubType);
}
void LevelConverter::Rename(const char* member, OrderedJson& data) const {
  // A missing member isn't added, and a name that has no new one stays.
  auto name = data.find(member);
  if (name == data.end()) return;
  if (auto* found = names.Find(name->get<std::string>())) *name = *found;
}

// What padlocks want, and what is in chests and ice.
static bool UseNewNames(const char* mainMember, const char* subMember, OrderedJson& data) {
  // The result tells whether the main type has changed. If it hasn't, the data is left untouched,
  // so members that were missing don't appear as empty ones.
  std::string old = data.value(mainMember, ""), mainType = old, subType = data.value(subMember, "");
  UseNewNames(mainType, subType);
  if (mainType == old) return false;
  data[mainMember] = mainType;
  data[subMember] = subType;
  return true;
}

// --- what is placed
static bool IsPadlock(const LevelObjSaveData& levelObj) { return levelObj.LevelObjType.ends_with("Lock"); }

// Today's locks open from the highest order down.
OrderedJson LevelConverter::ObjectAt(std::size_t i) const {
  OrderedJson converted = file["levelObjects"][i];
  auto& levelObj = level.levelObjects[i];
  converted["LevelObjName"] = objectNames[i];
  converted.erase("OrderIndex");
  if (IsPadlock(levelObj)) {
    // The order is turned round across the padlocks of the whole level, not just of one field: 0,
    // 1 and 2 become 2, 1 and 0. An order of 0 isn't written.
    int highest = 0;
    for (auto& other : level.levelObjects)
      if (IsPadlock(other)) highest = std::max(highest, other.OrderIndex);
    if (int order = highest - levelObj.OrderIndex) converted["OrderIndex"] = order;
  }
  if (levelObj.AdditionalData.empty()) return converted;
  // AdditionalData is JSON kept as text inside the JSON, so it is parsed, changed and written back
  // as one string.
  auto data = OrderedJson::parse(levelObj.AdditionalData);
  for (auto* member : {"LockedObjName", "FirstPositionConnectObjName", "LastPositionConnectObjName"})
    Rename(member, data);
  UseNewNames("MainMatchType", "SubMatchType", data);
  // Erasing it first moves it to the end, behind an OrderIndex that was added above. A mere
  // assignment would leave it in its old place.
  converted.erase("AdditionalData");
  converted["AdditionalData"] = WriteInLine(data);
  return converted;
}

OrderedJson LevelConverter::BallAt(std::size_t i) const {
  OrderedJson converted = file["levelBalls"][i];
  auto ball = level.levelBalls[i];
  ball.UseNewNames();
  converted["MainType"] = ball.MainType;
  converted["SubType"] = ball.SubType;
  if (ball.AdditionalData.empty()) return converted;
  auto data = OrderedJson::parse(ball.AdditionalData);
  // Written anew only if the content's type has changed; otherwise the text stays exactly as it
  // was.
  if (UseNewNames("MainTypeToSpawn", "SubTypeToSpawn", data)) converted["AdditionalData"] = WriteInLine(data);
  return converted;
}

// --- what falls in
std::vector<LevelConverter::Swap> LevelConverter::SwapsOf(int field) const {
  std::vector<Swap> swaps;
  // Leaves out triggers without a swap, and keeps the first swap if a trigger comes up twice, as
  // with two goals that share one. AddField relies on each trigger being there once per field.
  auto add = [&](const std::string& trigger, const SpawnInfoList* swap) {
    if (swap && std::ranges::count(swaps, trigger, &Swap::trigger) == 0) swaps.push_back({trigger, swap->Lists()});
  };
  auto& record = level.classicLevel.spawnCondition;
  // Goals belong to no single field, so each field gets their swaps. Objects further down count
  // only for the field in which they stand.
  for (auto& goal : level.levelInfo.MissionEntries.Entries)
    add(goal.SpawnTrigger(), record.SwapOfGoal(goal.MainType, goal.SubType));
  for (std::size_t i = 0; i < level.levelObjects.size(); ++i) {
    auto& levelObj = level.levelObjects[i];
    if (levelObj.FieldIndex != field) continue;
    // The number comes from the old name, while the trigger is the new one, by which the converted
    // file knows the object.
    int number = NumberIn(levelObj.LevelObjName);
    if (levelObj.LevelObjType == "Water") add(objectNames[i], record.SwapOf(&SpawnInfoList::waterIndex, number));
    if (levelObj.LevelObjType.ends_with("Chain"))
      add(objectNames[i], record.SwapOf(&SpawnInfoList::chainIndex, number));
    // Only a lock that names no locked object can trigger a change.
    if (IsPadlock(levelObj) && ReadAdditionalData<LevelObjLockData>(levelObj.AdditionalData).LockedObjName.empty())
      add(objectNames[i], record.SwapOf(&SpawnInfoList::lockIndex, number));
  }
  return swaps;
}

// From the highest down, as they are played: what one doesn't say stays as it was above.
std::vector<LevelConverter::Field> LevelConverter::Fields() const {
  std::vector<int> indices;
  for (auto& field : level.levelInfo.FieldPositions.IndexPositions) indices.push_back(field.FieldIndex);
  std::ranges::sort(indices, std::greater());
  std::vector<Field> fields;
  // These copies are carried from field to field, and TakeListsOfField replaces only what a field
  // gives itself.
  auto first = level.classicLevel.firstlBallSpawnInfo, running = level.classicLevel.normalBallSpawnInfo;
  for (int index : indices) {
    level.classicLevel.TakeListsOfField(index, first, running);
    // The exchange empties the first balls once a field has taken them, so a lower field has some
    // only if it names its own. The running lists are copied and go on downwards. The field is the
    // highest if none has been added before it, and names get a prefix only when there are several
    // fields.
    fields.push_back({index,
                      fields.empty(),
                      std::exchange(first, {}),
                      running,
                      {},
                      SwapsOf(index),
                      indices.size() > 1 ? Format("Field {0}: ", index) : ""});
    for (std::size_t i = 0; i < level.spawnPoints.size(); ++i)
      if (level.spawnPoints[i].SpawnData.AssignedFieldIndex == index) fields.back().points.push_back(i);
  }
  return fields;
}

// Points that share a group can't part later.
bool LevelConverter::Field::IsShared() const {
  // One group for all points will do only if the running list and every swap have no more than one
  // entry for them. A single swap with several lists is enough to give each point its own group
  // from the start.
  return running.size() <= 1 && std::ranges::all_of(swaps, [](auto& swap) { return swap.lists.size() == 1; });
}

SpawnGroupDataEntry LevelConverter::EntryFor(const BallTypeData& type, int amount, const SpawnList& list) const {
  // The entry brings a single sub type, hence the 100 percent. An unknown type leaves MainType
  // empty, and GroupsOf drops such entries.
  SpawnGroupDataEntry entry;
  entry.MainType = type.MainType;
  entry.MaxAmount = amount;
  entry.SubTypesWithSliders = {{.MainType = type.MainType, .SubType = type.SubType, .Percentage = 100}};
  entry.ShouldCheckMission = std::ranges::any_of(level.levelInfo.MissionEntries.Entries, [&](auto& goal) {
    return goal.CheckTypeSimilarity(type.MainType, type.SubType);
  });
  // The first entry of the list decides for all of them how goal balls are refilled. The list
  // can't be empty here, as the rows come from one of its entries.
  if (entry.ShouldCheckMission && list[0].MissionBallSpawnType == MissionBallSpawnType::DestroyAll)
    entry.SpawnTriggerType = SpawnTriggerTypeEnum::DestroyAll;
  return entry;
}

static SpawnGroupDataEntry ShareOf(SpawnGroupDataEntry entry, std::size_t number, std::size_t count) {
  // The last share takes what the division leaves over, so nothing is lost: 10 for three points
  // become 3, 3 and 4. The count must not be 0.
  int all = entry.MaxAmount, each = all / int(count);
  entry.MaxAmount = number + 1 < count ? each : all - each * int(count - 1);
  return entry;
}

// One entry is for all points, of several each is for one.
std::vector<Entries> LevelConverter::GroupsOf(const SpawnList& list, const Entries& coloured, std::size_t count) const {
  // Needs one coloured entry for each entry of the list, since both are read by the same index.
  // Several entries are dealt out in turn: with 3 points and 5 entries, the first point gets
  // entries 0 and 3, the second 1 and 4, the third 2. If there are fewer entries than points, the
  // last groups stay empty.
  std::vector<Entries> converted(count);
  for (std::size_t i = 0; i < list.size(); ++i) {
    Entries ofRecord;
    if (!coloured[i].SubTypesWithSliders.empty()) ofRecord.push_back(coloured[i]);
    for (auto& row : list[i].obstacleTypeList) ofRecord.push_back(EntryFor(GetBallTypeData(row), row.amount, list));
    for (auto& row : list[i].missionBallTypeList) ofRecord.push_back(EntryFor(GetBallTypeData(row), row.amount, list));
    for (auto& entry : ofRecord)
      for (std::size_t point = 0; point < count && !entry.MainType.empty(); ++point)
        if (list.size() == 1) converted[point].push_back(ShareOf(entry, point, count));
        else if (i % count == point) converted[point].push_back(entry);
  }
  return converted;
}

static bool Brings(const SpawnGroupDataEntry& entry, const std::string& subType) {
  return std::ranges::count(entry.SubTypesWithSliders, subType, &SubTypeWithOptions::SubType) > 0;
}

// Today's entries count all balls of their main type. Those that came on top of the others have to do so still.
void LevelConverter::AddPlacedBalls(const Field& field, bool isColoured, std::vector<Entries>& groups) const {
  std::size_t turn = 0;  // for coloured ones; all others count for the first entry of their type
  for (auto& ball : level.levelBalls) {
    // A ball with field index -1 counts for the highest field.
    if (ball.FieldIndex != field.index && !(ball.FieldIndex == -1 && field.isHighest)) continue;
    if (isColoured != (ball.MainType == "Normal")) continue;
    if (!isColoured && ReadAdditionalData<BreakableBallData>(ball.AdditionalData).AmountToDestroy > 1) continue;
    for (std::size_t tries = 0; tries < groups.size(); ++tries) {
      // Coloured balls go round: the turn moves on with each try, so the next ball starts at the
      // group after the one just used. Other balls always search from the first group. Either way
      // the search ends at the first group with an entry of the ball's type.
      auto& group = groups[(isColoured ? turn++ : tries) % groups.size()];
      auto entry = std::ranges::find(group, ball.MainType, &SpawnGroupDataEntry::MainType);
      if (entry == group.end()) continue;
      // A coloured ball adds to the amount only if the entry doesn't bring its colour. With 40 red
      // and blue ones, a placed red ball leaves 40, while a placed green one makes it 41. Balls of
      // other types always add one.
      if (!isColoured || !Brings(*entry, ball.SubType)) ++entry->MaxAmount;
      entry->IsWaitingDestroyAll = entry->SpawnTriggerType == SpawnTriggerTypeEnum::DestroyAll;
      break;
    }
  }
}

// Colours that don't come later get an entry of their own.
static Entries PartColours(const Entries& first, const std::vector<Entries>& running) {
  Entries parted;
  for (auto& entry : first) {
    auto comesLater = [&](auto& ball) {
      return std::ranges::any_of(running, [&](auto& group) {
        return std::ranges::any_of(
            group, [&](auto& later) { return later.MainType == entry.MainType && Brings(later, ball.SubType); });
      });
    };
    // Both start as copies and then keep opposite halves of the sub types: others those that come
    // later too, own the rest.
    auto others = entry, own = entry;
    std::erase_if(others.SubTypesWithSliders, std::not_fn(comesLater));
    std::erase_if(own.SubTypesWithSliders, comesLater);
    // The amount is split by the number of sub types, not by their percentages. Of 30 balls in
    // three colours, one of which doesn't come later, own gets 10 and others 20. Rounding down
    // favours others. The entry needs at least one sub type, which GroupsOf and EntryFor provide.
    own.MaxAmount = entry.MaxAmount * int(own.SubTypesWithSliders.size()) / int(entry.SubTypesWithSliders.size());
    others.MaxAmount -= own.MaxAmount;
    parted.insert(parted.end(), {others, own});
  }
  return parted;
}

// The first balls lie there beside the running ones: only what those lack may come.
static void TakeWhatRunningOnesBring(std::vector<Entries>& first, std::vector<Entries> running) {
  // The running groups are a copy, because their amounts are used up here while the caller still
  // needs the full ones.
  for (auto& group : first) {
    group = PartColours(group, running);
    for (auto& entry : group)
      for (auto& other : running)
        for (auto& brought : other) {
          bool isSame =
              entry.MainType == brought.MainType &&
              std::ranges::any_of(entry.SubTypesWithSliders, [&](auto& ball) { return Brings(brought, ball.SubType); });
          // What has been taken counts only once: if 50 first balls meet 30 running ones, 20 first
          // balls remain and the running entry has nothing left to take from later groups.
          int taken = isSame ? std::min(entry.MaxAmount, brought.MaxAmount) : 0;
          entry.MaxAmount -= taken;
          brought.MaxAmount -= taken;
        }
    // This also removes the empty halves that PartColours can leave, since they have an amount of
    // 0.
    std::erase_if(group, [](auto& entry) { return entry.MaxAmount < 1; });
  }
}

// --- how files write it: without what goes without saying
template <class T> static OrderedJson ShortOf(const T& record) {
  // A record made by default tells what is usual. The loop walks over that one and erases from the
  // other, so it never changes what it is walking over.
  auto all = OrderedJson::parse(ToJson(record)), usual = OrderedJson::parse(ToJson(T()));
  for (auto& [key, value] : usual.items())
    if (all[key] == value) all.erase(key);
  return all;
}
static OrderedJson FileFormOf(const SpawnGroupDataEntry& entry) {
  auto converted = ShortOf(entry);
  // Put back in every case, even where it has the usual value and was dropped.
  converted["ShouldCheckMission"] = entry.ShouldCheckMission;
  if (converted.contains("SpawnType")) converted["SpawnType"] = NameOf(entry.SpawnType);
  if (converted.contains("SpawnTriggerType")) converted["SpawnTriggerType"] = NameOf(entry.SpawnTriggerType);
  converted.erase("SubTypesWithSliders");
  for (auto& option : entry.SubTypesWithSliders) converted["SubTypesWithSliders"].push_back(ShortOf(option));
  return converted;
}

// Says which group each of the field's points has.
std::vector<std::string> LevelConverter::Add(const std::string& name, const Field& field,
                                             const std::vector<Entries>& added) {
  // Expects either one group, which then serves all points, or one for each point. Only several
  // groups are numbered, as in "Field 2: Balls 1".
  std::vector<std::string> ofPoints;
  for (std::size_t i = 0; i < added.size(); ++i) {
    ofPoints.push_back(field.name + name + (added.size() > 1 ? Format(" {0}", i + 1) : ""));
    OrderedJson entries = OrderedJson::array();
    for (auto& entry : added[i]) entries.push_back(FileFormOf(entry));
    groups.push_back(
        {{"SpawnGroupDataName", ofPoints.back()}, {"SpawnGroupFieldIndex", field.index}, {"Entries", entries}});
  }
  // Fills up with the first name, so that callers can look up any point even if the group is
  // shared.
  ofPoints.resize(field.points.size(), ofPoints[0]);
  return ofPoints;
}

// A point brings its first balls again with each change of its group. Then they have points of their own.
void LevelConverter::AddFirstBalls(const Field& field, const std::vector<Entries>& running) {
  // A single list makes one group for all points, with its amounts undivided. Otherwise each point
  // gets a group.
  auto first =
      GroupsOf(field.first, TodaysFirstEntriesOf(field.first), field.first.size() == 1 ? 1 : field.points.size());
  TakeWhatRunningOnesBring(first, running);
  if (std::ranges::all_of(first, &Entries::empty)) return;
  auto ofPoints = Add("First balls", field, first);
  // The braces hold one group without entries. Points that bring only first balls need it as their
  // running group.
  auto noMore = field.swaps.empty() ? "" : Add("No more balls", field, {{}})[0];
  for (std::size_t i = 0; i < ofPoints.size(); ++i) {
    auto at = field.points[i];
    if (!field.swaps.empty()) {
      // The copy stands where the old point does but has its own index at the end of the list. No
      // condition names its empty group, so changes of the field's groups pass it by and its first
      // balls don't come again.
      points.push_back(OrderedJson(points[at]));
      at = points.size() - 1;
      points[at]["SpawnData"]["SpawnPointIndex"] = at;
      points[at]["SpawnData"]["AssignedSpawnGroupDataName"] = noMore;
    }
    points[at]["SpawnData"]["AssignedFirstSpawnGroupDataName"] = ofPoints[i];
  }
}

void LevelConverter::AddField(const Field& field) {
  // A field without points has nothing to bring, and the steps below divide by the number of
  // points.
  if (field.points.empty()) return;
  std::size_t count = field.IsShared() ? 1 : field.points.size();
  auto running = RunningGroupsOf(field.running, count);
  // Has to come before the first balls, which are reduced by the running amounts. The other types
  // have to wait until after them, or each placed ball would take one more from the first balls of
  // its type.
  AddPlacedBalls(field, true, running);
  AddFirstBalls(field, running);  // that many coloured ones with those that are placed, and others beside them
  AddPlacedBalls(field, false, running);

  // Entry 0 holds the groups at the start and entry n those after swap n - 1.
  std::vector<std::vector<std::string>> all{Add("Balls", field, running)};  // that points can have, by the points
  for (std::size_t i = 0; i < field.points.size(); ++i)
    points[field.points[i]]["SpawnData"]["AssignedSpawnGroupDataName"] = all[0][i];
  for (auto& swap : field.swaps) all.push_back(Add("After " + swap.trigger, field, RunningGroupsOf(swap.lists, count)));
  for (std::size_t to = 1; to < all.size(); ++to) {
    auto& trigger = field.swaps[to - 1].trigger;
    // Fields share the triggers of goals, so a condition may already be there from a higher field
    // and is then extended.
    auto condition =
        std::ranges::find_if(conditions, [&](auto& each) { return each["ConditionTriggerName"] == trigger; });
    if (condition == conditions.end()) {
      OrderedJson added{{"ConditionTriggerName", trigger}, {"SwapDatas", OrderedJson::array()}};
      conditions.push_back(std::move(added));
      // Adding to the array may invalidate the iterator, so it is fetched anew.
      condition = std::prev(conditions.end());
    }
    // A point may have any of the other groups when the trigger comes, since swaps can happen in
    // any order. With two swaps and three separate groups, each trigger gets 2 * 3 = 6 changes. A
    // shared group needs just one pair for each state, hence count and not the number of points.
    for (std::size_t from = 0; from < all.size(); ++from)
      for (std::size_t i = 0; i < count && from != to; ++i)
        (*condition)["SwapDatas"].push_back(
            {{"ChangeFromSpawnGroupDataName", all[from][i]}, {"ChangeToSpawnGroupDataName", all[to][i]}});
  }
}

// --- the file
OrderedJson LevelConverter::Convert(int levelNumber) {
  // Comes first because Fields needs the new object names and the renamed goals. The points have
  // to be copied before AddField, which changes them by index.
  FindNames();
  for (auto& point : file.value("spawnPoints", OrderedJson::array())) points.push_back(point);
  for (auto& field : Fields()) AddField(field);

  auto& info = level.levelInfo;
  OrderedJson header{
      {"LevelNumber", levelNumber}, {"RevisionNumber", info.RevisionNumber}, {"MoveLimit", info.MoveLimit}};
  // A normal level and segment A go without saying and aren't written.
  if (info.IsHardLevel) header["IsHardLevel"] = true;
  if (info.LevelSegment != LevelSegmentation::A) header["LevelSegment"] = NameOf(info.LevelSegment);
  header["StarScore1"] = info.StarScore1;
  header["StarScore2"] = info.StarScore2;
  header["StarScore3"] = info.StarScore3;
  for (auto& goal : info.MissionEntries.Entries)
    header["MissionEntries"]["Entries"].push_back(
        {{"MainType", goal.MainType}, {"SubType", goal.SubType}, {"MaxAmount", goal.MaxAmount}});
  header["FieldPositions"] = file["levelInfo"]["FieldPositions"];
  header["SpawnData"]["Datas"] = groups;
  if (!conditions.empty()) header["SpawnConditions"]["Datas"] = conditions;

  OrderedJson converted{{"levelInfo", header}};
  // All other parts are taken over in the order of the file. The older record is left out, as
  // groups and conditions now say what it said about the balls.
  for (auto& [key, value] : file.items())
    if (key != "levelInfo" && key != "classicLevel") converted[key] = value;
  // Replaces the copied objects and balls one by one, by their index in the file.
  for (std::size_t i = 0; i < level.levelObjects.size(); ++i) converted["levelObjects"][i] = ObjectAt(i);
  for (std::size_t i = 0; i < level.levelBalls.size(); ++i) converted["levelBalls"][i] = BallAt(i);
  if (!points.empty()) converted["spawnPoints"] = points;
  return converted;
}
