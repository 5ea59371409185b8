/*
 * Takes the code and the order of taps from the settings, and makes the panel either when the taps
 * have been followed to their end or when a scene has loaded and IsOpen holds.
 */
#include "devtools/panel/TestAccess.h"

#include "app/scenes/SceneManagement.h"
#include "devtools/panel/TestManager.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/prefs/StoredSecret.h"

struct TesterSettings {
  std::string AccessCode, Taps;
};
DESCRIBE(TesterSettings, AccessCode, Taps)
DESCRIBE(TestAccess, passwordTest, taps, followed, LeftButton, RightButton, Remember, Forget, IsOpen)

static const Table<TesterSettings> settings{"settings.json", "testers"};
static constexpr StoredSecret typedCode{"testers.code"};  // no copy of the player's progress has it

TestAccess::TestAccess() : passwordTest(settings->AccessCode), taps(settings->Taps) {}

void TestAccess::Remember() const { typedCode.Set(passwordTest); }
void TestAccess::Forget() const { typedCode.Delete(); }
bool TestAccess::IsOpen() { return StaticPlayerPref::IsTestUser() && Instance->Matches(typedCode.Get()); }

void TestAccess::Follow(char side) {
  if (passwordTest.empty()) return;
  // With "LLR" the taps left, left, right count 1, 2, 3. A tap on the wrong side is passed over
  // and the count stays.
  if (followed < taps.size() && taps[followed] == side) ++followed;
  // Later taps come here again; Make does nothing while there is a panel.
  if (followed == taps.size()) TestManager::Make();
}

static auto openByItself = SceneManagement::SceneLoaded.Always([](SceneType) {
  if (TestAccess::IsOpen()) TestManager::Make();
});
