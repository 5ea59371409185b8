// Lets the player choose a tool, and then the ball that it is used on. One at a time, and only between taps.
//
// The level is in the state Booster from the choice until the tool has done its work. Whatever else happens to it puts
// a chosen tool away; one at work goes on below windows, and ends with a level that is won or left.
#pragma once
#include "engine/Content.h"
#include "level/core/GameStateManager.h"
#include "level/tools/Tool.h"
#include "level/tools/ToolButton.h"

class BoosterManager : public SceneSingleton<BoosterManager> {
 public:
  // As a tap on the tool's button: chooses it, puts it away, or opens the shop when none is left. A bought one needn't
  // wait until taps count again.
  void SetSelection(Boosters tool, bool bypassCanAcceptInputCheck);
  void StopAllBoosters();                                          // puts a chosen one away
  bool CanBeChosen(bool bypassCanAcceptInputCheck = false) const;  // whether a tap on a button counts now

  bool IsSelected(Boosters tool) const { return selected && selected->Kind() == tool; }
  bool IsUsing(Boosters tool) const { return used && used->Kind() == tool; }
  bool IsAnySelected() const { return bool(selected); }
  static void ReportUse(GiftType booster);  // to analytics; also of special balls that a level begins with

  Ref<Tool> Find(Boosters tool) const;
  Ref<ToolButton> ButtonOf(Boosters tool) const;
  void UpdateBoosters();  // the buttons

  Ref<Object> ToolBar;        // has a ToolButton for each
  Ref<Object> PauseCover;     // on the pause button, which waits while a tool is chosen
  Ref<Object> BannersParent;  // of what says what a chosen tool does, in place of the top bar
  Template Banner;
  void CheckData();  // fails if a tool is missing

 private:
  void OnEnabled() override;
  void OnUpdate() override;
  void OnGameStateChange(GameState state);
  void CheckAndSetSelection(Ref<Tool> tool);
  void OpenShop(Boosters tool);

  std::vector<Ref<ToolButton>> ToolButtons() const;
  Ref<Object> BannerOf(Boosters tool);
  void OpenUI();
  void CloseUI();
  void HideBanners();
  void Refuse(Ref<BallBase> ball);

  void Use(Ref<BallBase> ball);
  Routine Work(Ref<BallBase> ball);
  void GiveBack();
  void EndWork();
  void EndAll();
  static void GoOn();
  Routine LetLambLick();

  Ref<Tool> selected, used;
  double selectedAt = 0;
  bool isPaid = false;                        // the used one
  OrderedMap<Boosters, Ref<Object>> banners;  // made when they are first needed
  std::vector<Ref<BallBase>> refused;         // grey as long as a tool is chosen
};
