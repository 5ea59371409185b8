// The loaded balance of the game: the economy, which a download can replace, and the scores.
//
//   int coins = EditorClassInitializer::Instance->CurrentSource().levelWinBase;
#pragma once
#include "engine/Service.h"
#include "foundation/remote/GameEconomyClass.h"
#include "foundation/remote/ScoresEditorClass.h"

class EditorClassInitializer : public Entity {
 public:
  static inline Service<EditorClassInitializer> Instance;
  void InitializeEditorClasses();  // when the game starts

  // In use, for all levels. Rows of an economy that has been replaced can still be read.
  const GameEconomyClass& Economy();
  const ConceptSources& CurrentSource() { return Economy().conceptSources[0]; }
  const ConceptSinks& CurrentSink() { return Economy().conceptSinks[0]; }
  std::optional<int> PriceOf(GiftType booster);  // three of it, in coins; none: it isn't sold
  const std::vector<InApp>& CurrentInApps() { return Economy().conceptInApps[0].inApps; }
  const std::vector<Campaign>& CurrentCampaigns() { return Economy().conceptCampaigns[0].campaigns; }
  const ScoresEditorClass& Scores() const;

  // Of a level's own band.
  int GetConceptIndexFromLevel(int level);
  const ConceptSources& GetCurrentConceptEconomySource(int level);
  const ConceptSinks& GetCurrentConceptEconomySink(int level);

  static inline Event<> EconomyChanged;  // by a download

  // Downloaded ones are in use at once and at every later start, until the game is updated. A text that can't be used
  // fails and changes nothing.
  void TakeEconomy(std::string_view json);
  void TakeLifeShop(std::string_view json);
  static void ForgetDownloads();

  // Maps have 200 levels each. These fail on a level below 1 or a map below 0.
  static constexpr int LevelsPerMap = 200;
  static int GetMapIndexFor(int level);
  static int GetMapIndex_NextMapIfLastLevel(int level);          // level 200 already counts to the next one
  static std::pair<int, int> GetLevelRangeForMap(int mapIndex);  // its first level, and how many follow

 private:
  void LoadEconomy();
  void Use(GameEconomyClass economy);
  GameEconomyClass gameEconomyClass;
  std::vector<GameEconomyClass> replaced;
};
