// The window of the team tournament: its teams, and the members of the player's own.
#include "app/buttons/ButtonListenerManager.h"
#include "app/popups/PopupEnums.h"
#include "app/popups/WindowManager.h"
#include "foundation/rewards/GiftTypeExtensions.h"
#include "foundation/text/Currency.h"
#include "foundation/time/AbstractTimer.h"
#include "foundation/time/Clock.h"
#include "map/RoadButtons.h"
#include "online/backend/NakamaInitializer.h"
#include "online/ranking/PinnedOwnRow.h"
#include "online/tournament/NakamaTeamTournamentManager.h"
#include "online/tournament/TeamTournamentRewardProvider.h"

using Manager = NakamaTeamTournamentManager;
// Null while there is no root or the root has no manager. The button and the timer take that as
// "no tournament".
static Manager* Tournament() {
  auto root = NakamaInitializer::Instance;
  return root ? root->TeamTournamentManager.get() : nullptr;
}

// Registered while static objects are set up, so the button's press needs no object of the window
// to be handled.
static auto open = Pressed(Buttons::Button_TeamTournamentPopUp).Always([](Ref<Object>) {
  WindowManager::Instance->OpenWindow(WindowManager::Instance->teamTournamentPopup, WindowOpenOrders::TopPriority);
});

class TeamTournamentUIManager : public Component, public IRoadFeature {  // on its button beside the road
  bool IsBesideRoad() const override { return Tournament(); }
};
DESCRIBE(TeamTournamentUIManager)

class TeamTournamentTimer : public TimeSpanProviderBehaviour {
  TimeSpan Time() const override {
    // The manager is tested first because Fake::TournamentEnd uses it without a test. max stops
    // the countdown at zero: an end that was five minutes ago gives 0 and not minus five minutes.
    return Tournament() ? std::max(TimeSpan(), Manager::Fake::TournamentEnd() - Clock::NetworkUtcNow()) : TimeSpan();
  }
};
DESCRIBE(TeamTournamentTimer)

class TeamTournamentPopUp : public PopupEnums {
 public:
  static void OpenWithMockData() {
    // MakeOnce throws without a game server, so this case ends here with a warning.
    if (!NakamaInitializer::Instance->IsInitialized) return Log::Warning("This run has no game server.");
    // Set before the window opens, so that its lists and timer ask for invented data from the
    // start.
    Manager::MakeOnce().UseMockData = true;
    // Goes the way of a real press, through the listener above.
    Pressed(Buttons::Button_TeamTournamentPopUp).Raise({});
  }

  void ShowTournamentListView() { ShowList(true); }
  void ShowMyTeamListView() { ShowList(false); }

  // In place of the time that is left: the place of the player's team, and what it brings.
  void ShowFinishContent() {
    // The list view sets this Index when it fills its rows, so the teams' list must have been
    // filled before. Index 2 is the third place and shows "#3"; an Index of -1 gives rank 0 and
    // shows "-".
    int rank = tournamentListView->GetInChildren<PinnedOwnRow>()->Index + 1;
    auto gift = TeamTournamentRewardProvider::GetRewardForRank(rank);
    rankText->Text = rank > 0 ? Format("#{0}", rank) : "-";
    // An amount of zero hides the picture and empties the text. The sprite is then left alone, as
    // the gift has no type worth showing.
    rewardImage->object->SetActive(gift.amount > 0);
    if (gift.amount > 0) rewardImage->Sprite = ToIcon(gift.type);
    rewardText->Text = gift.amount > 0 ? CurrencyText(gift.amount) : "";
    topContentImage->SetActive(false);
    topContentFinishContent->SetActive(true);
  }

  Ref<Object> tournamentListView, myTeamListView;
  Ref<Object> tournamentButton, myTeamButton;
  Color buttonFocusedColor, buttonIdleColor, textFocusedColor, textIdleColor;
  Ref<Object> topContentImage, topContentFinishContent;
  Ref<Label> rankText, rewardText;
  Ref<Picture> rewardImage;

 private:
  // Each showing begins with the teams, whichever list was open last.
  void OnShown() override { ShowTournamentListView(); }
  // One flag sets both lists and both tabs to opposite states, so that the focused tab belongs to
  // the visible list.
  void ShowList(bool isOfTeams) {
    tournamentListView->SetActive(isOfTeams);
    myTeamListView->SetActive(!isOfTeams);
    Paint(tournamentButton, isOfTeams);
    Paint(myTeamButton, !isOfTeams);
  }
  void Paint(Ref<Object> tab, bool isFocused) {
    tab->Get<Picture>()->Color = isFocused ? buttonFocusedColor : buttonIdleColor;
    auto text = tab->GetInChildren<Label>();
    text->Color = isFocused ? textFocusedColor : textIdleColor;
    // Only the alpha changes, so the outline vanishes on the idle tab and comes back in its own
    // colour.
    text->Outline.a = isFocused ? 1 : 0;
  }
};
DESCRIBE(TeamTournamentPopUp, tournamentListView, myTeamListView, tournamentButton, myTeamButton, buttonFocusedColor,
         buttonIdleColor, textFocusedColor, textIdleColor, topContentImage, topContentFinishContent, rankText,
         rewardText, rewardImage, OpenWithMockData, ShowTournamentListView, ShowMyTeamListView, ShowFinishContent)
