/*
 * Converts positions between the screen, the world camera and the interface camera, using the two
 * cameras of the one Instance, which must be set before these calls.
 */
#include "level/view/UIAndWorldCameraPosExchanger.h"

#include "engine/Input.h"

DESCRIBE(UIAndWorldCameraPosExchanger, MainCamera, UICamera)

using Exchanger = UIAndWorldCameraPosExchanger;

Vector2 Exchanger::ConvertUIWorldToWorldCameraPos(Vector2 inInterface) {
  return Instance->UICamera->Convert(inInterface, Instance->MainCamera);
}
Vector2 Exchanger::ConvertUIToWorldCameraPos(Vector2 onScreen) { return Instance->MainCamera->ToWorld(onScreen); }
Vector2 Exchanger::ConvertWorldToUICameraPos(Vector2 inWorld) { return Instance->MainCamera->ToScreen(inWorld); }
Vector2 Exchanger::ConvertWorldToUIWorldCameraPos(Vector2 inWorld) {
  return ConvertWorldToGivenWorldCameraPos(inWorld, Instance->UICamera);
}
Vector2 Exchanger::ConvertWorldToGivenWorldCameraPos(Vector2 inWorld, Ref<Camera> camera) {
  return Instance->MainCamera->Convert(inWorld, camera);
}
// Works without Instance, as the camera is given: on a screen of 1080 by 1920 it converts the
// point (540, 960).
Vector2 Exchanger::FindCenterOfScreen(Ref<Camera> camera) { return camera->ToWorld(Screen::Size() * 0.5f); }
