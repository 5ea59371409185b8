/*
 * Answers which ball types exist and what belongs to them. Two maps share the main type as key:
 * one lists the names of sub types, the other holds the template and the info assets. OnAwake
 * fills gaps from child objects, after which the lookups only read. The static getters go through
 * Instance, so they need a catalogue in the scene.
 */
#include "level/balls/BallTypesDataManager.h"

DESCRIBE(BaseBallInfoAsset, MissionIcon)
DESCRIBE(BallSubTypesData, SubTypes)
DESCRIBE(BallSubTypesScriptableData, BallTemplate, Dictonary)
DESCRIBE(BallTypesDataManager, BallSubTypesByMainTypes, BallSubTypeDataByMainType, PowerUpList, SyncDataSets,
         GetBallTypeKeys, GetPowerUpTypeKeys, GetBallSubTypeKeysByMainType)

// What a type doesn't list lies below the child of its name, each sub type as an object of its own.
void BallTypesDataManager::OnAwake() {
  for (auto& [mainType, data] : BallSubTypeDataByMainType) {
    auto assets = object->Child(mainType);
    // Entries made by hand win: the children are read only for a type that has no info at all. A
    // type without a child of its name stays empty.
    if (!data.Dictonary.IsEmpty() || !assets) continue;
    for (auto& asset : assets->Children()) {
      data.Dictonary[asset->Name] = asset->Get<BaseBallInfoAsset>();
      // The name goes into both maps, so that GetBallSubTypeKeysByMainType lists what
      // TryGetBallInfoAssetByType can look up.
      BallSubTypesByMainTypes[mainType].SubTypes.push_back(asset->Name);
    }
  }
}

Template BallTypesDataManager::GetBallTemplateByType(const std::string& mainType) const {
  auto* type = BallSubTypeDataByMainType.Find(mainType);
  return type ? type->BallTemplate : Template();
}

bool BallTypesDataManager::TryGetBallTemplateByType(const std::string& mainType, Template& ballTemplate) const {
  ballTemplate = GetBallTemplateByType(mainType);
  return bool(ballTemplate);
}

// False for an unknown main type, an unknown sub type or an entry without an asset. In each case
// asset is overwritten with null, so an earlier value doesn't survive.
bool BallTypesDataManager::TryGetBallInfoAssetByType(const std::string& mainType, const std::string& subType,
                                                     Ref<BaseBallInfoAsset>& asset) const {
  auto* type = BallSubTypeDataByMainType.Find(mainType);
  auto* found = type ? type->Dictonary.Find(subType) : nullptr;
  asset = found ? *found : nullptr;
  return bool(asset);
}

std::vector<std::string> BallTypesDataManager::GetPowerUpTypeKeys() { return Instance->PowerUpList; }

std::vector<std::string> BallTypesDataManager::GetBallTypeKeys() {
  std::vector<std::string> keys;
  // Only types with a list of sub types appear; one that has just a template is left out.
  for (auto& [mainType, subTypes] : Instance->BallSubTypesByMainTypes) keys.push_back(mainType);
  return keys;
}

std::vector<std::string> BallTypesDataManager::GetBallSubTypeKeysByMainType(const std::string& mainType) {
  auto* type = Instance->BallSubTypesByMainTypes.Find(mainType);
  if (!type) throw std::out_of_range("no ball type " + mainType);
  return type->SubTypes;
}

void BallTypesDataManager::SyncDataSets() {
  for (auto& [mainType, listed] : BallSubTypesByMainTypes) {
    // The search further down is a binary one and needs the names in order.
    std::sort(listed.SubTypes.begin(), listed.SubTypes.end());
    auto& infos = BallSubTypeDataByMainType[mainType].Dictonary;
    // The bare index adds an empty entry for a new name and leaves an existing asset alone: with
    // Blue known and Red new, Blue keeps its asset and Red gets none yet.
    for (auto& subType : listed.SubTypes) infos[subType];
  }
  for (auto& [mainType, data] : BallSubTypeDataByMainType) {
    auto* listed = BallSubTypesByMainTypes.Find(mainType);
    if (!listed) {
      BallSubTypeDataByMainType.Remove(mainType);
      continue;
    }
    for (auto& [subType, info] : data.Dictonary)
      if (!std::binary_search(listed->SubTypes.begin(), listed->SubTypes.end(), subType))
        data.Dictonary.Remove(subType);
  }
}
