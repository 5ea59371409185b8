// Where on the interface a thing of the playfield is seen, and the other way round: for all that flies between them.
// Screen places are in pixels as Pointer tells them.
#pragma once
#include "engine/Drawing.h"

class UIAndWorldCameraPosExchanger : public SceneSingleton<UIAndWorldCameraPosExchanger> {
 public:
  static void SetMainCamera(Ref<Camera> camera) { Instance->MainCamera = camera; }
  static Ref<Camera> GetMainCamera() { return Instance->MainCamera; }
  static Ref<Camera> GetUICamera() { return Instance->UICamera; }

  static Vector2 ConvertUIWorldToWorldCameraPos(Vector2 inInterface);
  static Vector2 ConvertUIToWorldCameraPos(Vector2 onScreen);
  static Vector2 ConvertWorldToUICameraPos(Vector2 inWorld);  // on the screen
  static Vector2 ConvertWorldToUIWorldCameraPos(Vector2 inWorld);
  static Vector2 ConvertWorldToGivenWorldCameraPos(Vector2 inWorld, Ref<Camera> camera);
  static Vector2 FindCenterOfScreen(Ref<Camera> camera);  // in that camera's world

  Ref<Camera> MainCamera, UICamera;
};
