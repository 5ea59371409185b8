/*
 * Fills a bar while the remote values are fetched, then opens the next scene. Load runs from the
 * start and calls Show, which keeps the bar's place in `shown` for the next step.
 */
#include "app/scenes/GameLoader.h"

#include "engine/Interface.h"
#include "engine/Scenes.h"
#include "engine/Text.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/remote/FireEventAndRemoteManager.h"

DESCRIBE(GameLoader, Opens, LongestWait, Bar, Percent, Level, shown)

void GameLoader::OnAwake() {
  Level->Text = std::to_string(StaticPlayerPref::LastOpenedLevel() + 1);
  Show(0);
}
void GameLoader::OnStart() { Run(Load()); }

Routine GameLoader::Load() {
  constexpr float almost = 0.9f;
  for (float waited = 0; waited < LongestWait; waited += Time::Delta()) {
    if (FireEventAndRemoteManager::Instance->IsFetchCompleted()) break;
    // Covers a share of what is left, so the bar slows down towards 90%: with frames of 0.1 s it
    // goes from 0 to 0.18, then to 0.324. The limit of 1 keeps a long frame from overshooting.
    Show(shown + (almost - shown) * std::min(1.0f, 2 * Time::Delta()));
    co_await NextFrame();
  }
  Show(1);
  co_await Seconds(0.2f);  // long enough to be seen
  Scenes::Load(Opens).Forget();
}

void GameLoader::Show(float part) {
  shown = part;
  constexpr float rounded = 0.06f;  // below that its ends would overlap
  Bar->Anchor.max.x = std::max(part, rounded);
  Percent->Text = Format("{0}%", int(part * 100));
}
