/*
 * Read skips pieces without a comma, such as an empty one after the last '-'. A name must contain
 * neither separator, as Write doesn't mark them.
 */
#include "foundation/prefs/Pairs.h"

#include "engine/Log.h"
#include "engine/ReadNumber.h"
#include "foundation/prefs/Split.h"

Pairs::Map Pairs::Read(std::string_view text) {
  Map pairs;
  for (auto& pair : Split(text, '-')) {
    auto parts = Split(pair, ',');
    if (parts.size() >= 2) pairs[parts[0]] = ReadNumber<int>(parts[1]).value_or(0);
  }
  return pairs;
}

std::string Pairs::Write(const Map& pairs) {
  std::string text;
  for (auto& [name, number] : pairs) text += Format("{0},{1}-", name, number);
  return text;
}
