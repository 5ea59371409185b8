// The stars of one level. In the player's record online it is a text like "12_3".
#pragma once

struct LevelStar {
  int level = 0;
  int stars = 0;

  std::string ToText() const;
  static LevelStar FromText(std::string_view text);  // fails on anything but two numbers
  friend bool operator==(LevelStar, LevelStar) = default;
  friend bool operator<(LevelStar a, LevelStar b) { return a.level < b.level; }
};
