// What the local game server remembers, in an SQLite file. Whatever a finished change has written survives the end of
// the process at any moment. A power cut costs the last moments at most.
#pragma once
#include <filesystem>

#include "platform/gameserver/local/Data.h"

struct sqlite3;
struct sqlite3_stmt;

namespace gameserver {

class Database {
 public:
  // A new one is a copy of `beginning`, if that is there. A damaged file is set aside for a new one.
  Database(std::filesystem::path file, std::filesystem::path beginning);
  bool WasDamaged() const { return wasDamaged; }

  // Values stand for $1, $2 and so on; lists and objects are kept as JSON. A row is an object, without what is NULL.
  Json Ask(std::string_view sql, const std::vector<Json>& values = {});
  int Do(std::string_view sql, const std::vector<Json>& values = {});  // the number of rows changed

  class Change {  // all of it or, unless it gets to Finish, nothing
   public:
    explicit Change(Database& database) : database(database) { database.Do("BEGIN"); }
    void Finish();
    ~Change();

   private:
    Database& database;
    bool isFinished = false;
  };

 private:
  using Statement = std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)>;
  bool Open();  // false: it is damaged
  void BeginAnew();
  Statement Prepare(std::string_view sql, const std::vector<Json>& values);
  bool Step(sqlite3_stmt* statement);
  [[noreturn]] void Fail(int code);

  std::filesystem::path file, beginning;
  struct Closer {
    void operator()(sqlite3* connection) const;
  };
  std::unique_ptr<sqlite3, Closer> connection;
  bool wasDamaged = false;
};

}  // namespace gameserver
