// The champions league's land on the map: the button of the next stage, on which the player's figure stands, his place
// in this round, and the time that is left of it.
#pragma once
#include "app/popups/Waiting.h"
#include "engine/Task.h"
#include "engine/View.h"
#include "online/ranking/TumbixLeaderboardRecord.h"

class ChampionUI : public SceneSingleton<ChampionUI> {
 public:
  // --- the next stage
  void StageOnClick();                     // offers it
  static bool OpenLevelPlayIfConnected();  // false: there is no connection
  bool IsStageNew() const;                 // since the button was seen last
  Routine CelebrateStage();                // once
  void UpdateStageText();                  // without that

  // --- the round
  int Rank() const { return _rank; }  // the player's place; below 1: none is known
  void SetRank(int rank);             // a better one is celebrated
  Task<> RefreshRank();
  void RankOnClick();  // opens the board; a result that waits for the player comes first
  static void FillLeaderboardData(const LeaderboardRecords& records, bool isFinished);

 private:
  void OnEnabled() override;
  void OnDisabled() override { loading.GiveUp(); }
  void ShowStage(int stage);
  void ShowRank();
  Routine CelebrateRank();
  Task<> OpenBoard();
  Routine LosePatience(int turn);

  Ref<Object> StageBtn, RankBtn;
  Ref<Label> StageTxt, RankTxt;
  Ref<Particles> StageParticle, RankParticle;
  float levelEndInOutTimeout = 10;  // seconds that a celebration waits for what flies
  int _rank = 0;
  Waiting loading;
};
