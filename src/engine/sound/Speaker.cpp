/*
 * Opens the audio device through SDL and lets the connected mixing desk fill its buffers. SDL
 * calls Fill on a thread of its own, so the desk's pointer is guarded by a mutex and the device's
 * number is atomic. Open and Connect may come in either order: without a desk the buffers are
 * silent.
 */
#include "engine/sound/Speaker.h"

#include <SDL.h>

#include <atomic>
#include <mutex>

#include "engine/Log.h"
#include "engine/sound/MixingDesk.h"

static std::atomic<SDL_AudioDeviceID> device = 0;
static std::mutex connecting;
static MixingDesk* connected = nullptr;

static void Fill(void*, Uint8* bytes, int size) {
  std::lock_guard lock(connecting);
  // A frame is two floats, 8 bytes: 4096 bytes are 512 frames.
  if (connected) connected->Mix(reinterpret_cast<float*>(bytes), size / int(2 * sizeof(float)));
  else SDL_memset(bytes, 0, size);
}

bool Speaker::Open() {
  if (IsOpen()) return true;
  SDL_AudioSpec wanted{};
  wanted.freq = MixingDesk::rate;
  wanted.format = AUDIO_F32SYS;
  wanted.channels = 2;
  wanted.samples = 512;  // 11 ms: a pop is heard when it is seen
  wanted.callback = &Fill;
  if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
  if (!IsOpen()) {
    Log::Warning("the game is silent: {0}", SDL_GetError());
    return false;
  }
  SoundData::Listen();
  // SDL opens a device paused; only this starts the callbacks.
  SDL_PauseAudioDevice(device, 0);
  return true;
}
void Speaker::Close() {
  if (!IsOpen()) return;
  SDL_CloseAudioDevice(device.exchange(0));
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
}
bool Speaker::IsOpen() { return device != 0; }
void Speaker::SetPaused(bool isPaused) {
  if (IsOpen()) SDL_PauseAudioDevice(device, isPaused);
}

void Speaker::Connect(MixingDesk* desk) {
  // Waits for a Fill under way, so once this returns the former desk is no longer used by it.
  std::lock_guard lock(connecting);
  connected = desk;
}
