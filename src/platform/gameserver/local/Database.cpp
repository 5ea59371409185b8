#include "platform/gameserver/local/Database.h"

#include <sqlite3.h>
#include <unicode/ucasemap.h>

namespace gameserver {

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

Database::Database(std::filesystem::path place, std::filesystem::path copied)
    : file(std::move(place)), beginning(std::move(copied)) {
  std::filesystem::create_directories(file.parent_path());
  if (!std::filesystem::exists(file) || !Open()) BeginAnew();
}
Database::~Database() { Close(); }

void Database::Close() { sqlite3_close(std::exchange(connection, nullptr)); }

bool Database::Open() {
  try {
    if (int code = sqlite3_open(file.c_str(), &connection)) Fail(code);
    sqlite3_create_function(connection, "lower", 1, SQLITE_UTF8 | SQLITE_DETERMINISTIC, nullptr, &Lower, nullptr,
                            nullptr);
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
  Close();
  auto beside = [&](const char* ending) { return std::filesystem::path(file.string() + ending); };
  if (std::filesystem::exists(file)) std::filesystem::rename(file, beside("-damaged"));
  std::filesystem::remove(beside("-wal"));  // belongs to the old one
  if (std::filesystem::exists(beginning)) {
    std::filesystem::copy_file(beginning, beside("-new"), std::filesystem::copy_options::overwrite_existing);
    std::filesystem::rename(beside("-new"), file);
  }
  if (!Open()) throw std::runtime_error("the game server's file can't be used");
}

void Database::Fail(int code) {
  std::string reason = connection ? sqlite3_errmsg(connection) : sqlite3_errstr(code);
  if ((code & 0xff) == SQLITE_CORRUPT || (code & 0xff) == SQLITE_NOTADB) throw Damaged(reason);
  throw std::runtime_error(reason);
}

static int Bind(sqlite3_stmt* statement, int place, const Json& value) {
  if (value.is_null()) return sqlite3_bind_null(statement, place);
  if (value.is_boolean()) return sqlite3_bind_int(statement, place, value.get<bool>());
  if (value.is_number_float()) return sqlite3_bind_double(statement, place, value.get<double>());
  if (value.is_number()) return sqlite3_bind_int64(statement, place, value.get<std::int64_t>());
  auto text = value.is_string() ? value.get<std::string>() : AsData(value);
  return sqlite3_bind_text(statement, place, text.data(), int(text.size()), SQLITE_TRANSIENT);
}

Database::Statement Database::Prepare(std::string_view sql, const std::vector<Json>& values) {
  sqlite3_stmt* made = nullptr;
  if (int code = sqlite3_prepare_v2(connection, sql.data(), int(sql.size()), &made, nullptr)) Fail(code);
  Statement statement(made, &sqlite3_finalize);
  for (std::size_t i = 0; i < values.size(); ++i) {  // $2 may stand before $1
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
  return sqlite3_changes(connection);
}

void Database::Change::Finish() {
  database.Do("COMMIT");
  isFinished = true;
}
Database::Change::~Change() {
  if (!isFinished && database.connection) sqlite3_exec(database.connection, "ROLLBACK", nullptr, nullptr, nullptr);
}

}  // namespace gameserver
