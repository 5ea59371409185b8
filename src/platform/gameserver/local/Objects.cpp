/*
 * Keeps JSON objects in one SQL table and applies permissions and versions to them. Read, Write
 * and Delete each take a list and go through it in order, looking up every entry with Find. A
 * player in `by` is bound by the permissions, while the server, without one, passes them. An entry
 * that is refused throws and leaves the earlier ones done, so a caller who wants all or nothing
 * has to run the list inside Parts::Do.
 */
#include "platform/gameserver/local/Objects.h"

#include <openssl/evp.h>

namespace gameserver {

// The numbers are stored in the permission columns and Permission compares with them, so neither
// order nor values may change.
enum Reader { Nobody, Owner, Everybody };

Objects::Objects(Database& database, const Accounts::Clock& now) : database(database), now(now) {
  // Write inserts without naming columns, so its values must keep this order. The owner is part of
  // the key: each player can have an object of the same name.
  database.Do(R"(CREATE TABLE IF NOT EXISTS storage (collection TEXT, key TEXT, user_id TEXT, value TEXT, version TEXT,
    permission_read INTEGER, permission_write INTEGER, create_time INTEGER, update_time INTEGER,
    PRIMARY KEY (collection, key, user_id)))");
}

static std::string OwnerOf(const Json& named, const std::optional<Player>& by) {
  // Whatever user_id a player sends is ignored here, which keeps his writes and deletions to his
  // own objects.
  if (by) return by->id;
  auto owner = TextOf(named, "user_id");
  return owner.empty() ? "00000000-0000-0000-0000-000000000000" : owner;  // the server's own
}

Json Objects::Find(const Json& named, const std::string& owner) {
  if (TextOf(named, "collection").empty() || TextOf(named, "key").empty())
    throw Refusal(Refusal::Malformed, "Invalid collection or key value supplied. They must be set.");
  auto rows = database.Ask("SELECT * FROM storage WHERE collection = $1 AND key = $2 AND user_id = $3",
                           {named["collection"], named["key"], owner});
  return rows.empty() ? Json() : rows[0];
}

Json Objects::Read(const Json& wanted, const std::optional<Player>& by) {
  auto found = Json::array();
  for (auto& named : wanted) {
    auto owner = TextOf(named, "user_id");
    if (!owner.empty() && !IsId(owner))
      throw Refusal(Refusal::Malformed, "Invalid user ID - make sure user ID is a valid UUID.");
    // Without the player, OwnerOf takes the owner that is named, so that others' objects can be
    // found, too. What is missing or not for this reader is left out silently, so the result can
    // be shorter than the list.
    auto object = Find(named, OwnerOf(named, {}));
    if (object.is_null()) continue;
    int reader = object["permission_read"];
    if (by && reader != Everybody && !(reader == Owner && owner == by->id)) continue;
    object["value"] = Parse(object["value"].get<std::string>());
    found.push_back(object);
  }
  return found;
}

static std::string VersionOf(const std::string& value) {  // the same for the same value
  unsigned char sum[EVP_MAX_MD_SIZE];
  unsigned length = 0;
  EVP_Digest(value.data(), value.size(), sum, &length, EVP_md5(), nullptr);
  std::string version;
  // Two digits for each byte, the high half first: 63 is 3 and 15, so "3f".
  for (unsigned i = 0; i < length; ++i)
    for (int digit : {sum[i] >> 4, sum[i] & 15}) version += "0123456789abcdef"[digit];
  return version;
}

// Missing or null means Owner. `most` is the highest value allowed: 2 for reading, 1 for writing.
static int Permission(const Json& written, const char* name, int most) {
  auto given = written.find(name);
  if (given == written.end() || given->is_null()) return Owner;
  if (!given->is_number_integer() || *given < 0 || *given > most)
    throw Refusal(Refusal::Malformed, std::string("Invalid ") + name + " supplied.");
  return *given;
}

Json Objects::Write(const Json& written, const std::optional<Player>& by) {
  auto acks = Json::array();
  for (auto& one : written) {
    auto owner = OwnerOf(one, by);
    auto old = Find(one, owner);
    auto value = TextOf(one, "value"), expected = TextOf(one, "version");
    auto data = AsObject(value);
    int reader = Permission(one, "permission_read", Everybody), writer = Permission(one, "permission_write", Owner);
    if (by && !old.is_null() && old["permission_write"] == Nobody)
      throw Refusal(Refusal::Malformed, "Storage write rejected - permission denied.");
    // No version accepts any state, "*" only that there is no object yet, and another text has to
    // equal the version stored.
    bool isExpected = expected.empty() || (expected == "*" ? old.is_null() : old.value("version", "") == expected);
    if (!isExpected) throw Refusal(Refusal::Malformed, "Storage write rejected - version check failed.");
    // Made from the text as it was sent, so the same JSON with other spaces gets another version.
    auto version = VersionOf(value);
    // REPLACE drops the old row as a whole, so its create_time has to be handed over.
    database.Do("INSERT OR REPLACE INTO storage VALUES ($1, $2, $3, $4, $5, $6, $7, $8, $9)",
                {one["collection"], one["key"], owner, data, version, reader, writer,
                 old.is_null() ? Json(now()) : old["create_time"], now()});
    acks.push_back({{"collection", one["collection"]}, {"key", one["key"]}, {"version", version}, {"user_id", owner}});
  }
  return acks;
}

void Objects::Delete(const Json& unwanted, const std::optional<Player>& by) {
  for (auto& named : unwanted) {
    auto owner = OwnerOf(named, by);
    auto old = Find(named, owner);
    auto expected = TextOf(named, "version");
    // The server may delete what isn't there, unless it named a version. A player is refused in
    // that case.
    if (!by && old.is_null() && expected.empty()) continue;
    // The test for null comes first, because the others look into the object.
    bool isAllowed = !old.is_null() && (expected.empty() || old["version"] == expected) &&
                     !(by && old["permission_write"] == Nobody);
    if (!isAllowed)
      throw Refusal(Refusal::Malformed,
                    "Storage delete rejected - not found, version check failed, or permission denied.");
    database.Do("DELETE FROM storage WHERE collection = $1 AND key = $2 AND user_id = $3",
                {named["collection"], named["key"], owner});
  }
}

}  // namespace gameserver
