// Prints a level of the older kind as one of today: tumbix-convert-level FILE NUMBER
#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <iostream>
#include <sstream>

#include "devtools/LevelConverter.h"

int main(int count, char** words) {
  int number = count == 3 ? std::atoi(words[2]) : 0;
  if (number < 1) {
    std::fprintf(stderr, "usage: tumbix-convert-level FILE NUMBER\n");
    return 1;
  }
  std::ifstream file(words[1]);
  std::ostringstream older;
  older << file.rdbuf();
  try {
    if (!file) throw std::runtime_error("there is no such file");
    std::cout << ConvertLevel(older.str(), number);
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s: %s\n", words[1], error.what());
    return 1;
  }
  return 0;
}
