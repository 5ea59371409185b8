// What a scenario makes of the game's log: lines that it waits for, and errors that it doesn't.
#pragma once
#include <set>
#include <string>
#include <vector>

class LogReader {
 public:
  void Begin();  // the log of another run

  void Expect(const std::string& part) { expected.push_back(part); }  // an error with it is none, whenever it comes
  bool Take(const std::string& part);                                 // a line with it; each counts once
  std::string NewErrors();                                            // since the last call, but for the expected ones
  static std::string LatestWarnings();  // a few, the last of those that differ only in numbers

 private:
  std::vector<std::string> expected;
  std::set<int> taken;
  int errorsSeen = 0;
};
