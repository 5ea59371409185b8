/*
 * Reads and writes JSON in the forms the server needs, makes and checks ids, and cuts long lists
 * into parts. Parse bounds the nesting, and with it the recursion of AddData and ForPlayers over
 * what it has read. A list is fetched from Begin on, with one row over the limit, and Cut then
 * moves the cursor on.
 */
#include "platform/gameserver/local/Data.h"

#include <charconv>

#include "engine/DateTime.h"
#include "engine/RandomBytes.h"

namespace gameserver {

Json Parse(std::string_view text) {
  static constexpr int deepest = 100;
  return Json::parse(text, [](int depth, Json::parse_event_t, Json&) {
    if (depth > deepest) throw Refusal(Refusal::Malformed, "That is nested too deeply.");
    return true;
  });
}

Json AsObject(const std::string& text) {
  // Broken JSON becomes null here, so it gets the same refusal as a list or a number.
  auto json = Json::accept(text) ? Parse(text) : Json();
  if (!json.is_object()) throw Refusal(Refusal::Malformed, "Value must be a JSON object.");
  return json;
}

static void AddData(const Json& json, std::string& text) {
  auto addAll = [&](char begin, const auto& items, char end, auto add) {
    text += begin;
    for (bool isFirst = true; auto& item : items) {
      if (!std::exchange(isFirst, false)) text += ", ";
      add(item);
    }
    text += end;
  };
  if (json.is_object()) {  // short names first
    std::vector<const Json::object_t::value_type*> members;
    for (auto& member : json.get_ref<const Json::object_t&>()) members.push_back(&member);
    // The members come sorted by name, and a stable sort keeps that order among equal lengths:
    // {"zz":1,"b":2,"a":3} becomes {"a": 3, "b": 2, "zz": 1}.
    std::ranges::stable_sort(members, {}, [](auto* member) { return member->first.size(); });
    addAll('{', members, '}', [&](auto* member) {
      text += Json(member->first).dump() + ": ";
      AddData(member->second, text);
    });
  } else if (json.is_array()) {
    addAll('[', json, ']', [&](const Json& item) { AddData(item, text); });
  } else {
    text += json.dump();
  }
}
std::string AsData(const Json& json) {
  std::string text;
  AddData(json, text);
  return text;
}

std::string NewId() {
  auto bytes = RandomBytes(16);
  // Marks the id as a version 4 UUID: the third group begins with 4, and the fourth with 8, 9, a
  // or b, as a byte 0xc7 becomes 0x87.
  bytes[6] = char(0x40 | (bytes[6] & 0x0f));
  bytes[8] = char(0x80 | (bytes[8] & 0x3f));
  std::string id;
  for (std::size_t i = 0; i < bytes.size(); ++i) {
    static constexpr char digits[] = "0123456789abcdef";
    if (i == 4 || i == 6 || i == 8 || i == 10) id += '-';
    id += digits[(bytes[i] >> 4) & 15];
    id += digits[bytes[i] & 15];
  }
  return id;
}
bool IsId(std::string_view text) {
  static constexpr std::string_view form = "xxxxxxxx-xxxx-xxxx-xxxx-xxxxxxxxxxxx";
  return std::ranges::equal(text, form, [](char c, char f) {
    return f == '-' ? c == '-' : std::isxdigit(static_cast<unsigned char>(c)) != 0;
  });
}

static bool IsIn(std::string_view name, std::initializer_list<std::string_view> names) {
  return std::ranges::find(names, name) != names.end();
}
static bool IsEmpty(const Json& value) {
  return value.is_null() || value == "" || value == 0 || value == false || (value.is_structured() && value.empty());
}
Json ForPlayers(const Json& record) {
  if (record.is_array()) {
    auto list = Json::array();
    for (auto& item : record) list.push_back(ForPlayers(item));
    return list;
  }
  if (!record.is_object()) return record;
  auto shown = Json::object();
  for (auto& [name, value] : record.items()) {
    // Tested before emptiness, so empty metadata is shown as the text {}.
    if (IsIn(name, {"metadata", "value", "wallet"})) shown[name] = value.is_string() ? value : Json(AsData(value));
    else if (IsEmpty(value) && !IsIn(name, {"open", "state", "code", "persistent", "status"})) continue;
    else if (name.ends_with("_time")) shown[name] = DateTime::FromUnixSeconds(value.get<std::int64_t>()).ToText();
    else if (IsIn(name, {"score", "subscore", "rank"})) shown[name] = std::to_string(value.get<std::int64_t>());
    else shown[name] = ForPlayers(value);
  }
  return shown;
}

int Page::Begin() const {
  int begin = 0;
  auto end = cursor.data() + cursor.size();
  // An empty cursor leaves `begin` at 0, the start of the list; "12x" and "-5" are refused.
  if (std::from_chars(cursor.data(), end, begin).ptr != end || begin < 0)
    throw Refusal(Refusal::Malformed, "Invalid cursor.");
  return begin;
}
void Page::Cut(Json& rows) {
  bool isLast = rows.size() <= std::size_t(limit);
  // With limit 100 and cursor "200", 101 rows give "300" and lose the last one, while 100 rows
  // give "".
  cursor = isLast ? "" : std::to_string(Begin() + limit);
  if (!isLast) rows.erase(rows.begin() + limit, rows.end());
}

}  // namespace gameserver
