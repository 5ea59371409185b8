// What things in the running game have, for the testers' inspector and console.
#pragma once
#include <deque>
#include <string>
#include <string_view>
#include <vector>

struct Inspected {
  struct Member {
    std::string path, name, value;  // the path is what "set" and "expect" take
    bool canBeSet = true;
    void Set(std::string_view text) const;  // fails if it doesn't fit
  };
  struct Operation {
    std::string path, name;               // the path is what "call" takes
    std::vector<std::string> parameters;  // what each can be: "number", "true or false"
    std::string Call(std::string_view arguments) const;
  };

  std::vector<Member> members;
  std::vector<Operation> operations;
};

// Of a class, or of the object with this name and all components on it. Fails if there is neither.
Inspected Inspect(std::string_view name);

const std::deque<std::string>& LatestLogLines();
int CountLogLines();  // of the whole run
