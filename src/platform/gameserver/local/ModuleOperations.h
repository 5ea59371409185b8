// What modules can ask of the server: the functions of their table "nk", apart from those that concern only Lua.
#pragma once
#include <span>

#include "platform/gameserver/local/Parts.h"

namespace gameserver {

class Given;

struct ModuleOperation {
  const char* name;
  std::vector<Json> (*answer)(Parts& parts, const Given& given);  // what it returns, one after another
};
std::span<const ModuleOperation> ModuleOperations();

// The arguments of a call, from 1. Wrong ones raise an error in the module.
class Given {
 public:
  explicit Given(std::vector<Json> values) : values(std::move(values)) {}
  const Json& At(std::size_t place) const {
    static const Json none;
    return place <= values.size() ? values[place - 1] : none;
  }
  bool Has(std::size_t place) const { return !At(place).is_null(); }
  std::string Text(std::size_t place) const {
    Need(place, At(place).is_string(), "a string");
    return At(place);
  }
  std::string Id(std::size_t place) const {
    Need(place, At(place).is_string() && IsId(Text(place)), "an id");
    return At(place);
  }
  std::optional<std::string> IdIfAny(std::size_t place) const {
    if (!Has(place)) return {};
    return Id(place);
  }
  std::int64_t Count(std::size_t place) const {  // 0 if it is missing
    if (!Has(place)) return 0;
    Need(place, At(place).is_number() && At(place) >= 0, "a number from 0");
    return At(place).get<std::int64_t>();
  }
  Json List(std::size_t place) const {
    auto& value = At(place);
    Need(place, value.is_null() || value.is_structured(), "a table");
    return value.is_array() ? value : Json::array();
  }
  Json Ids(std::size_t place) const {
    auto ids = List(place);
    for (auto& id : ids) Need(place, id.is_string() && IsId(id.get<std::string>()), "ids");
    return ids;
  }
  Page Part(std::size_t limit, std::size_t cursor) const {
    Page page;
    if (Has(limit)) page.limit = int(Count(limit));
    Need(limit, page.limit >= 1 && page.limit <= 100, "a limit of 1 to 100");
    if (Has(cursor)) page.cursor = Text(cursor);
    return page;
  }
  std::optional<int> State(std::size_t place) const {
    if (!Has(place)) return {};
    return int(Count(place));
  }

 private:
  static void Need(std::size_t place, bool isSound, const char* wanted);
  std::vector<Json> values;
};

}  // namespace gameserver
