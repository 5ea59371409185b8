/*
 * Shows a round's players from the first place on and, once the round is over, hands the player
 * his prize. ShowLeaderboard stores the rows, the prizes and the own row before it opens the
 * window, because ShowGifts and the row callback draw from these fields. A claim goes through
 * ChampionPrize, and the goods fly only after it has named what is owed. What happens on closing
 * depends on the same fields: a result without a prize is deleted, and the map may be loaded anew.
 */
#include "online/league/board/ChampionLeaderboard.h"

#include "app/buttons/ButtonListenerManager.h"
#include "app/popups/WindowManager.h"
#include "app/scenes/SceneManagement.h"
#include "foundation/remote/FireEventAndRemoteManager.h"
#include "foundation/rewards/GiftTypeExtensions.h"
#include "foundation/text/Currency.h"
#include "foundation/time/AbstractTimer.h"
#include "level/hud/GameUIManager.h"
#include "liveops/gifts/GiftSounds.h"
#include "online/backend/NakamaInitializer.h"
#include "online/backend/NakamaSessionProvider.h"
#include "online/league/ChampionUI.h"
#include "online/league/NakamaChampionsLeagueManager.h"
#include "online/league/board/ChampionPrize.h"

DESCRIBE(ChampionLeaderboard, scroll, UpCell, LowCell, Continue, Claim, PlayerRank, TimerTxt, RewardUpImg, RewardUpTxt,
         emptyText, playerCellID, isFinished, IsPlayerEligibleForReward, ShowInvented)

// --- prizes
static const Table<std::vector<Reward>> LocalRewards{"online/league/Prizes.json"};

// The sent prizes count as a whole or not at all: one type without an icon throws, and the local
// list takes the place of all of them. The same list serves until the fetch is complete.
std::vector<Reward> ChampionLeaderboard::GetRewards() try {
  auto remote = FireEventAndRemoteManager::Instance;
  if (remote && remote->IsFetchCompleted())
    if (auto sent = remote->RemoteConfigGetValue<std::vector<Reward>>("CL_RemoteReward")) {
      for (auto& reward : *sent) ToIcon(reward.Type);  // fails if only newer builds know it
      return *sent;
    }
  return *LocalRewards;
} catch (const std::exception& error) {
  Log::Warning("The league's prizes can't be read: {0}", error.what());
  return *LocalRewards;
}

// --- what it shows
void ChampionLeaderboard::OnAwake() {
  // Rows and prizes are read when a row is needed, not when this is set up, so both must be in
  // place before the list is refilled.
  scroll->RowNeeded.Always([this](Ref<Object> row, int index) {
    row->Get<ChampionLeaderCell>()->FillCell(rows[index], index, index == playerCellID, RewardOf(index));
  });
}

void ChampionLeaderboard::ShowLeaderboard(std::vector<ChampionSlotData> data, bool finish) {
  auto& windows = *WindowManager::Instance;
  windows.CloseAllWindows();
  rows = std::move(data);
  isFinished = finish;
  isUnanswered = false;
  isLastRound = finish && ChampionData::IsCompletedInCurrentSession();
  // Taken once for each opening, so the prize that is claimed is the one that was shown, even if
  // other prizes arrive meanwhile.
  Gifts = GetRewards();
  auto own = std::ranges::find(rows, NakamaSessionProvider::UserId(), &ChampionSlotData::ID);
  // With the player in the third row this is 2; if he isn't in the list, or the list is empty, it
  // is -1.
  playerCellID = own == rows.end() ? -1 : int(own - rows.begin());
  windows.OpenWindow(object, WindowOpenOrders::TopPriority, false, true);
}

void ChampionLeaderboard::ShowInvented(int place, bool finish) {
  auto data = ChampionData::GetDataForTest();
  std::ranges::sort(data, std::greater(), &ChampionSlotData::Stage);
  // Places count from 1, so place 3 changes the entry at index 2. A place outside the list makes
  // at() throw.
  data.at(place - 1).ID = NakamaSessionProvider::UserId();
  ShowLeaderboard(std::move(data), finish);
}

void ChampionLeaderboard::ShowGifts() {
  bool isInList = playerCellID >= 0;
  if (isInList)
    for (auto& copy : {UpCell, LowCell}) copy->FillCell(rows[playerCellID], playerCellID, true, RewardOf(playerCellID));
  scroll->Get<PinnedOwnRow>()->Index = playerCellID;
  // Three rows above the own one are asked for: 7 for index 10, but 0 for index 1 or for a player
  // who isn't listed.
  scroll->Refill(int(rows.size()), std::max(0, playerCellID - 3));
  emptyText->SetActive(rows.empty());

  PlayerRank->Text = isInList ? Format("#{0}", playerCellID + 1) : "-";
  if (auto map = ChampionUI::Instance; map && isInList && !isFinished) map->SetRank(playerCellID + 1);
  // RewardOf checks only the upper end of the prizes, so the own index must be known not to be
  // negative before it is asked.
  auto* reward = isFinished && isInList ? RewardOf(playerCellID) : nullptr;
  TimerTxt->SetActive(!isFinished);
  RewardUpImg->object->SetActive(reward);
  RewardUpTxt->object->SetActive(isFinished);
  RewardUpTxt->Text = reward ? CurrencyText(reward->Amount) : "-";
  if (reward) RewardUpImg->Sprite = ToIcon(reward->Type);
  Claim->SetActive(CanClaim());
  Continue->SetActive(!CanClaim());
}

class ChampionTimeLeft : public TimeSpanProviderBehaviour {
  TimeSpan Time() const override { return ChampionData::RemainingTime(); }
};
DESCRIBE(ChampionTimeLeft)

// --- the prize
static Task<> GiveOnceOwed(Task<std::string> claim) {  // nobody waits for it any more
  try {
    auto what = co_await claim;
    Goods::Give(what);
  } catch (const std::exception& error) {
    Log::Warning("The league's prize can't be claimed now: {0}", error.what());
  }
}

Routine ChampionLeaderboard::LetFly() {
  static constexpr double patience = 6;
  auto reward = Gifts[playerCellID];
  int turn = waiting.Begin();
  auto claim = ChampionPrize::Instance->Claim({reward.Type, reward.Amount});
  // The claim runs on by itself; this only watches it frame by frame, for six seconds at most.
  for (double end = Time::Now() + patience; !claim.IsDone() && Time::Now() < end;) co_await NextFrame();
  waiting.End(turn);
  // Late and failed are treated alike. The flag also keeps the closing window from deleting a
  // result whose prize may still come.
  isUnanswered = !claim.IsDone() || claim.HasFailed();
  if (isUnanswered) {
    // The claim isn't given up: if it succeeds later, its goods are given without the flight.
    GiveOnceOwed(claim).Forget();
    ButtonListenerManager::OpenNoInternetPopup();
    co_return;
  }
  if (claim.Result().empty()) co_return;  // it had gone already
  Giving how(&InOutRules::endlessTreasureMovingGiftInOutRule, RewardUpImg->object);
  how.leaving = &SoundOnItsWay;
  co_await Goods::Give(claim.Result(), std::move(how));
  if (isLastRound) co_await Seconds(0.6f);  // the map is loaded next, and hides the coins
}

// --- when it closes
struct ChampionLeaderboardEnd {
  static Task<> DeleteResult() {  // it has brought nothing
    try {
      co_await NakamaInitializer::Instance->ChampionsLeagueManager->DeleteStoredRewardAsync();
    } catch (const std::exception& error) {
      Log::Warning("The league's result can't be deleted: {0}", error.what());
    }
  }
  static void Follow(Ref<Object> window, WindowEnd how) {
    if (auto bars = GameUIManager::Instance) bars->ToggleTopBar(true);
    auto board = window ? window->Get<ChampionLeaderboard>() : nullptr;
    if (!board || !board->isFinished || !(IsByPlayer(how) || how == WindowEnd::Code)) return;
    if (board->isUnanswered) return;
    // A result that couldn't be read may have a prize.
    bool isRead = board->playerCellID >= 0;
    // With ten prizes, index 10 is read but brings nothing, so its result is deleted. An index of
    // -1 keeps it.
    if (isRead && !board->IsPlayerEligibleForReward()) DeleteResult().Forget();
    // The map goes on with the next round. If one has ended meanwhile, its result comes first.
    if (board->isLastRound && std::exchange(ChampionData::IsCompletedInCurrentSession(), false))
      SceneManagement::Instance->ReloadMap();
  }
};
// Both windows share the handler; for a round that still runs it only brings back the top bar.
static auto progressClosed = Closed(Popups::Popup_Champion_Leader_InProgress).Always(&ChampionLeaderboardEnd::Follow);
static auto finishClosed = Closed(Popups::Popup_Champion_Leader_Finished).Always(&ChampionLeaderboardEnd::Follow);
