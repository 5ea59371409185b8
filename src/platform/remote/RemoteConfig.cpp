#include "platform/remote/RemoteConfig.h"

#include <charconv>

bool RemoteConfig::Switch(std::string_view key) const {
  auto text = Text(key);
  for (char& letter : text) letter = char(std::tolower(static_cast<unsigned char>(letter)));
  for (auto* on : {"true", "1", "yes", "on"})
    if (text == on) return true;
  for (auto* off : {"", "false", "0", "no", "off"})
    if (text == off) return false;
  throw std::runtime_error(Format("the remote value {0} is no switch: {1}", key, text));
}

double RemoteConfig::Number(std::string_view key) const {
  auto text = Text(key);
  double number = 0;
  auto* end = text.data() + text.size();
  auto result = std::from_chars(text.data(), end, number);
  bool isNumber = text.empty() || (result.ec == std::errc() && result.ptr == end);
  if (!isNumber) throw std::runtime_error(Format("the remote value {0} is no number: {1}", key, text));
  return number;
}
