// The catalogue of ball types: each main type's sub types, template and info assets.
#pragma once
#include "level/balls/BaseBallInfoAsset.h"

struct BallSubTypesData {
  std::vector<std::string> SubTypes;
};
struct BallSubTypesScriptableData {
  Template BallTemplate;
  OrderedMap<std::string, Ref<BaseBallInfoAsset>> Dictonary;  // by sub type
};

class BallTypesDataManager : public SceneSingleton<BallTypesDataManager> {
 public:
  Template GetBallTemplateByType(const std::string& mainType) const;  // empty if there is none
  bool TryGetBallTemplateByType(const std::string& mainType, Template& ballTemplate) const;
  bool TryGetBallInfoAssetByType(const std::string& mainType, const std::string& subType,
                                 Ref<BaseBallInfoAsset>& asset) const;

  // For pickers of types. They ask the catalogue of the running level.
  static std::vector<std::string> GetPowerUpTypeKeys();
  static std::vector<std::string> GetBallTypeKeys();
  static std::vector<std::string> GetBallSubTypeKeysByMainType(const std::string& mainType);  // fails if not listed

  void SyncDataSets();  // after the lists of sub types were changed: makes the info entries fit them

  OrderedMap<std::string, BallSubTypesData> BallSubTypesByMainTypes;
  OrderedMap<std::string, BallSubTypesScriptableData> BallSubTypeDataByMainType;
  std::vector<std::string> PowerUpList;

 private:
  void OnAwake() override;
};
