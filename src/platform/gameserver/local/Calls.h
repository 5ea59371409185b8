// What players can ask for over HTTP.
#pragma once
#include "platform/gameserver/local/Door.h"
#include "platform/gameserver/local/Modules.h"

namespace gameserver {

struct Address {  // "/v2/group/G1/user?limit=100&ids=U1&ids=U2"
  explicit Address(std::string_view text);
  std::vector<std::string> path;
  std::multimap<std::string, std::string, std::less<>> values;

  std::string Value(std::string_view name) const;  // "" if it isn't there
  Json All(std::string_view name) const;
};

Answer AnswerCall(Parts& parts, Modules& modules, const std::string& key, const Question& question);
Answer AsAnswer(const Refusal& refusal);

}  // namespace gameserver
