// Helps who plays a level of the older kind: coloured balls show what their group would leave, the largest group pulses
// for who waits, and a bomb comes when nothing can be popped.
#pragma once
#include "app/buttons/LevelSlots.h"
#include "level/balls/BallBase.h"

class GameManager : public SceneSingleton<GameManager> {
 public:
  using Group = std::vector<Ref<BallBase>>;
  std::vector<Group> FindAllMatches() const;  // single balls, too
  Group CheckForMostMatchedBalls() const;     // that the player sees and can pop; none: empty
  bool CheckBallsForLeftoverMoves() const;    // a group or a special ball can be tapped
  void PlaceBombNearARandomBall();            // goes off by itself

  float FindAllMatchesCooldown = 0.3f;           // seconds from one look at the groups to the next
  float AFKMaxTime = 3, HighlightCooldown = 20;  // who waits so long is shown a group; then after this again
  float NoMatchesTime = 7, BombTime = 1;         // from the beginning of play to the first look; until a bomb goes off

 private:
  void OnStart() override;
  void OnUpdate() override;
  void OnGameStateChange(GameState state);
  Routine ShowWhatGroupsLeave();
  Routine CheckForAnyMatches();

  Running help;
  float waited = 0;  // since the last tap
};
