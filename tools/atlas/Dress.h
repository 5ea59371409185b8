// Other colours for drawings that the game shows on special days. Each dress makes sprites of its own: "frost/map_tree"
// is content/art/map_tree.svg in the colours that content/art/dresses.json has for it.
#pragma once
#include "Drawing.h"

class Dresses {
 public:
  explicit Dresses(const std::filesystem::path& file);
  std::vector<Drawing> Of(const Drawing& drawing) const;  // one for each dress that it has

 private:
  struct Rule {
    std::string dress;
    Names names;
    Dye dye;
  };
  std::vector<Rule> rules;
};
