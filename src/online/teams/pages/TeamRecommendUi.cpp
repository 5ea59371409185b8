// Teams that fit a player who has none. Who has asked to join one sees that one above them, in the hint's place.
#include "app/popups/Busy.h"
#include "app/popups/WindowManager.h"
#include "foundation/common/InternetConnectionListener.h"
#include "foundation/common/SlowBehaviour.h"
#include "online/backend/NakamaInitializer.h"
#include "online/teams/pages/TeamListUi.h"
#include "online/teams/pages/TeamRowView.h"

class TeamRecommendUi : public SlowBehaviour {
  void OnEnabled() override {
    double now = Time::Real();
    if (now - _lastUpdate < updateThrottle) return;
    _lastUpdate = now;
    UpdateRecommendedTeamsAsync().Forget();
  }
  void SlowUpdate() override {  // some may have been founded by now, or have room
    bool isSeen = WindowManager::Instance->IsTeamTabActive() && InternetConnectionListener::IsOnline();
    if (isSeen && Time::Real() >= nextLook && listUi->IsEmpty()) UpdateRecommendedTeamsAsync(false).Forget();
  }
  void OnStart() override {
    NakamaTeamManager::TeamChanged.Add(this, &TeamRecommendUi::OnTeamChanged);
    InternetConnectionListener::Instance->CanConnectChanged.Add(this, [this](bool canConnect) {
      if (canConnect) UpdateRecommendedTeamsAsync().Forget();
    });
    ShowAskedTeam();
  }

  void OnTeamChanged() {
    ShowAskedTeam();
    if (IsTeamMember(NakamaTeamManager::CurrentUserRole())) listUi->Clear();
    else UpdateRecommendedTeamsAsync().Forget();
  }
  void ShowAskedTeam() {
    bool hasAsked = IsTeamCandidate(NakamaTeamManager::CurrentUserRole());
    Hint->SetActive(!hasAsked);
    Asked->object->SetActive(hasAsked);
    if (hasAsked) Asked->SetData(NakamaTeamManager::CurrentUserTeam(), listUi->loading);
  }

  void AskNextTime() { _lastUpdate = never; }  // there is nothing to show yet: who leaves his team comes soon
  Task<> UpdateRecommendedTeamsAsync(bool showsSign = true) {
    auto root = NakamaInitializer::Instance;
    int update = ++updates;
    if (!root->IsInitialized || IsTeamMember(NakamaTeamManager::CurrentUserRole())) co_return AskNextTime();
    nextLook = std::numeric_limits<double>::infinity();
    Busy busy(showsSign ? listUi->SignWhileEmpty() : nullptr);
    auto teams = co_await root->TeamManager->GetRecommendedTeamsAsync();
    nextLook = Time::Real() + updateThrottle;
    if (update != updates) co_return;
    if (IsTeamMember(NakamaTeamManager::CurrentUserRole())) co_return AskNextTime();
    auto asked = NakamaTeamManager::CurrentUserTeam();  // stands above them already
    if (teams && asked) std::erase_if(*teams, [&](auto& team) { return team->Id == asked->Id; });
    if (!teams) AskNextTime();
    listUi->Show(std::move(teams), "noTeamForYou");
  }

  Ref<TeamListUi> listUi;
  Ref<Object> Hint;
  Ref<TeamRowView> Asked;
  static constexpr double never = -1e30;
  int updateThrottle = 10;     // seconds between two updates because it is shown, or empty
  double _lastUpdate = never;  // because it was shown
  double nextLook = never;     // when an empty list is asked for anew: not before the last answer has come
  int updates = 0;
};
DESCRIBE(TeamRecommendUi, listUi, Hint, Asked, updateThrottle)
