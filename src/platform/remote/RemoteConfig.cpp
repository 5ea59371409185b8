/*
 * Turns the text that a derived class finds for a key into a switch or a number, and throws on
 * text that is neither.
 */
#include "platform/remote/RemoteConfig.h"

#include "engine/ReadNumber.h"

bool RemoteConfig::Switch(std::string_view key) const {
  auto text = Text(key);
  // tolower is undefined for negative values, which a plain char can have.
  for (char& letter : text) letter = char(std::tolower(static_cast<unsigned char>(letter)));
  for (auto* on : {"true", "1", "yes", "on"})
    if (text == on) return true;
  // "" is what an unknown key gives, so that counts as off.
  for (auto* off : {"", "false", "0", "no", "off"})
    if (text == off) return false;
  throw std::runtime_error(Format("the remote value {0} is no switch: {1}", key, text));
}

double RemoteConfig::Number(std::string_view key) const {
  auto text = Text(key);
  if (text.empty()) return 0;
  if (auto number = ReadNumber<double>(text)) return *number;
  throw std::runtime_error(Format("the remote value {0} is no number: {1}", key, text));
}
