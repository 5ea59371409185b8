/*
 * Keeps the players' accounts in a database and signs them in by device, email or a played
 * Facebook. Each way of signing in finds the user or has Create make one, then ends in Session,
 * which signs one token for calls and one for refreshing. Find and Refresh check such tokens
 * through Read, which signs the claims again and compares. The other methods work for a player who
 * is already known: they show, change or delete the account and list friends, whose edges
 * KeepProfile writes.
 */
#include "platform/gameserver/local/Accounts.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/hmac.h>

#include "engine/Base64.h"
#include "engine/RandomBytes.h"

namespace gameserver {

// In seconds: a token for calls lasts 86,400, one for refreshing 604,800.
static constexpr std::int64_t day = 86400, tokenLife = day, refreshLife = 7 * day;
// The purpose is part of the signing key, so a refresh token isn't accepted for calls, nor the
// other way round.
static constexpr const char* forCalls = "calls";
static constexpr const char* forRefreshing = "refreshing";

// A missing field and a null both give "", so callers that need the field check for that. Anything
// else that isn't a text is refused.
std::string TextOf(const Json& sent, const char* name) {
  auto found = sent.find(name);
  if (found == sent.end() || found->is_null()) return "";
  if (!found->is_string()) throw Refusal(Refusal::Malformed, std::string("a text is expected for ") + name);
  return found->get<std::string>();
}
static void Need(bool isSound, const char* reason) {
  if (!isSound) throw Refusal(Refusal::Malformed, reason);
}
static bool HasBlanks(const std::string& text) {
  // The letters are taken as unsigned: the bytes of UTF-8 letters beyond ASCII are above 127 and
  // pass, where as negative numbers they would count as blanks.
  return std::ranges::any_of(text, [](unsigned char c) { return c <= ' ' || c == 127; });
}

Accounts::Accounts(Database& database, const Clock& now) : database(database), now(now) {
  database.Do("CREATE TABLE IF NOT EXISTS secret (bytes TEXT)");
  // facebook_id has no default on purpose of its UNIQUE: SQLite lets many rows have NULL there,
  // while a second '' would be refused.
  database.Do(
      R"(CREATE TABLE IF NOT EXISTS users (id TEXT PRIMARY KEY, username TEXT UNIQUE, display_name TEXT DEFAULT '',
    avatar_url TEXT DEFAULT '', lang_tag TEXT DEFAULT 'en', location TEXT DEFAULT '', timezone TEXT DEFAULT '',
    metadata TEXT DEFAULT '{}', facebook_id TEXT UNIQUE, email TEXT, password TEXT, edge_count INTEGER DEFAULT 0,
    create_time INTEGER, update_time INTEGER))");
  database.Do("CREATE TABLE IF NOT EXISTS user_device (id TEXT PRIMARY KEY, user_id TEXT)");
  database.Do(R"(CREATE TABLE IF NOT EXISTS user_edge (source_id TEXT, destination_id TEXT, update_time INTEGER,
    PRIMARY KEY (source_id, destination_id)))");
  // The secret is made once and kept in the database, so tokens stay valid when the server starts
  // again. Replacing the row would end every session.
  if (database.Ask("SELECT 1 FROM secret").empty())
    database.Do("INSERT INTO secret VALUES ($1)", {ToBase64(RandomBytes(32))});
  secret = database.Ask("SELECT bytes FROM secret")[0]["bytes"].get<std::string>();
}

// --- tokens

std::string Accounts::Sign(const Json& claims, const char* purpose) const {
  // The result is header, claims and signature, joined by dots. The signature covers the first two
  // as they are written, dot included.
  auto text = ToBase64Url(R"({"alg":"HS256","typ":"JWT"})") + "." + ToBase64Url(claims.dump());
  auto key = secret + purpose;
  unsigned char sum[EVP_MAX_MD_SIZE];
  unsigned length = 0;
  HMAC(EVP_sha256(), key.data(), int(key.size()), reinterpret_cast<const unsigned char*>(text.data()), text.size(), sum,
       &length);
  return text + "." + ToBase64Url({reinterpret_cast<const char*>(sum), length});
}

// Gives null for whatever doesn't hold: a wrong form, a foreign signature, a token that is over or
// a user who is gone. Callers test for null and needn't catch anything.
Json Accounts::Read(std::string_view token, const char* purpose) const {
  auto begin = token.find('.'), end = token.rfind('.');
  if (begin == token.npos || end <= begin) return {};
  try {
    auto claims = Parse(FromBase64Url(std::string(token.substr(begin + 1, end - begin - 1))));
    // The whole token is made anew from its claims and compared, so a changed header fails as
    // well. This relies on dump writing parsed claims just as they were when signed.
    auto own = Sign(claims, purpose);
    // The sizes are compared first, because CRYPTO_memcmp reads the same number of bytes from
    // both. Its time doesn't depend on where they differ.
    bool isOurs = own.size() == token.size() && CRYPTO_memcmp(own.data(), token.data(), own.size()) == 0;
    // A token is over in the very second of its exp. Asking for the user makes the tokens of a
    // deleted account useless at once.
    bool isGood =
        isOurs && claims["exp"] > now() && !database.Ask("SELECT 1 FROM users WHERE id = $1", {claims["uid"]}).empty();
    return isGood ? claims : Json();
  } catch (const std::exception&) {
    return {};
  }
}

std::optional<Player> Accounts::Find(std::string_view token) const {
  auto claims = Read(token, forCalls);
  if (claims.is_null()) return {};
  // The username is the one in the claims, as it was at sign-in, not the one in the database now.
  return Player{claims["uid"], claims["usn"]};
}

// The user must exist already, since the first row is taken unasked. Variables go into the claims
// only if they are an object with something in it.
Json Accounts::Session(const std::string& user, const Json& sent, bool isNew) {
  Json claims{{"uid", user}, {"usn", database.Ask("SELECT username FROM users WHERE id = $1", {user})[0]["username"]}};
  if (auto vars = sent.find("vars"); vars != sent.end() && vars->is_object() && !vars->empty()) claims["vrs"] = *vars;
  // The same claims are signed twice with different ends: at second 1,000 the token gets 87,400
  // and the refresh token 605,800.
  claims["exp"] = now() + tokenLife;
  Json session{{"created", isNew}, {"token", Sign(claims, forCalls)}};
  claims["exp"] = now() + refreshLife;
  session["refresh_token"] = Sign(claims, forRefreshing);
  return session;
}

Json Accounts::Refresh(const Json& sent) {
  auto token = TextOf(sent, "token");
  Need(!token.empty(), "Refresh token is required.");
  auto claims = Read(token, forRefreshing);
  if (claims.is_null()) throw Refusal(Refusal::Unauthenticated, "Refresh token invalid or expired.");
  // Only exp changes, so user, name and variables carry over. The refresh token goes back as it
  // came, so its seven days count from the sign-in and can't be stretched.
  claims["exp"] = now() + tokenLife;
  return {{"token", Sign(claims, forCalls)}, {"refresh_token", token}};
}

// --- signing in

static std::string RandomName() {
  auto name = RandomBytes(10);
  // The low four bits pick one of 16 letters, A to P, and the fifth makes it small. A byte of 19
  // has 3 in the low bits and the fifth set, which gives 'd'.
  for (char& c : name) c = char('A' + (c & 15) + (c & 16 ? 'a' - 'A' : 0));
  return name;
}

// Reached when a sign-in finds no user. It writes the bare account; the caller must then store the
// device, email or Facebook id by which it is found again.
std::string Accounts::Create(const Wish& wish) {
  if (!wish.isCreated) throw Refusal(Refusal::NotFound, "User account not found.");
  auto name = wish.username.empty() ? RandomName() : wish.username;
  Need(name.size() <= 128, "Username invalid, must be 1-128 bytes.");
  // Asked beforehand so that the player gets a refusal with a reason, not the database's error
  // about the UNIQUE column. A random name goes through the same test.
  if (!database.Ask("SELECT 1 FROM users WHERE username = $1", {name}).empty())
    throw Refusal(Refusal::Taken, "Username is already in use.");
  auto id = NewId();
  database.Do("INSERT INTO users (id, username, create_time, update_time) VALUES ($1, $2, $3, $3)", {id, name, now()});
  return id;
}

Json Accounts::SignInWithDevice(const Json& sent, const Wish& wish) {
  auto device = TextOf(sent, "id");
  Need(!device.empty(), "Device ID is required.");
  Need(!HasBlanks(device), "Device ID invalid, no spaces or control characters allowed.");
  Need(device.size() >= 10 && device.size() <= 128, "Device ID invalid, must be 10-128 bytes.");
  auto known = database.Ask("SELECT user_id FROM user_device WHERE id = $1", {device});
  // For a known device the wish isn't looked at, so a username in it changes nothing.
  if (!known.empty()) return Session(known[0]["user_id"], sent, false);
  auto user = Create(wish);
  database.Do("INSERT INTO user_device VALUES ($1, $2)", {device, user});
  return Session(user, sent, true);
}

// The user's id is the salt, so equal passwords of two users have different hashes. Changing the
// rounds or the length would make the stored passwords fail.
static std::string HashOf(const std::string& password, const std::string& salt) {
  std::string hash(32, '\0');
  static constexpr int rounds = 10'000;
  PKCS5_PBKDF2_HMAC(password.data(), int(password.size()), reinterpret_cast<const unsigned char*>(salt.data()),
                    int(salt.size()), rounds, EVP_sha256(), int(hash.size()),
                    reinterpret_cast<unsigned char*>(hash.data()));
  return ToBase64(hash);
}

Json Accounts::SignInWithEmail(const Json& sent, const Wish& wish) {
  auto address = TextOf(sent, "email"), password = TextOf(sent, "password");
  Need(password.size() >= 8, "Password must be at least 8 characters long.");
  Need(!HasBlanks(address), "Invalid email address, no spaces or control characters allowed.");
  auto at = address.find('@');
  Need(at != 0 && at != address.npos && address.find('.', at) != address.npos, "Invalid email address format.");
  // Lower case is what is stored and looked up, so the same address in capitals finds the same
  // account.
  std::ranges::transform(address, address.begin(), [](unsigned char c) { return char(std::tolower(c)); });
  auto known = database.Ask("SELECT id, password FROM users WHERE email = $1", {address});
  if (!known.empty()) {
    std::string user = known[0]["id"];
    if (HashOf(password, user) != known[0].value("password", ""))
      throw Refusal(Refusal::Unauthenticated, "Invalid credentials.");
    return Session(user, sent, false);
  }
  // The account comes first, because the password's hash needs its id.
  auto user = Create(wish);
  database.Do("UPDATE users SET email = $1, password = $2 WHERE id = $3", {address, HashOf(password, user), user});
  return Session(user, sent, true);
}

// --- Facebook, which is played here too: the token "ann+bob" is the user ann, whose friend is bob

Accounts::Profile Accounts::AskFacebook(const Json& sent) {
  auto token = TextOf(sent, "token");
  Need(!token.empty(), "Facebook access token is required.");
  // The list starts with one empty name, so back() is there from the first letter on. "ann+bob+cy"
  // gives the name ann and the friends bob and cy.
  std::vector<std::string> names{""};
  for (char c : token) {
    if (c == '+') names.emplace_back();
    else names.back() += c;
  }
  if (names[0] == "bad") throw Refusal(Refusal::Unauthenticated, "Could not authenticate Facebook profile.");
  return {names[0], {names.begin() + 1, names.end()}};
}

Json Accounts::SignInWithFacebook(const Json& sent, const Wish& wish) {
  auto profile = AskFacebook(sent);
  auto known = database.Ask("SELECT id FROM users WHERE facebook_id = $1", {profile.name});
  std::string user = known.empty() ? Create(wish) : known[0]["id"].get<std::string>();
  // Done for known users too, so friends who have joined since the last sign-in are added now.
  KeepProfile(user, profile, wish.takesFriends);
  return Session(user, sent, known.empty());
}

void Accounts::LinkFacebook(const Player& player, const Json& sent, bool takesFriends) {
  auto profile = AskFacebook(sent);
  // Somebody else's Facebook id is refused, while linking one's own again is allowed.
  if (!database.Ask("SELECT 1 FROM users WHERE facebook_id = $1 AND id != $2", {profile.name, player.id}).empty())
    throw Refusal(Refusal::Taken, "Facebook ID is already in use.");
  KeepProfile(player.id, profile, takesFriends);
}

void Accounts::KeepProfile(const std::string& user, const Profile& profile, bool takesFriends) {
  auto shown = profile.name;
  if (!shown.empty()) shown[0] = char(std::toupper(static_cast<unsigned char>(shown[0])));
  // A display name that is already set stays, and so does an email; only empty ones are filled
  // from the profile. For "ann" the name shown is "Ann".
  database.Do(R"(UPDATE users SET facebook_id = $1, display_name = iif(display_name = '', $2, display_name),
    email = coalesce(email, $1 || '@example.com') WHERE id = $3)",
              {profile.name, shown, user});
  if (!takesFriends) return;
  // Friends without an account here aren't found and get no edge. The names go in as one JSON
  // array, so a single parameter serves for any number of them.
  auto friends = database.Ask("SELECT id FROM users WHERE facebook_id IN (SELECT value FROM json_each($1))",
                              {Json(profile.friends)});
  for (auto& one : friends) {
    // A friendship is two rows, one in each direction, as Friends looks by source_id alone. Rows
    // that are there already keep their time.
    database.Do("INSERT OR IGNORE INTO user_edge VALUES ($1, $2, $3)", {user, one["id"], now()});
    database.Do("INSERT OR IGNORE INTO user_edge VALUES ($1, $2, $3)", {one["id"], user, now()});
  }
  // The friends' counts change along with the user's, so all of them are counted anew. Adding to
  // the old numbers would go wrong where an insert was ignored.
  database.Do(R"(UPDATE users SET edge_count = (SELECT count(*) FROM user_edge WHERE source_id = users.id)
    WHERE id = $1 OR id IN (SELECT destination_id FROM user_edge WHERE source_id = $1))",
              {user});
}

// --- accounts

static constexpr const char* publicColumns =
    "id, username, display_name, avatar_url, lang_tag, location, timezone, metadata, facebook_id, edge_count, "
    "create_time, update_time";

// One id in a wrong form refuses the whole call, but an id that nobody has is just left out. The
// result may therefore be shorter than ids, and its order is the database's.
Json Accounts::Users(const Json& ids) {
  for (auto& id : ids) Need(id.is_string() && IsId(id.get<std::string>()), "That is not a valid system ID.");
  auto users = database.Ask(
      std::string("SELECT ") + publicColumns + " FROM users WHERE id IN (SELECT value FROM json_each($1))", {ids});
  for (auto& user : users) user["online"] = online.contains(user["id"].get<std::string>());
  return users;
}

Json Accounts::Account(const Player& player) {
  auto users = Users(Json::array({player.id}));
  if (users.empty()) throw Refusal(Refusal::Unauthenticated, "Auth token invalid");
  // Asked for separately, because Users answers about other players too and its columns have no
  // email.
  auto email = database.Ask("SELECT email FROM users WHERE id = $1", {player.id})[0].value("email", "");
  return {{"user", users[0]},
          {"wallet", "{}"},
          {"email", email},
          {"devices", database.Ask("SELECT id FROM user_device WHERE user_id = $1", {player.id})}};
}

void Accounts::Update(const Player& player, const Json& sent) {
  int count = 0;
  for (auto* name : {"username", "display_name", "avatar_url", "lang_tag", "location", "timezone"}) {
    // A field that is missing or null stays as it is, while "" empties it, except for the
    // username.
    if (!sent.contains(name) || sent[name].is_null()) continue;
    auto value = TextOf(sent, name);
    if (name == std::string_view("username")) {
      Need(!value.empty() && value.size() <= 128, "Username invalid, must be 1-128 bytes.");
      Need(database.Ask("SELECT 1 FROM users WHERE username = $1 AND id != $2", {value, player.id}).empty(),
           "Username is already in use.");
    }
    if (value.size() > 255) throw Refusal(Refusal::Failed, "Error while trying to update account.");
    // A column's name can't be a parameter, so it is written into the statement. It comes from the
    // fixed list above, not from what was sent.
    database.Do(std::string("UPDATE users SET update_time = $1, ") + name + " = $2 WHERE id = $3",
                {now(), value, player.id});
    ++count;
  }
  Need(count > 0, "No fields to update.");
}

// Friendships are removed in both directions. Friends relies on that, since it expects a user
// behind every edge.
void Accounts::Delete(const Player& player) {
  for (auto* sql :
       {"DELETE FROM user_edge WHERE $1 IN (source_id, destination_id)", "DELETE FROM user_device WHERE user_id = $1",
        "DELETE FROM storage WHERE user_id = $1", "DELETE FROM leaderboard_record WHERE owner_id = $1",
        "DELETE FROM group_edge WHERE user_id = $1", "DELETE FROM message WHERE sender_id = $1",
        "DELETE FROM notification WHERE user_id = $1", "DELETE FROM users WHERE id = $1"})
    database.Do(sql, {player.id});
}

Json Accounts::Friends(const Player& player, Page& page) {
  // One row more than the limit is asked for, say 11 for a page of 10, so that a further page
  // shows itself before Cut shortens the rows.
  auto rows = database.Ask("SELECT destination_id, update_time FROM user_edge WHERE source_id = $1 LIMIT $2 OFFSET $3",
                           {player.id, page.limit + 1, page.Begin()});
  page.Cut(rows);
  auto friends = Json::array();
  for (auto& row : rows) {
    auto user = Users(Json::array({row["destination_id"]}))[0];
    user.erase("edge_count");
    friends.push_back({{"user", user}, {"state", 0}, {"update_time", row["update_time"]}});
  }
  return friends;
}

}  // namespace gameserver
