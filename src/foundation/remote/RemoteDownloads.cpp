/*
 * Fetches the economy, the life shop and the league's levels, and hands each text to whoever uses
 * it. A version is recorded only after its text has been taken, so a refused file is fetched again
 * at the next attempt. The league's text is also kept encrypted on the device, to fall back on.
 */
#include "foundation/remote/RemoteDownloads.h"

#include "engine/Storage.h"
#include "foundation/prefs/EncryptionTool.h"
#include "foundation/remote/EditorClassInitializer.h"
#include "foundation/remote/RemoteResource.h"

using Store = RemoteResourceStore;

// The taker refuses a text by throwing. Accept is then skipped, and the stored version stays as it
// was.
static bool Use(const RemoteDownload& file, Function<void(std::string_view)> take) try {
  take(file.text);
  file.Accept();
  return true;
} catch (const std::exception& e) {
  Log::Warning("{0} can't be used: {1}", file.key, e.what());
  return false;
}
static void TakeEconomy(std::string_view json) { EditorClassInitializer::Instance->TakeEconomy(json); }
static void TakeLifeShop(std::string_view json) { EditorClassInitializer::Instance->TakeLifeShop(json); }

Task<> InitializeGameEconomyFromRemoteAsync() {
  auto economy = co_await FetchRemoteDataAsync(Store::GameEconomyUrl);
  if (economy.isThere) Use(economy, &TakeEconomy);
}
Task<> InitializeLifeShopFromRemoteAsync() {
  auto lifeShop = co_await FetchRemoteDataAsync(Store::LifeShopUrl);
  if (lifeShop.isThere) Use(lifeShop, &TakeLifeShop);
}

// --- champions league
static constexpr auto leagueFile = "cl_config";

static std::string StoredLeague() try {
  return Files::Exists(leagueFile) ? EncryptionTool::DecryptString(Files::Read(leagueFile)) : "";
} catch (const std::exception& e) {
  Log::Warning("{0}: {1}", leagueFile, e.what());
  return "";
}
static std::string NameOfStoredLeague() {
  auto name = Store::GetStoredResourceName(Store::ChampionsLeagueConfigUrl);
  return name.empty() ? "cl_config_local" : name;
}

Task<> InitializeChampionsLeagueFromRemoteAsync() {
  if (ChampionsLeagueFile::Loaded.IsEmpty()) co_return;
  auto stored = StoredLeague();
  // Without a stored version GetVersion gives 0, so the version that the game already had counts
  // as new again.
  if (stored.empty()) Store::Reset(Store::ChampionsLeagueConfigUrl);  // a damaged one comes anew
  auto file = co_await FetchRemoteDataAsync(Store::ChampionsLeagueConfigUrl);
  if (file.isThere && ChampionsLeagueFile::Loaded.Raise(file.text, file.resource.Name())) {
    // Written before Accept: if writing fails, the version isn't recorded and the file is
    // downloaded again.
    Files::Write(leagueFile, EncryptionTool::EncryptString(file.text));
    file.Accept();
  } else if (!stored.empty() && !ChampionsLeagueFile::Loaded.Raise(stored, NameOfStoredLeague())) {
    // Once it is gone, the next call finds nothing stored, resets the version and downloads anew.
    Files::Delete(leagueFile);
  }
}
