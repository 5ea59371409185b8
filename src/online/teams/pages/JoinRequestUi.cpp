/*
 * Shows one candidate with the buttons to accept or reject him, and passes the answer to the team
 * manager. SetData asks the manager whether this candidate is being answered and shows either the
 * buttons or the loading sign. Answer therefore sets no flag here but has the chat rebuild its
 * rows before and after the wait.
 */
#include "online/teams/pages/JoinRequestUi.h"

#include "app/buttons/ButtonListenerManager.h"
#include "online/backend/NakamaInitializer.h"
#include "online/teams/NakamaTeamManager.h"
#include "online/teams/pages/SayOver.h"
#include "online/teams/pages/TeamChatUi.h"

DESCRIBE(JoinRequestUi, candidateNameText, Answers, loading)

static auto accept = Pressed(Buttons::Button_TeamAcceptRequest).Always([](Ref<Object> button) {
  button->GetInParents<JoinRequestUi>()->Answer(true).Forget();
});
static auto reject = Pressed(Buttons::Button_TeamRejectRequest).Always([](Ref<Object> button) {
  button->GetInParents<JoinRequestUi>()->Answer(false).Forget();
});

void JoinRequestUi::SetData(TeamCandidate shown) {
  Candidate = std::move(shown);
  candidateNameText->Text = Candidate.DisplayName.empty() ? Texts::Get("aPlayer") : Candidate.DisplayName;
  bool isAnswered = NakamaInitializer::Instance->TeamManager->IsAnswering(Candidate.Id);
  loading->SetActive(isAnswered);
  for (auto& button : Answers) button->SetActive(!isAnswered);
}

Task<> JoinRequestUi::Answer(bool isWelcome) {
  auto& teams = *NakamaInitializer::Instance->TeamManager;
  auto chat = object->GetInParents<TeamChatUi>();
  // Copied, since the row may have been filled with another candidate when the answer comes.
  auto id = Candidate.Id;
  auto answer = isWelcome ? teams.AcceptJoinRequestAsync(id) : teams.RejectJoinRequestAsync(id);
  chat->UpdateChatRows();
  bool isDone = co_await answer;
  chat->UpdateChatRows();
  auto row = chat->RowOf(id);  // gone if another leader has answered
  auto team = NakamaTeamManager::CurrentUserTeam();
  // A failure is put down to a full team if it is full now, else to the connection.
  if (!isDone && row) SayOver(row, team && team->IsFull() ? "teamIsFull" : "Connection Failed");
}
