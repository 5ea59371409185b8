// Some obstacles answer a tap with a sound.
#include "app/audio/AudioManager.h"
#include "level/balls/BallBase.h"
#include "level/core/GameInputManager.h"
#include "level/obstacles/BaseLevelObject.h"

// One row of the table that pairs a type of obstacle with its sound.
struct LevelObjWithSound {
  std::string LevelObjType;
  GameAudioNames LevelObjSoundEnum = GameAudioNames::Blank;
};
DESCRIBE(LevelObjWithSound, LevelObjType, LevelObjSoundEnum)

class OnPressedLevelObj : public Component {
  void OnEnabled() override {
    GameInputManager::Instance->OnClickedScreen.Add(this, &OnPressedLevelObj::OnClickedScreen);
  }

  // Only if nothing else lies under the finger, but for balls behind glass.
  void OnClickedScreen(const std::vector<Hit>& hits) {
    Ref<BaseLevelObject> clicked;
    for (auto& hit : hits) {
      if (!hit.collider) continue;
      if (auto ball = BallOf(hit.collider); ball && ball->isBehindGlass) continue;
      // Each further hit replaces the one before, so with several obstacles under the finger the
      // last in the list decides.
      clicked = hit.collider->object->GetInParents<BaseLevelObject>();
      // Anything that isn't part of a placed object, such as a ball in the open, ends the search
      // without a sound.
      if (!clicked) return;
    }
    // Reached with nothing when there were no hits, or only skipped ones.
    if (!clicked) return;
    // The first row with this type wins, and a type without a row stays silent.
    auto sound = std::ranges::find(LevelObjToSounds, clicked->LevelObjType, &LevelObjWithSound::LevelObjType);
    if (sound != LevelObjToSounds.end()) AudioManager::Instance->PlaySound(sound->LevelObjSoundEnum);
  }

 public:
  std::vector<LevelObjWithSound> LevelObjToSounds;
};
DESCRIBE(OnPressedLevelObj, LevelObjToSounds)
