// Brings the player back to their figure: when the map has been scrolled so far that it is out of sight, a badge slides
// in, with an arrow that points to it. It travels with the map's camera.
#pragma once
#include "engine/View.h"

class GoToLevelPlacement : public SceneSingleton<GoToLevelPlacement> {
 public:
  void TriggerCameraMovement();  // the badge was tapped
  void EnableGoToIcon();
  void DisableGoToIcon();
  bool isWorking = false;  // watches the figure

  Ref<Object> GoToLevelObj;  // the badge, a button
  Ref<Object> GoToLevelUpArrow, GoToLevelDownArrow;
  Ref<Object> UIToPlayerMoveIcon;  // flies back to the figure
  Vector2 DownPosition;            // of the badge, from the middle of the screen's lower edge
  float MoveToLevelSpeed = 22;
  float goToTargetOffsetY = 1.5f;  // of the view's middle above the figure

 private:
  void OnEnabled() override;
  void OnDisabled() override;
  void OnLateUpdate() override;
  bool IsPlayerIconInBounds() const;
  Vector2 Spot() const;  // seen from the camera
  Routine BeginSoon();
  void Enter();
  Routine GoToPlayerIcon();

  Ref<Camera> view;
  bool isPlayerIconVisible = true, isEntered = false, canClickGoToIcon = false;
  Running flight, pageChange;
};
