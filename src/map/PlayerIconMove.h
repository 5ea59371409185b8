// The player's figure on the map. It stands at the player's level; when a new one has been won, it walks on to the next
// one, whose button opens and whose window follows.
#pragma once
#include "engine/View.h"
#include "map/LevelButton.h"
#include "map/NewLevels.h"

class PlayerIconMove : public SceneSingleton<PlayerIconMove> {
 public:
  void MovePosition(bool ignoreLuckyWheel);  // the player has come to the map
  void TeleportToLevelButton(int level);     // beyond the page when the level is on another one
  void SetPlayerIconSpriteAndParticleStatus(bool isShown);
  void TogglePlayerIcon(bool isShown) { object->SetActive(isShown); }

  static bool CanPlayerProceed(int lastOpenedLevel);
  static bool IsLastLevelFinished();                 // of all that are released
  static bool TryDisplayNewLevelsPopup(bool force);  // or says that there is no connection
  static NewLevelsOptions NewLevelsOptionFromRemainingTime();

  bool IsMoving() const { return isMoving > 0; }  // rewards and events come first: level buttons wait
  Ref<Object> GetPlayerIconVisualObject() const { return PlayerIconVisualObject; }

  float animTime = 1;                  // of the walk to the next level
  Ref<Object> PlayerIconVisualObject;  // the figure itself
  Ref<Object> idleParticle;            // around it while it stands
  Ref<Particles> levelUnlockParticle;
  Vector2 LevelPos;  // where it was last put

 private:
  void OnDisabled() override;
  void PlaceAt(Vector2 position);
  Vector2 PlaceOutsidePage(int level) const;
  Ref<LevelButton> FindTarget() const;

  Routine GiveOwedGoods();
  Routine FollowWin();
  Routine WaitForQuiet();
  Routine WalkOn(Ref<LevelButton> target);
  Routine MoveToTarget(Vector2 target);
  Routine AnimateLevelButton(Ref<LevelButton> button);
  Routine LeavePage();
  Routine OpenLevelStart(Ref<LevelButton> target);

  int isMoving = 0;
  Running owedGoods;  // on their way
};
