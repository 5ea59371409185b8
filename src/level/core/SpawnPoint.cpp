// Drops balls of its colours into the level, until there are enough.
#include "level/core/BallManager.h"

class SpawnPoint : public Component {
 private:
  void OnStart() override { Run(Spawn()); }

  Routine Spawn() {
    for (;;) {
      if (int(BallManager::Instance->BallsByIndex.Count()) < MaxAmount) {
        Vector2 beside{Random::Range(-Width / 2, Width / 2), 0};
        auto ball = BallTemplate.Create<BallBase>(object->Position() + beside, object->Parent());
        ball->ChangeToType(SubTypes[Random::Range(0, int(SubTypes.size()))]);
      }
      co_await Seconds(SpawnDelay);
    }
  }

 public:
  Template BallTemplate;
  std::vector<std::string> SubTypes;
  int MaxAmount = 120;
  float SpawnDelay = 0.05f, Width = 4;
};
DESCRIBE(SpawnPoint, BallTemplate, SubTypes, MaxAmount, SpawnDelay, Width)
