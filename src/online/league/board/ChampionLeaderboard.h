// The league's board. While a round runs it shows who is where, and how much time is left; after that it gives the
// player what his place has brought. Each of both is a window of its own.
#pragma once
#include "app/popups/Waiting.h"
#include "engine/Interface.h"
#include "foundation/rewards/Reward.h"
#include "liveops/gifts/GivingPopup.h"
#include "online/league/ChampionData.h"
#include "online/league/board/ChampionLeaderCell.h"
#include "online/ranking/PinnedOwnRow.h"

class ChampionLeaderboard : public GivingPopup {
 public:
  // Opens it, in place of all windows. `data` is from the first place on; none: it can't be had. `finish`: the round is
  // over.
  void ShowLeaderboard(std::vector<ChampionSlotData> data, bool finish);
  bool IsPlayerEligibleForReward() const { return playerCellID >= 0 && playerCellID < int(Gifts.size()); }
  static std::vector<Reward> GetRewards();    // from the first place on
  void ShowInvented(int place, bool finish);  // for testers: the player's among others that nobody has

 private:
  friend struct ChampionLeaderboardEnd;
  void OnAwake() override;
  void ShowGifts() override;
  bool CanClaim() const override { return isFinished && IsPlayerEligibleForReward(); }
  void Earn() override {}  // the server has to agree first
  Routine LetFly() override;
  const Reward* RewardOf(int index) const { return index < int(Gifts.size()) ? &Gifts[index] : nullptr; }

  std::vector<ChampionSlotData> rows;
  std::vector<Reward> Gifts;
  int playerCellID = -1;  // the own row; below zero: there is none
  bool isFinished = false;
  bool isLastRound = false;   // it has ended just now, not while this was open
  bool isUnanswered = false;  // the prize couldn't be claimed now
  Waiting waiting;

  Ref<ScrollList> scroll;
  Ref<ChampionLeaderCell> UpCell, LowCell;  // the own row while that is out of sight
  Ref<Object> Continue, Claim;
  Ref<Label> PlayerRank;
  Ref<Object> TimerTxt;      // of a round that runs
  Ref<Picture> RewardUpImg;  // of one that is over
  Ref<Label> RewardUpTxt;
  Ref<Object> emptyText;
};
