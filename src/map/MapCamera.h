// The camera of a page of the map: it shows the level that comes next, follows the player's finger, and keeps what is
// not yet released behind clouds.
#pragma once
#include "engine/Input.h"
#include "engine/View.h"
#include "map/LevelButton.h"

class MapCamera : public SceneSingleton<MapCamera> {
 public:
  // --- going to a place. Only the height counts.
  void StartSetMapPositionToActiveButton() { Run(SetMapPositionToActiveButton(false)); }
  Routine SetMapPositionToActiveButton(bool withPlayerIconMove);
  Running StartSetMapPositionToGivenPosition(Vector2 position);  // eased
  Running StartSetMapPositionToGivenButton(int index) { return Run(SetMapPositionToGivenButton(index, false)); }
  Routine SetMapPositionToGivenButton(int index, bool withPlayerIconMove);
  Vector2 ApplyBounds(Vector2 position) const;  // the nearest place where the view stays on the page
  void MoveToTop();
  void MoveToBottom();
  Running MoveTheMapForChampion();  // to the land behind the last level, with the player's figure

  // --- the levels of this page
  void SetLevelButtons();  // to what the player has won
  void ShowLevelButtons();
  static inline Event<bool(int level)> IsCovered;  // something stands in the place of its button
  static inline Event<> LevelButtonsShown;         // what stands beside them and in their place follows
  void ShowEnd();                                  // what lies behind the last released level
  void ResetBounds();
  bool IsLevelInCurrentMap(int level) const;
  bool IsLatestLevelInCurrentMap() const;
  Ref<LevelButton> MaxLevelButtonInCurrentMap() const { return levelButtons.back(); }
  Ref<LevelButton> GetLevelButton(int level) const;  // none if it is on another page
  std::vector<Ref<LevelButton>> levelButtons;        // in their order
  int CurrentLastPlayableLevel = 0;                  // the last one released, as this page shows it

  bool haltScroll = false;  // the player can't drag the map
  bool haltScrollForChampionsLeague = false;
  bool mapSlide = false;  // a finger drags over a bar: it opens no level

  // --- the page
  Vector2 Heights;                    // of its lower and upper edge
  Ref<Object> cloud;                  // over the levels that are not yet released
  float cloudOffset = 15;             // from the last one that is
  float cameraSetPositionOffset = 0;  // of the view's middle above the button that it goes to
  static constexpr float moveTime = 1.5f;

 private:
  void OnAwake() override;
  void OnEnabled() override;
  void OnUpdate() override;
  void OnLateUpdate() override;
  void FitToScreen();
  float fittedTo = 0;
  void ResetCloudsBoundsButtons();
  Vector2 FocusPosition() const;
  void GoTo(Vector2 position) { object->SetPosition(ApplyBounds({0, position.y})); }
  Routine MoveTo(Vector2 position);
  Routine MoveToLand();
  static void BeginPlayerIconMove();

  bool CanDrag() const;
  void Begin(const Pointer::Touch& touch);
  void Drag(const Pointer::Touch& touch);
  void End();
  void LetGoOfButton();
  void Glide();

  Ref<Camera> view;
  float lowerBound = 0, upperBound = 0;
  bool touched = false;
  Vector2 firstTouch;
  float deltaV = 0;                     // metres a second, upwards; the map glides on with it when the finger has gone
  std::vector<Ref<MapButton>> buttons;  // all that can be tapped on this page
  Ref<MapButton> pressed;
};
