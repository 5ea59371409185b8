// A texture's worth of drawings.
#pragma once
#include "Drawing.h"

struct Page {
  struct Place {
    const Drawing* drawing;
    int x, y;  // of what is kept of it, without the rim
  };
  std::string name;
  int width = 0, height = 0;
  std::vector<Place> places;

  void Write(const std::filesystem::path& folder) const;
};
std::vector<Page> Pack(const std::vector<Drawing>& drawings);
