#include "online/backend/TestSessionProvider.h"

#include <SDL_platform.h>

// Names only the platform, as in "TEST_Android", so devices of one kind share it.
std::string TestSessionProvider::DeviceId() { return std::string("TEST_") + SDL_GetPlatform(); }
