// The sound of what a ball does.
#include "app/audio/AudioManager.h"
#include "level/balls/OnActionBase.h"

// Plays one sound, with its own pitch and volume, in whichever slots the template names. It leaves
// the ball and the action's data alone.
class PlaySoundOnAction : public OnActionBase {
  bool OnAction(const BallActionData&) override {
    AudioManager::Instance->PlaySoundOneShot(gameAudioName, {.pitch = _pitch, .volume = _volume});
    return true;
  }

 public:
  GameAudioNames gameAudioName = GameAudioNames::linecollectinek;
  float _pitch = 1, _volume = 1;
};
DESCRIBE(PlaySoundOnAction, gameAudioName, _pitch, _volume)
