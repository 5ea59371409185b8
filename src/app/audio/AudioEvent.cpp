/*
 * Plays an event as a set of layers, each heard while the event is started and its parameter lies
 * in its range. Starting, stopping and changing a parameter all end in Follow, which compares what
 * should be heard with what is and switches just the difference. Global parameters are shared by
 * all events, and a change to one makes them follow too.
 */
#include "app/audio/AudioEvent.h"

#include "engine/Content.h"
#include "engine/Service.h"

DESCRIBE(AudioLayer, Source, Parameter, From, To)
DESCRIBE(AudioEventSettings, FadeSeconds, Layers)

using AllEvents = OrderedMap<std::string, AudioEventSettings>;
static const Table<AllEvents> allEvents{"app/audio/events.json"};

struct GlobalParameters : Entity {
  static inline Service<GlobalParameters> Instance;
  OrderedMap<std::string, float> values;
  Event<> Changed;
};
DESCRIBE(GlobalParameters, values)

AudioEvent::AudioEvent(const std::string& path) {
  // An unknown path leaves the settings without layers, so the event stays silent but can be used
  // as usual. An empty path does so without an error in the log.
  if (auto* known = allEvents->Find(path)) settings = *known;
  else if (!path.empty()) Log::Error("no event {0} in content/app/audio/events.json", path);
  GlobalParameters::Instance->Changed.Add(this, &AudioEvent::Follow);
}
AudioEvent::~AudioEvent() { Stop(); }

void AudioEvent::Start() {
  isStarted = true;
  Follow();
}
void AudioEvent::Stop() {
  isStarted = false;
  Follow();
}
bool AudioEvent::IsHeard(const AudioLayer& layer) const {
  if (!isStarted) return false;
  if (layer.Parameter.empty()) return true;
  float now = Parameter(layer.Parameter);
  // Both ends belong to the range, so layers from 0 to 1 and from 1 to 2 are both heard at 1.
  return now >= layer.From && now <= layer.To;
}
void AudioEvent::Follow() {
  for (auto& layer : settings.Layers) {
    bool isHeard = IsHeard(layer);
    // Stores the new state and compares it with the old one, so a layer that is already playing
    // isn't started again by a second Start or an unrelated parameter.
    if (std::exchange(layer.isHeard, isHeard) == isHeard) continue;
    if (isHeard) layer.Source.Play();
    else layer.Source.Stop(settings.FadeSeconds);
  }
}

void AudioEvent::SetParameter(const std::string& name, float value) {
  parameters[name] = value;
  Follow();
}
float AudioEvent::Parameter(const std::string& name) const {
  // A value set on the event itself hides the global one of the same name.
  auto* own = parameters.Find(name);
  return own ? *own : GlobalParameter(name);
}
void AudioEvent::SetGlobalParameter(const std::string& name, float value) {
  GlobalParameters::Instance->values[name] = value;
  GlobalParameters::Instance->Changed.Raise();
}
float AudioEvent::GlobalParameter(const std::string& name) {
  auto* value = GlobalParameters::Instance->values.Find(name);
  // A parameter that nobody has set counts as 0, so a layer whose range includes 0 is heard from
  // the start.
  return value ? *value : 0;
}
