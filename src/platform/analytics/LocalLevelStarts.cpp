/*
 * Counts the starts of levels by name and number together, as in "name 12", and writes the counts
 * to the file after each.
 */
#include "platform/StandIn.h"
#include "platform/analytics/LevelStarts.h"

class LocalLevelStarts : public LevelStarts, public StandIn {
 public:
  LocalLevelStarts() : StandIn("level starts") { Recall(this); }
  ~LocalLevelStarts() override { Remember(this); }

  void Started(std::string name, int level) override {
    ++Counts[Format("{0} {1}", name, level)];
    Remember(this);
  }

 private:
  OrderedMap<std::string, int> Counts;
};
DESCRIBE(LocalLevelStarts, Counts)
