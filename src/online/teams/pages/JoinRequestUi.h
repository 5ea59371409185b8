// Somebody wants to join the team: its leaders take him in or don't.
#pragma once
#include "engine/Interface.h"
#include "engine/Task.h"
#include "engine/Text.h"
#include "online/teams/TeamCandidate.h"

class JoinRequestUi : public Component {
 public:
  void SetData(TeamCandidate shown);
  Task<> Answer(bool isWelcome);

 private:
  Ref<Label> candidateNameText;
  std::vector<Ref<Object>> Answers;  // the buttons, which make way for `loading` until the server has it
  Ref<Object> loading;
  TeamCandidate Candidate;
};
