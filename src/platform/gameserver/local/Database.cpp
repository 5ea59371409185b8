/*
 * Runs SQL on one SQLite connection, taking and giving values as JSON. Ask prepares a statement,
 * binds the values and steps through the rows; Do is Ask with a count of changes, and a Change
 * brackets several calls in a transaction. The constructor opens and checks the file, and begins a
 * new one if it is damaged or absent. Fail turns SQLite's codes into exceptions, with a type of
 * its own for damage, which Open catches.
 */
#include "platform/gameserver/local/Database.h"

#include <sqlite3.h>
#include <unicode/ucasemap.h>

namespace gameserver {

struct Damaged : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// SQLite's own knows only A to Z.
static void Lower(sqlite3_context* context, int, sqlite3_value** values) {
  auto* text = reinterpret_cast<const char*>(sqlite3_value_text(values[0]));
  if (!text) return;
  UErrorCode error = U_ZERO_ERROR;
  static auto* const rules = ucasemap_open("", 0, &error);
  std::string lower(std::strlen(text) * 3, '\0');  // no letter grows more
  auto length = ucasemap_utf8ToLower(rules, lower.data(), int(lower.size()), text, -1, &error);
  sqlite3_result_text(context, lower.data(), length, SQLITE_TRANSIENT);
}

// SQLite's own gives numbers as numbers. Modules must get what a real server's database gives them: texts.
static void MemberAsText(sqlite3_context* context, int, sqlite3_value** values) {
  auto text = [&](int i) { return reinterpret_cast<const char*>(sqlite3_value_text(values[i])); };
  if (!text(0) || !text(1)) return;
  // Broken JSON gives a value that is no object, and so NULL, without an exception, which mustn't
  // pass through SQLite's C code. {"n": 5} gives the text 5 for n; a null or absent member gives
  // NULL.
  auto json = Json::parse(text(0), nullptr, false);
  auto member = json.is_object() ? json.find(text(1)) : json.end();
  if (member == json.end() || member->is_null()) return;
  auto found = member->is_string() ? member->get<std::string>() : AsData(*member);
  sqlite3_result_text(context, found.data(), int(found.size()), SQLITE_TRANSIENT);
}

Database::Database(std::filesystem::path place, std::filesystem::path copied)
    : file(std::move(place)), beginning(std::move(copied)) {
  std::filesystem::create_directories(file.parent_path());
  // Whether the file exists must be asked first, since Open creates it. Without a file there is no
  // connection yet, and BeginAnew does the opening.
  wasDamaged = std::filesystem::exists(file) && !Open();
  if (!connection || wasDamaged) BeginAnew();
}
void Database::Closer::operator()(sqlite3* connection) const { sqlite3_close(connection); }

bool Database::Open() {
  try {
    static constexpr int access = SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE | SQLITE_OPEN_NOMUTEX;  // by one thread
    sqlite3* opened = nullptr;
    int code = sqlite3_open_v2(file.c_str(), &opened, access, nullptr);
    // Owned before the code is looked at: SQLite may give a connection even when opening fails,
    // which has to be closed and holds the reason for Fail.
    connection.reset(opened);
    if (code) Fail(code);
    static constexpr int kind = SQLITE_UTF8 | SQLITE_DETERMINISTIC;
    sqlite3_create_function(opened, "lower", 1, kind, nullptr, &Lower, nullptr, nullptr);
    sqlite3_create_function(opened, "->>", 2, kind, nullptr, &MemberAsText, nullptr, nullptr);
    Ask("PRAGMA locking_mode = EXCLUSIVE");  // needs no shared memory
    Ask("PRAGMA journal_mode = WAL");
    Ask("PRAGMA synchronous = NORMAL");
    Ask("PRAGMA case_sensitive_like = ON");
    return Ask("PRAGMA quick_check")[0]["quick_check"] == "ok";
  } catch (const Damaged&) {
    return false;
  }
}

void Database::BeginAnew() {
  // Closed first, so that SQLite no longer holds the files that are moved and removed here.
  connection.reset();
  auto beside = [&](const char* ending) { return std::filesystem::path(file.string() + ending); };
  if (std::filesystem::exists(file)) std::filesystem::rename(file, beside("-damaged"));
  std::filesystem::remove(beside("-wal"));  // belongs to the old one
  if (std::filesystem::exists(beginning)) {
    // Copied under another name and then renamed, so a process that ends during the copying leaves
    // no half file where the next start would open it.
    std::filesystem::copy_file(beginning, beside("-new"), std::filesystem::copy_options::overwrite_existing);
    std::filesystem::rename(beside("-new"), file);
  }
  if (!Open()) throw std::runtime_error("the game server's file can't be used");
}

void Database::Fail(int code) {
  std::string reason = connection ? sqlite3_errmsg(connection.get()) : sqlite3_errstr(code);
  // The low byte is the main code, to which extended ones belong: 779 & 0xff is 11,
  // SQLITE_CORRUPT.
  if ((code & 0xff) == SQLITE_CORRUPT || (code & 0xff) == SQLITE_NOTADB) throw Damaged(reason);
  throw std::runtime_error(reason);
}

static int Bind(sqlite3_stmt* statement, int place, const Json& value) {
  if (value.is_null()) return sqlite3_bind_null(statement, place);
  if (value.is_boolean()) return sqlite3_bind_int(statement, place, value.get<bool>());
  // Stands before `is_number`, which is true of floats as well and would cut 2.5 to 2.
  if (value.is_number_float()) return sqlite3_bind_double(statement, place, value.get<double>());
  if (value.is_number()) return sqlite3_bind_int64(statement, place, value.get<std::int64_t>());
  auto text = value.is_string() ? value.get<std::string>() : AsData(value);
  return sqlite3_bind_text(statement, place, text.data(), int(text.size()), SQLITE_TRANSIENT);
}

Database::Statement Database::Prepare(std::string_view sql, const std::vector<Json>& values) {
  sqlite3_stmt* made = nullptr;
  if (int code = sqlite3_prepare_v2(connection.get(), sql.data(), int(sql.size()), &made, nullptr)) Fail(code);
  Statement statement(made, &sqlite3_finalize);
  for (std::size_t i = 0; i < values.size(); ++i) {  // $2 may stand before $1
    // SQLite numbers such places by first appearance, so in "a = $2 AND b = $1" it is $2 that has
    // place 1. A place that gets no value stays NULL.
    int place = sqlite3_bind_parameter_index(made, ("$" + std::to_string(i + 1)).c_str());
    if (!place) throw std::runtime_error("there are more values than places for them");
    if (int code = Bind(made, place, values[i])) Fail(code);
  }
  return statement;
}

bool Database::Step(sqlite3_stmt* statement) {
  int code = sqlite3_step(statement);
  if (code != SQLITE_ROW && code != SQLITE_DONE) Fail(code);
  return code == SQLITE_ROW;
}

Json Database::Ask(std::string_view sql, const std::vector<Json>& values) {
  auto statement = Prepare(sql, values);
  auto* row = statement.get();
  auto rows = Json::array();
  while (Step(row)) {
    auto& found = rows.emplace_back(Json::object());
    for (int i = 0; i < sqlite3_column_count(row); ++i) {
      auto* name = sqlite3_column_name(row, i);
      switch (sqlite3_column_type(row, i)) {
        case SQLITE_NULL:
          break;
        case SQLITE_INTEGER:
          found[name] = sqlite3_column_int64(row, i);
          break;
        case SQLITE_FLOAT:
          found[name] = sqlite3_column_double(row, i);
          break;
        default: {
          // The text is fetched before its length, because fetching may convert the value and
          // change the length.
          auto* text = reinterpret_cast<const char*>(sqlite3_column_text(row, i));
          found[name] = std::string(text, std::size_t(sqlite3_column_bytes(row, i)));
        }
      }
    }
  }
  return rows;
}
int Database::Do(std::string_view sql, const std::vector<Json>& values) {
  Ask(sql, values);
  // Counts for the last INSERT, UPDATE or DELETE; after another kind of statement the number is an
  // older one.
  return sqlite3_changes(connection.get());
}

void Database::Change::Finish() {
  // If COMMIT fails it throws, `isFinished` stays false and the destructor rolls back.
  database.Do("COMMIT");
  isFinished = true;
}
Database::Change::~Change() {
  // The destructor may run while an exception is under way, so it uses sqlite3_exec, whose failure
  // is only a code, where Do might throw.
  if (!isFinished && database.connection)
    sqlite3_exec(database.connection.get(), "ROLLBACK", nullptr, nullptr, nullptr);
}

}  // namespace gameserver
