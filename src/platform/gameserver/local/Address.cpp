/*
 * Splits an address into the places of its path and the named values of its query, cutting the raw
 * text before decoding each piece, so that an escaped slash or ampersand stays inside its piece.
 */
#include "platform/gameserver/local/Address.h"

#include <curl/curl.h>

namespace gameserver {

static std::string Decode(std::string_view text) {  // "%25" and "+"
  std::string escaped(text);
  // Before the unescaping, or the plus that "%2B" gives would become a space too.
  std::ranges::replace(escaped, '+', ' ');
  int size = 0;
  std::unique_ptr<char, decltype(&curl_free)> plain(
      curl_easy_unescape(nullptr, escaped.data(), int(escaped.size()), &size), &curl_free);
  return {plain.get(), std::size_t(size)};
}

std::string_view Cut(std::string_view& text, char end) {
  auto part = text.substr(0, text.find(end));
  // Without `end` the whole text is the part; min then keeps remove_prefix within it.
  text.remove_prefix(std::min(part.size() + 1, text.size()));
  return part;
}

Address::Address(std::string_view text) {
  auto places = Cut(text, '?');
  // The first cut drops what stands before the leading slash: "/v2/user" gives "v2" and "user".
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
