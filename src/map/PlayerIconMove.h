// The player's figure on the map. It stands at the player's level; when a new one has been won, it walks on to the next
// one.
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

  Routine WalkOn();  // to the next level, whose button opens, or off a page that has been won
  Routine WalkTo(Vector2 place);
  bool IsMoving() const;  // a feature has its turn on the map: level buttons wait
  Ref<Object> GetPlayerIconVisualObject() const { return PlayerIconVisualObject; }

  float animTime = 1;                  // of the walk to the next level
  Ref<Object> PlayerIconVisualObject;  // the figure itself
  Ref<Object> idleParticle;            // around it while it stands
  Ref<Particles> levelUnlockParticle;
  Vector2 LevelPos;  // where it was last put

 private:
  void PlaceAt(Vector2 position);
  Vector2 PlaceOutsidePage(int level) const;
  Ref<LevelButton> FindTarget() const;
  Routine MoveToTarget(Vector2 target);
  Routine AnimateLevelButton(Ref<LevelButton> button);
  Routine LeavePage();
};
