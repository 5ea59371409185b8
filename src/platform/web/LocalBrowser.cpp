// The browser of this machine. Without a window nobody is there to read: then it is only noted what was asked for.
#include <SDL.h>

#include "platform/web/Browser.h"

class LocalBrowser : public Browser {
 public:
  std::string LastPage;

  void Open(std::string address) override {
    LastPage = address;
    Log::Info("Opens {0}", address);
    auto* driver = SDL_GetCurrentVideoDriver();
    bool isSeen = driver && std::string_view(driver) != "offscreen" && std::string_view(driver) != "dummy";
    if (isSeen && SDL_OpenURL(address.c_str()) != 0) Log::Warning("Can't open {0}: {1}", address, SDL_GetError());
  }
};
DESCRIBE(LocalBrowser, LastPage)
