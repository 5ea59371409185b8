// The window of the endless treasure: the next three packages, and what is in one that was taken. What it shows follows
// from what is stored. So it can be hidden or closed at any moment, and goes on from there when it is shown again.
#pragma once
#include "app/popups/PopupEnums.h"
#include "liveops/treasure/view/EndlessTreasureLook.h"
#include "liveops/treasure/view/EndlessTreasurePackage.h"

class EndlessTreasureReveal;

class EndlessTreasurePopup : public SceneSingleton<EndlessTreasurePopup, PopupEnums> {
 public:
  // The first chest of the chain always looks the same. Those of one package differ, and each keeps its look until the
  // window closes.
  EndlessTreasureLook LookOf(int package, int chest);
  void CloseWindow(Ref<Object> window, float waitDuration, bool closeAnimation) override;
  bool IsDeviceBackSafe() const override;  // it first closes the bubble of a chest

 private:
  void OnShown() override;
  bool IsReadyToClose(WindowEnd how) override { return !IsByPlayer(how) || !isLocked || !following.IsRunning(); }
  void Follow();
  void ShowStored(float wait);  // seconds before what was taken comes to light
  Routine ShowTaken(float wait);
  Routine Reveal(int package);
  Routine SlideUp();
  Routine SlideNewPackages();
  void ShowSuitableEndlessPackages(int taken = -1);
  void ShowChains(int cardCount);
  float HeightOf(int cardCount) const;
  int GetRemainingPackages() const;  // that have a card
  void SetLocked(bool isToBe);
  void SetRevealing(bool isRevealing);

  Ref<Object> list, WaitEndlessMsg;
  Ref<Frame> cards;  // as high as those that show
  Ref<EndlessTreasureReveal> claimScreen;
  std::vector<Ref<EndlessTreasurePackage>> Packages;  // from the top
  std::vector<Ref<Object>> chains;                    // that they hang on
  std::vector<Color> BgColors;
  std::vector<EndlessTreasureLook> chestLooks;
  float waitTimeAfterPurchase = 1;
  OrderedMap<int, std::vector<int>> looks;  // of the chests, by package
  Running following;
  bool isLocked = false;  // from a claim until the package has its tick
};
