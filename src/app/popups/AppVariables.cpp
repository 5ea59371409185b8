/*
 * Chooses the store page when the game is built: the storePages settings hold one for each
 * platform, and other builds get an empty text.
 */
#include "app/popups/AppVariables.h"

#include "engine/Content.h"
#include "engine/Describe.h"

struct StorePages {
  std::string ios, android;
};
DESCRIBE(StorePages, ios, android)

std::string AppVariables::MarketUri() {
#if defined(__ANDROID__)
  return Settings<StorePages>("storePages").android;
#elif defined(__APPLE__)
  return Settings<StorePages>("storePages").ios;
#else
  return "";
#endif
}
