// An address as it is asked for: "/v2/group/G1/user?limit=100&ids=U1&ids=U2".
#pragma once
#include "platform/gameserver/local/Data.h"

namespace gameserver {

struct Address {
  explicit Address(std::string_view text);
  std::vector<std::string> path;
  std::multimap<std::string, std::string, std::less<>> values;

  std::string Value(std::string_view name) const;  // "" if it isn't there
  Json All(std::string_view name) const;
};

std::string_view Cut(std::string_view& text, char end);  // takes away what stands before it, and that

}  // namespace gameserver
