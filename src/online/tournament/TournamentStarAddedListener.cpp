/*
 * Takes the stars of a level into the disk cache, stamped with network time, then starts sending
 * the score without waiting for it.
 */
#include "online/tournament/TournamentStarAddedListener.h"

#include "foundation/time/Clock.h"
#include "online/backend/NakamaInitializer.h"
#include "online/tournament/NakamaTeamTournamentManager.h"

DESCRIBE(TournamentStarAddedListener, OnStarAdded, StoreStarCountInCache)

void TournamentStarAddedListener::OnStarAdded(int count) {
  if (count < 1 || count > 3) return;
  // Cached first, so the stars are kept even when no tournament manager is there to send them.
  StoreStarCountInCache(count);
  auto root = NakamaInitializer::Instance;
  if (root && root->TeamTournamentManager) root->TeamTournamentManager->SendScoreAndRefreshRecordsAsync().Forget();
}
void TournamentStarAddedListener::StoreStarCountInCache(int count) {
  StarCache->AddStars(EarnedStars(Clock::NetworkUtcNow(), count));
}
