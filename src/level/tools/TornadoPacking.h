// Shares places out anew, so that things of one colour lie together in patches. Each place gets exactly one thing.
#pragma once
#include <vector>

class TornadoPacking {
 public:
  struct Place {
    int colour = 0;               // of what lies there now, from 0 on
    std::vector<int> neighbours;  // places, by their numbers
  };
  // For each place the number of the one from which its new thing comes. After each thing a patch ends by chance, in
  // percent: 0 makes patches as large as can be, 100 single things. Colours come in the order of their numbers.
  static std::vector<int> SharedOut(const std::vector<Place>& places, int randomAmount);

 private:
  TornadoPacking(const std::vector<Place>& places, int randomAmount);
  void GrowPatch(int place, std::size_t room);
  void Fill(std::vector<int>& things);
  int FirstFree();

  const std::vector<Place>& places;
  int randomAmount;
  std::vector<bool> isTaken;
  std::vector<int> patch;   // places, as they were taken
  std::vector<int> result;  // below zero: not yet
  int cursor = 0;
};
