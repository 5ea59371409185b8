// What is heard, as a file for those who listen, measure or look at it; and beside it, as labels that sound editors
// read, what began when.
#pragma once
#include <filesystem>
#include <fstream>
#include <memory>
#include <vector>

class Recording {
 public:
  explicit Recording(const std::filesystem::path& file);  // "level.wav"; its labels are "level.txt"
  ~Recording();
  void Add(const std::vector<float>& heard);        // left and right in turn
  void Note(std::string_view sound, double begin);  // in seconds

 private:
  struct Wave;
  std::unique_ptr<Wave> wave;
  std::ofstream labels;
};
