// Finds teams by a part of their names.
#include "app/buttons/ButtonListenerManager.h"
#include "app/popups/Busy.h"
#include "online/backend/NakamaInitializer.h"
#include "online/teams/pages/SayOver.h"
#include "online/teams/pages/TeamListUi.h"

// Searches on request and shows the result in the list. Once the player is a member, the list is
// cleared and an answer still on its way is dropped.
class TeamSearchUi : public Component {
 public:
  Task<> SearchTeamsAsync() {
    searchInput->End();
    // An unfit text is explained over the list and never sent.
    if (!NakamaTeamManager::IsTeamNameValid(searchInput->Text))
      co_return SayOver(teamListUi->object, "displayNameInfo");
    searchButton->IsUsable = false;
    // Called only to take away the text of an empty list. The sign itself comes from the next
    // line, and so also shows over a list that has teams.
    teamListUi->SignWhileEmpty();
    Busy busy(teamListUi->loading);
    auto found = co_await NakamaInitializer::Instance->TeamManager->SearchTeamsCaseInsensitiveAsync(searchInput->Text);
    searchButton->IsUsable = true;
    // The player may have joined a team during the wait.
    if (!IsTeamMember(NakamaTeamManager::CurrentUserRole())) teamListUi->Show(std::move(found), "noTeamFound");
  }

 private:
  void OnStart() override {
    NakamaTeamManager::TeamChanged.Add(this, [this] {
      if (IsTeamMember(NakamaTeamManager::CurrentUserRole())) teamListUi->Clear();
    });
  }

  Ref<TextField> searchInput;
  Ref<Button> searchButton;  // rests while a search runs
  Ref<TeamListUi> teamListUi;
};
DESCRIBE(TeamSearchUi, searchInput, searchButton, teamListUi, SearchTeamsAsync)

static auto search = Pressed(Buttons::Button_SearchTeam).Always([](Ref<Object> button) {
  button->GetInParents<TeamSearchUi>()->SearchTeamsAsync().Forget();
});
