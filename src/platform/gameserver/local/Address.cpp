#include "platform/gameserver/local/Address.h"

#include <charconv>

namespace gameserver {

static std::string Decode(std::string_view text) {  // "%25" and "+"
  std::string plain;
  for (std::size_t i = 0; i < text.size(); ++i) {
    unsigned char letter = 0;
    auto* digits = text.data() + i + 1;
    if (text[i] == '%' && i + 2 < text.size() && std::from_chars(digits, digits + 2, letter, 16).ptr == digits + 2) {
      plain += char(letter);
      i += 2;
    } else {
      plain += text[i] == '+' ? ' ' : text[i];
    }
  }
  return plain;
}

std::string_view Cut(std::string_view& text, char end) {
  auto part = text.substr(0, text.find(end));
  text.remove_prefix(std::min(part.size() + 1, text.size()));
  return part;
}

Address::Address(std::string_view text) {
  auto places = Cut(text, '?');
  for (Cut(places, '/'); !places.empty();) path.push_back(Decode(Cut(places, '/')));
  while (!text.empty()) {
    auto value = Cut(text, '&');
    auto name = Cut(value, '=');
    values.emplace(Decode(name), Decode(value));
  }
}
std::string Address::Value(std::string_view name) const {
  auto found = values.find(name);
  return found == values.end() ? "" : found->second;
}
Json Address::All(std::string_view name) const {
  auto all = Json::array();
  for (auto [i, end] = values.equal_range(name); i != end; ++i) all.push_back(i->second);
  return all;
}

}  // namespace gameserver
