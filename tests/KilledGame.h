// The whole game as a journey plays it, which can go on from each moment that was ever stored: as if it had been killed
// there.
#pragma once
#include <gtest/gtest.h>

#include <fstream>
#include <set>

#include "engine/Storage.h"
#include "engine/scenario/Scenario.h"

struct KilledGame : testing::Test {
  Scenario game{"StartUp"};
  using Files = std::map<std::string, std::string>;
  std::set<Files> moments;  // all that was ever stored

  void Do(std::initializer_list<const char*> lines) {
    for (auto* line : lines) game.Do(line);
  }
  bool Sees(const std::string& what) {
    try {
      game.Do("expect " + what);
      return true;
    } catch (const std::exception&) {
      return false;
    }
  }
  void RecordUntil(const std::string& what, const char* step = "wait 0.1") {
    for (int steps = 0; !Sees(what); ++steps) {
      ASSERT_LT(steps, 300) << what;
      Record(step);
    }
  }
  void Record(const char* step) {
    game.Do(step);
    moments.insert(Stored());
  }
  void StartAt(const Files& moment) {
    auto folder = Folder();
    game.Do("kill");
    std::filesystem::remove(folder / "values-on-disk.cbor");  // it may be newer
    for (auto& [name, bytes] : moment) std::ofstream(folder / name, std::ios::binary) << bytes;
    game.Do("start");
  }
  static Files Stored() {
    Files files;
    for (const char* name : {"values.cbor", "values-by-turns.cbor"}) {
      std::ifstream file(Folder() / name, std::ios::binary);
      files[name] = {std::istreambuf_iterator<char>(file), {}};
    }
    return files;
  }
  static std::filesystem::path Folder() { return std::filesystem::path(::Files::Folder()).parent_path(); }
};
