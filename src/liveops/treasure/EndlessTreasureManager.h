// The endless treasure: a chain of packages, some free and some sold, which are taken one after the other. After the
// last one its end comes again, and every Monday (by the device's clock) it begins anew. It needs a network.
//
//   auto& treasure = *EndlessTreasureManager::Instance;
//   treasure.ClaimEndlessReward(package);        // the tap on a card
//   for (auto& part : treasure.ToReveal()) {     // later, one tap of the player for each
//     Show(part.chest, Goods::Owed(part.what));
//     co_await Goods::Give(part.what, {&InOutRules::endlessTreasureMovingGiftInOutRule, picture});
//   }
//
// What is claimed or paid is the player's, and the chain goes on, in the frame of the claim or the receipt: the window
// only shows it. It asks for ToReveal whenever it is shown, as a purchase lays its own windows over it, and at each
// OnDataChanged. What it hasn't given when it closes, however that comes, flies from where it was.
#pragma once
#include "engine/Component.h"
#include "engine/DateTime.h"
#include "engine/Service.h"
#include "liveops/treasure/EndlessTreasurePackageInfo.h"

struct EndlessTreasurePart {  // what one tap gives: a chest, or the rewards that lie beside chests
  std::string what;           // for Goods
  int package = 0;            // its place in the chain
  int chest = -1;             // its place among the package's chests; -1: the single rewards, which come first
};

struct EndlessTreasurePlayerData {  // for the cloud save
  int currentPackageId = 0;
  std::string lastDayOpened;                                   // when the chain begins anew, in Unix seconds
  int rounds = 0;                                              // how often its end has come again by then
  void MergeWith(const EndlessTreasurePlayerData& elsewhere);  // the later chain counts, then the one that is further
  void CorrectEnd();                                           // of what began while the clock was ahead
};

class EndlessTreasureManager : public Entity {
 public:
  static inline Service<EndlessTreasureManager> Instance;
  EndlessTreasureManager();

  // --- the chain. All packages hold something that a card can show. Fetched values can replace them at any time: keep
  // no references.
  const std::vector<EndlessTreasureData>& Data() const { return packages; }
  int CurrentEndlessPackageId() const;  // the next one to take. Smaller than before: the end of the chain comes again
  int GetFirstChestPackageId() const;   // 0 if there is none
  std::string PriceOfPackage(int package) const;  // "$0.99"; "" if it is free
  void ReadPackages();                            // of the economy; after each fetch
  static inline Event<> OnDataChanged;            // the chain, its place, or what is to be revealed

  // --- taking. Does nothing unless it is the current package, so that a second tap is harmless. A free one can be
  // revealed at once. For the others the purchase shows its windows over this one, and there is nothing else to wait
  // for.
  void ClaimEndlessReward(int package);
  std::vector<EndlessTreasurePart> ToReveal() const;  // claimed in this run and not given yet, the oldest first
  void GiveRest(Ref<Object> window);                  // of that; when the window closes

  // --- the week
  TimeSpan RemainingTime() const;  // never below 0. In windows: "EndlessTreasureCounter": { "textTimer": "." }
  DateTime GetNextMonday() const;  // its midnight, in UTC
  void CheckWeek();                // begins the chain anew when its time has come; the map's button asks every second

  // --- on the map
  bool IsEndlessTreasureAvailable() const;  // for this player, now
  bool HasPackage() const { return CurrentEndlessPackageId() < int(packages.size()); }
  bool IsToOpenByItself() const;  // the first time; then once a day, after a won level
  void OpenByItself();
  static void OpenPopup();

  // --- for the cloud save
  static EndlessTreasurePlayerData CreateCopyFromPrefs();
  static void WriteToPrefs(const EndlessTreasurePlayerData& restored);
  void FollowRestoredLevel();  // with its packages; it doesn't count as won in this run

  // --- for testers and journeys
  void SetCurrentPackage(int package);
  void CompleteEndlessTestFunc();  // all are taken, until Monday
  void ResetEndlessTestFunc();     // as if the player had never seen it

 private:
  friend struct EndlessTreasureSale;
  DateTime EndOfWeek() const;
  int LoopStart() const;
  void IncreaseCurrentPackageId();
  static void SkipLater(int package);  // once the chain is there
  void TakePackage(int package, const std::string& what);
  void OwePart(const EndlessTreasurePart& part, const std::vector<GiftAmount>& rewards);

  std::vector<EndlessTreasureData> packages;
  std::vector<EndlessTreasurePart> claimed;
  int levelAtStart = 0;
  bool hasOpenedAfterUpdate = false;
};
