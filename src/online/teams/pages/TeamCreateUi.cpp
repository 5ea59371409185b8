// Founds a team, for coins.
#include "app/buttons/ButtonListenerManager.h"
#include "app/popups/Busy.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/text/Currency.h"
#include "online/backend/NakamaInitializer.h"
#include "online/teams/TeamAvatarStorage.h"
#include "online/teams/pages/SayOver.h"
#include "online/teams/pages/TeamForm.h"

class TeamCreateUi : public Component {
 public:
  Task<> CreateTeamAsync() {
    if (!CanPay()) co_return;
    teamNameInput->End();
    form->teamDescriptionInput->End();
    // Copies of what is sent: ErrorFor has to judge these, even if the player types on during the
    // wait.
    auto name = teamNameInput->Text, description = form->Description();
    // Keeps a second press from asking for another team before the first answer is there.
    createButton->IsUsable = false;
    Busy busy(loading);
    auto result = co_await NakamaInitializer::Instance->TeamManager->CreateTeamAsync(
        name, description, form->emblem->Index, form->IsOpen(), form->MinLevel());
    createButton->IsUsable = true;
    if (result == TeamCreateResult::Created) {
      teamNameInput->Set("");
      form->teamDescriptionInput->Set("");
    } else if (!IsTeamMember(NakamaTeamManager::CurrentUserRole())) {  // else he has just come into another one
      auto why = ErrorFor(result, name, description);
      SayOver(createButton->object, why);
    }
  }

 private:
  void OnAwake() override { form->emblem->Choose(Random::Range(0, TeamAvatarStorage::Instance().Count())); }
  void OnEnabled() override {
    PlayerPrefsManager::PlayerPrefsSetActions.Add(
        this, [this](PlayerPrefsEnums changed, std::string, std::string, PlayerPrefsEntryType) {
          // Other preferences are passed over, as the coins alone decide which of the two buttons
          // shows.
          if (changed == PlayerPrefsEnums::coinTotal) ShowCost();
        });
    ShowCost();
  }
  static bool CanPay() {
    // The exact cost is enough: at a cost of 100, 100 coins will do and 99 won't.
    return PlayerPrefsManager::GetPrefValue<int>(PlayerPrefsEnums::coinTotal) >= NakamaTeamManager::CreationCost();
  }
  void ShowCost() {
    // The cost is asked for anew each time, so the texts and the test in CanPay go by the same
    // source.
    for (auto& text : costTexts) text->Text = CurrencyText(NakamaTeamManager::CreationCost());
    createButton->object->SetActive(CanPay());
    createButtonDisabled->SetActive(!CanPay());
  }
  TextKey ErrorFor(TeamCreateResult result, const std::string& name, const std::string& description) const {
    // Apart from a taken name the result doesn't say which text was at fault, so both are checked
    // here afterwards. The name comes first: if both are invalid, only the name is reported. If
    // both are valid, the general message is left.
    if (result == TeamCreateResult::NameTaken || !NakamaTeamManager::IsTeamNameValid(name))
      return invalidTeamNameMsgKey;
    if (!NakamaTeamManager::IsTeamDescriptionValid(description)) return invalidTeamDescriptionMsgKey;
    return genericErrorMsgKey;
  }

  Ref<TeamForm> form;
  Ref<TextField> teamNameInput;
  Ref<Button> createButton;
  Ref<Object> createButtonDisabled;   // in its place while there are too few coins
  std::vector<Ref<Label>> costTexts;  // on both
  Ref<Object> loading;
  TextKey invalidTeamNameMsgKey = "Invalid name. Please type another one.";
  TextKey invalidTeamDescriptionMsgKey = "Invalid description. Please type another one.";
  TextKey genericErrorMsgKey = "Connection Failed";
};
DESCRIBE(TeamCreateUi, form, teamNameInput, createButton, createButtonDisabled, costTexts, loading,
         invalidTeamNameMsgKey, invalidTeamDescriptionMsgKey, genericErrorMsgKey, CreateTeamAsync)

static auto create = Pressed(Buttons::Button_CreateTeam).Always([](Ref<Object> button) {
  button->GetInParents<TeamCreateUi>()->CreateTeamAsync().Forget();
});
