/*
 * Looks up what a place brings in a table from the game's content.
 */
#include "online/tournament/TeamTournamentRewardProvider.h"

#include "engine/Content.h"

static const Table<std::vector<GiftAmount>> rewards{"online/tournament/Rewards.json"};

const std::vector<GiftAmount>& TeamTournamentRewardProvider::TopRewards() { return *rewards; }
GiftAmount TeamTournamentRewardProvider::GetRewardForRank(int rank) {
  // Places count from 1 and the table from 0, so rank 1 reads element 0. Rank 0 and ranks past the
  // end get an empty GiftAmount.
  return rank >= 1 && rank <= int(rewards->size()) ? (*rewards)[rank - 1] : GiftAmount();
}
