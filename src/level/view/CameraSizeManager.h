// Fits a scene's cameras to the screen, so that the play area is seen in its full width. It is on the game camera,
// whose parent, the rig, moves from field to field.
#pragma once
#include "engine/View.h"
#include "level/files/Vector3.h"

class CameraSizeManager : public Component {
 public:
  static inline Ref<CameraSizeManager> Instance;  // the last one that was switched on

  void SetCameraSize(Ref<Camera> reference = {});
  static bool SetAllCamerasOrtographicSize(float size);  // half of what they show from top to bottom
  Ref<Object> Rig() const { return object->Parent(); }
  Vector3 GetGameCameraStartPosition() const;  // where the rig stands for the lowest field

  float SeenMoreAbove(int fieldIndex) const;  // than on a common phone, in metres: long screens show more

  Ref<Picture> rink;                               // as large as the play area
  Ref<Camera> gameCamera;                          // by default the one beside it
  Ref<Object> ScreenChangeTrigger;                 // only where there are game fields
  float hwratio = 0;                               // of the screen: height by width
  Vector3 MainCameraStartPosition;                 // of the rig, once all fits
  static inline std::vector<Ref<Camera>> Cameras;  // of the scene

 private:
  void OnEnabled() override;
  void OnUpdate() override;
  void CollectAllCameras();
  void FitAgain();
  void Fit();
  Vector2 fittedTo;     // the screen
  Vector2 ownPosition;  // of the rig, before anything is fitted
  float ownSize = 0;    // of the cameras
};
