/*
 * Copies the lock and water settings of a record into the JSON text of the obstacles they belong
 * to. Each obstacle is matched by the number in its name, and a lock that holds a chain takes its
 * settings from a list of its own. A match reads the text, replaces a few fields and writes it
 * back, so the other fields stay; if several entries match, the last one wins.
 */
#include "level/files/ClassicSettings.h"

#include "level/files/AdditionalData.h"
#include "level/obstacles/locks/Padlock.h"
#include "level/obstacles/water/LevelObjWater.h"

static bool IsChain(const std::string& name, const std::vector<LevelObjSaveData>& levelObjects) {
  auto chain = std::ranges::find(levelObjects, name, &LevelObjSaveData::LevelObjName);
  return chain != levelObjects.end() && chain->LevelObjType.ends_with("Chain");
}

static void ApplyTo(LevelObjSaveData& lock, const std::vector<LockVariables>& settings, int chain) {
  for (auto& own : settings) {
    // A negative chain means that the lock holds none; then ChainIdentifier isn't compared.
    if (own.LockIndex != NumberIn(lock.LevelObjName) || (chain >= 0 && own.ChainIdentifier != chain)) continue;
    auto data = ReadAdditionalData<LevelObjLockData>(lock.AdditionalData);
    // Blank leaves the lock the type it already has.
    if (own.CollectionType != NormalBallType::Blank) data.SubMatchType = NameOf(own.CollectionType);
    data.NeededCollectionAmount = own.MaxCollectionAmount;
    lock.OrderIndex = own.UnlockIndex;
    lock.AdditionalData = ToJson(data);
  }
}

static void ApplyTo(LevelObjSaveData& water, const std::vector<WaterVariables>& settings) {
  for (auto& own : settings) {
    if (own.identifier != NumberIn(water.LevelObjName)) continue;
    auto data = ReadAdditionalData<LevelObjWaterData>(water.AdditionalData);
    data.Distance = own.distance;
    data.MaxCollectAmount = own.maxCollection;
    water.AdditionalData = ToJson(data);
  }
}

void ApplySettings(const LevelJsonDataClass& record, std::vector<LevelObjSaveData>& levelObjects) {
  for (auto& levelObj : levelObjects) {
    if (levelObj.LevelObjType == "Water") ApplyTo(levelObj, record.waterInfos);
    if (levelObj.LevelObjType != "Lock" && levelObj.LevelObjType != "UnLock") continue;
    auto held = ReadAdditionalData<LevelObjLockData>(levelObj.AdditionalData).LockedObjName;
    if (IsChain(held, levelObjects)) ApplyTo(levelObj, record.chainLockInfos, NumberIn(held));
    else ApplyTo(levelObj, record.lockInfos, -1);
  }
}
