// Music and ambience that follow the game: an event is a few layers, and each of them is heard while a parameter lies
// in its range. Parameters belong to one event or, if it has none of that name, to the whole game.
#pragma once
#include "app/audio/SoundSource.h"
#include "engine/Event.h"
#include "engine/OrderedMap.h"

struct AudioLayer {
  SoundSource Source;
  std::string Parameter;  // none: always heard
  float From = 0, To = 0;
  bool isHeard = false;
};
struct AudioEventSettings {  // in content/app/audio/events.json, by the event's path
  float FadeSeconds = 1;
  std::vector<AudioLayer> Layers;
};

class AudioEvent : public Entity {
 public:
  explicit AudioEvent(const std::string& path);  // silent if there is no such event
  ~AudioEvent() override;
  void Start();
  void Stop();  // fades out
  void SetParameter(const std::string& name, float value);
  float Parameter(const std::string& name) const;  // 0 if it was never set

  static void SetGlobalParameter(const std::string& name, float value);
  static float GlobalParameter(const std::string& name);

 private:
  bool IsHeard(const AudioLayer& layer) const;
  void Follow();
  AudioEventSettings settings;
  OrderedMap<std::string, float> parameters;
  bool isStarted = false;
};
