// Who waits for help stands beside the button of the level that the next mini game comes before.
#include "engine/Text.h"
#include "level/minigames/MiniGameConcepts.h"
#include "level/minigames/MiniGameData.h"
#include "map/MapCamera.h"

class MiniGameMapManager : public Component {
  void OnUpdate() override {
    int next = MiniGameDataHandler::NextLevel();
    if (std::exchange(level, next) != next) UpdateLevelButton();
  }

  void UpdateLevelButton() {
    if (character) character->Destroy();
    auto* game = MiniGameDataHandler::Of(level);
    auto button = MapCamera::Instance->GetLevelButton(level);
    if (!game || !button) return;
    auto& looks = MiniGameConceptSO::Of(game->MiniGameConceptName).Map;
    character = looks.MiniGameConceptMapIconTemplate.Create(button->object->Position(), button->object);
    if (!character) return;
    character->GetInChildren<Label>()->Key = looks.MiniGameConceptMapIconLocalizationKey;
    if (IsRoadToTheRight()) MirrorPlaces();
    button->companion = character->Child("Body");
    Log::Info("MiniGameMapManager | Character is instantiated for level {0}", level);
  }

  // The way there comes from below, so that the other side is free.
  bool IsRoadToTheRight() const {
    auto map = MapCamera::Instance;
    auto here = map->GetLevelButton(level), next = map->GetLevelButton(level + 1);
    return next && next->object->Position().x > here->object->Position().x;
  }
  void MirrorPlaces() {
    for (auto& part : character->Children()) {
      Vector2 place = part->LocalPosition();
      part->SetLocalPosition({-place.x, place.y});
    }
  }

  int level = 0;  // 0: nobody waits
  Ref<Object> character;
};
DESCRIBE(MiniGameMapManager, level)
