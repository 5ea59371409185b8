/*
 * Shows how far a field's bed has grown and moves its plants. Show gives them one common sprite
 * and starts or ends the shine. That object is also what IsRipe goes by, so StopShining makes the
 * bed count as no longer ripe.
 */
#include "map/harvest/FieldManager.h"

#include "map/MapCamera.h"

DESCRIBE(FieldManager, highestLevel, FieldCrops, IsRipe)

static const Template shining{"map/harvest/Ripe"};

void FieldManager::Show(int lastOpenedLevel, bool isRipe) {
  auto& info = Info();
  bool isGrown = lastOpenedLevel >= info.LevelBoundary;
  auto& look = !isGrown ? info.Seeds : isRipe ? info.Crop : info.Plant;
  for (auto& crop : Crops()) {
    crop->SetActive(lastOpenedLevel >= info.LevelOfCrop(crop->Index()));
    crop->Get<Picture>()->Sprite = look;
  }
  if (!isGrown || !isRipe) StopShining();
  else if (!shine) shine = shining.Create(object->Position(), object);
}

void FieldManager::StopShining() {
  if (shine) shine->Destroy();
  shine = {};
}

// Plants sway in the wind, and spring up when the player comes by.
void FieldManager::OnUpdate() {
  static constexpr float reach = 2, growing = 0.25f, swing = 3, swingSeconds = 4, halfTurn = 180 * radiansPerDegree;
  auto map = MapCamera::Instance;
  bool isSeen =
      map && std::abs(map->object->Position().y - object->Position().y) < map->Get<Camera>()->Height / 2 + reach;
  // Out of sight the time goes back to 0, so the plants spring up anew: after 0.1 seconds they
  // have 0.4 of their height.
  seconds = isSeen ? seconds + Time::Delta() : 0;
  if (!isSeen) return;
  FieldCrops->SetLocalScale({1, std::min(seconds / growing, 1.0f)});
  for (auto& crop : FieldCrops->Children()) {
    // The index shifts each plant's swing against its neighbour's. A full swing to and fro takes 8
    // seconds.
    float way = float(Time::Now()) / swingSeconds + 0.37f * float(crop->Index());
    crop->SetLocalRotation(swing * std::sin(way * halfTurn));
  }
}
