// The texts of the language that the player reads now.
#pragma once
#include "engine/Service.h"

class Language : public Entity {
 public:
  static inline Service<Language> Instance{[] { return std::make_unique<Language>(); }};
  Language();
  void Read(const std::string& name);
  const std::string* Find(std::string_view key) const;

  std::string name;
  int changes = 0;  // of the language since the start
  using Table = std::map<std::string, std::string, std::less<>>;
  Table texts, english;
};
