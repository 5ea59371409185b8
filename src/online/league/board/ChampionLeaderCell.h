// A place in the league: its player, how many stages he has won, and what the place brings.
#pragma once
#include "engine/Text.h"
#include "foundation/rewards/Reward.h"
#include "online/league/ChampionData.h"

class ChampionLeaderCell : public Component {
 public:
  // `index` counts from 0. `reward`: none if the place brings nothing.
  void FillCell(const ChampionSlotData& data, int index, bool isCurrentPlayer, const Reward* reward);

 private:
  Ref<Object> backgroundDefault, backgroundPlayer;
  Ref<Picture> rankBadge;  // of the first places, instead of their number
  Ref<Label> PlayerID;     // the place
  Ref<Label> PlayerName, PlayerStage, stageLabel;
  Color textDefault, textPlayer, smallTextDefault, smallTextPlayer;
  Ref<Object> RewardParent;
  Ref<Picture> RewardType;
  Ref<Label> RewardValue;
};
