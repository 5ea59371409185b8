// What all parts of the local game server have in common: data as JSON, ids, and refusals.
#pragma once
#include <nlohmann/json.hpp>

namespace gameserver {

using Json = nlohmann::json;

// Why a call isn't answered. Players get the code, and the HTTP status that belongs to it.
struct Refusal : std::runtime_error {
  enum Code { Malformed = 3, NotFound = 5, Taken = 6, Forbidden = 7, Failed = 13, Unauthenticated = 16 };
  Refusal(Code code, const std::string& reason) : std::runtime_error(reason), code(code) {}
  int code;
};

Json Parse(std::string_view text);       // fails if it is no JSON or nested too deeply
std::string AsData(const Json& json);    // as the server keeps it: {"b": 2, "zz": 1}
Json AsObject(const std::string& text);  // refuses what is no JSON object
std::string NewId();                     // nobody can guess it
bool IsId(std::string_view text);

// As players read a record: without empty members, 64-bit numbers and data as texts, times as dates.
Json ForPlayers(const Json& record);

// A part of a long list. `cursor` is where it begins, and then where the next part does, "" at the end.
struct Page {
  int limit = 100;
  std::string cursor;
  int Begin() const;
  void Cut(Json& rows);  // to the limit, of which one more was asked for
};

}  // namespace gameserver
