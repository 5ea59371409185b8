// Goods, the device, and what is stored.
#include "app/scenes/SceneManagement.h"
#include "devtools/Timed.h"
#include "devtools/panel/Dropdown.h"
#include "devtools/panel/TestManager.h"
#include "engine/Input.h"
#include "engine/ReadNumber.h"
#include "engine/Scenes.h"
#include "engine/storage/StorageFile.h"
#include "engine/world/World.h"
#include "foundation/prefs/CompressionTool.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/text/AnimatedText.h"
#include "foundation/text/DeviceLanguage.h"
#include "foundation/text/Localization.h"
#include "foundation/time/Clock.h"
#include "level/files/LevelDataStore.h"
#include "liveops/gifts/RewardedVideoManager.h"
#include "liveops/notifications/NotificationManager.h"
#include "online/backend/NakamaInitializer.h"
#include "online/backend/NakamaSessionProvider.h"
#include "online/tournament/TournamentStarAddedListener.h"
#include "store/bundles/CampaignsManager.h"
#include "store/shelves/InAppStoreUIController.h"

void TestManager::ShowDevice() {
  targetFrameRateText->Text = std::to_string(StaticPlayerPref::TargetFrameRate());
  coinInputField->Set("");
  auto languages = Texts::Languages();
  // Found before the list is moved away. A language that isn't listed gives the list's size, for
  // which the dropdown shows an empty text.
  int current = int(std::ranges::find(languages, Texts::Language()) - languages.begin());
  languageDropdown->SetOptions(std::move(languages), current);
  languageDropdown->Changed.Add(this, &TestManager::SetLanguage);
  NotificationToggle->Set(NotificationManager::Instance->TestNotification);
  // Added after Set, so that showing the present state isn't taken for a tap.
  NotificationToggle->Changed.Add(this, &TestManager::SetNotificationState);
  NotificationToggleBg->Color.a = NotificationToggle->IsOn ? 1 : 0.5f;
}

// --- goods
void TestManager::SetCoin() {
  // The number replaces the total and isn't added to it. 0 is allowed; a negative number or none
  // at all is refused.
  auto coins = ReadNumber<int>(coinInputField->Text);
  if (!coins || *coins < 0) return Log::Warning("Given Coin Value is Invalid");
  PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::coinTotal, *coins);
  // "Done" is no number, so a second press without a new amount is refused.
  coinInputField->Set("Done");
}
void TestManager::ClaimTurboHarvest() { RewardedVideoManager::Instance->ClaimRewadHarvesTestPanel(); }
void TestManager::ClearRemoveAdsPref() {
  PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::removeAds, 0);
  for (auto& store : Scenes::FindAll<InAppStoreUIController>()) store->ShowRemoveAdsIcons();
}
void TestManager::OpenNewCampaignPopup(Ref<Object> tier) {
  Storage::Set("CampaignShowPerSessionCheck", 0);  // it may open by itself again
  // An object named Gold asks for CAMPAIGN_GOLD. A name that no campaign has sets no campaign
  // type.
  auto name = "CAMPAIGN_" + tier->Name;
  // toupper is undefined for negative values other than EOF, and a plain char may be negative,
  // hence the unsigned one.
  std::ranges::transform(name, name.begin(), [](unsigned char letter) { return char(std::toupper(letter)); });
  if (auto kind = ValueOf<CampaignEnum>(name)) CampaignsManager::Instance->SetCampaignType(*kind);
}
void TestManager::OpenIAPTestPopup() { IAPTestPopup->SetActive(true); }

// --- what is stored
// What the game still has in memory would bring it back: nothing is written any more, and the game ends.
void TestManager::ClearPlayerPrefs() {
  Storage::DeleteAll();
  // The deletion has to be saved before the folder is closed, since nothing is written after that.
  Storage::Save();
  World::Now().storage->folder.Close();
  Screen::Close();
}
void TestManager::ClearNakamaSession() {
  auto root = NakamaInitializer::Instance;
  if (root && root->SessionProvider) root->SessionProvider->ClearSession();
}
void TestManager::ClearBundleCache() {
  LevelDataStore::ClearCache();
  AnimatedTextProvider::Instance->Display("Clearing cache...");
}

// --- the device
void TestManager::SetLanguage(int index) {
  // The new language is loaded before any text updates. The index has to be one of Options(), as
  // nothing checks it here; Dropdown::Choose raises no other.
  LoadLocalization(languageDropdown->Options()[std::size_t(index)]);
  for (auto& text : Scenes::FindAll<Localization>()) {
    text->ByPassUpdateOnce();
    // Hidden texts get the bypass as well, but only live ones are updated at once.
    if (text->IsLive()) text->UpdateText();
  }
}
void TestManager::SetTargetFrameRate(int framesPerSecond) {
  StaticPlayerPref::SetTargetFrameRate(framesPerSecond);
  targetFrameRateText->Text = std::to_string(framesPerSecond);
}

// --- files
template <class F> static auto Rewrite(const std::string& path, const char* ending, F work) {
  struct Lengths {
    std::size_t before, after;
  };
  // The result goes beside the source: data.json gives data.json.gzip, and the source itself isn't
  // written to. Reading and writing are part of the time. What throws in here passes through to
  // CompressFile or DecompressFile, which log it as a warning.
  return Timed<Lengths>::CreateAccurate([&] {
    auto text = Files::Read(path), changed = work(text);
    Files::Write(path + ending, changed);
    return Lengths{text.size(), changed.size()};
  });
}
void TestManager::CompressFile(std::string path) try {
  auto [lengths, time] = Rewrite(path, ".gzip", &CompressionTool::CompressString);
  // The percentage is what is left, so less is better: 250 of 1000 bytes give 2500 / 100 = 25, and
  // 1 of 3 gives 3333 / 100 = 33.33. Rounding before the division keeps two decimals. An empty
  // file is divided by 1 instead of 0.
  Log::Info(
      "Compressed file in {0}ms. Compression: {1}%", std::lround(time.TotalSeconds() * 1000),
      Printed(std::round(10000.0 * double(lengths.after) / double(std::max<std::size_t>(1, lengths.before))) / 100)
          .text);
} catch (const std::exception& problem) {
  Log::Warning("Tester | {0}: {1}", path, problem.what());
}
void TestManager::DecompressFile(std::string path) try {
  // The ending is added, not exchanged: data.json.gzip becomes data.json.gzip.txt.
  auto time = Rewrite(path, ".txt", &CompressionTool::DecompressString).ElapsedTime;
  Log::Info("Decompressed file in {0}ms.", std::lround(time.TotalSeconds() * 1000));
} catch (const std::exception& problem) {
  Log::Warning("Tester | {0}: {1}", path, problem.what());
}

// --- the team tournament's stars
void TestManager::StoreStarCountInTournamentCache(int stars) try {
  // The stars are stamped with the network's time at this moment. Whatever is thrown on the way
  // ends as a warning in the log.
  TournamentStarAddedListener::StarCache->AddStars(EarnedStars(Clock::NetworkUtcNow(), stars));
} catch (const std::exception& problem) {
  Log::Warning("Tester | {0}", problem.what());
}
void TestManager::RetrieveTournamentCacheStarCount(int unixSeconds) {
  auto stars = TournamentStarAddedListener::StarCache->GetStarsAfter(DateTime::FromUnixSeconds(unixSeconds));
  Log::Info("starCount: {0}", stars);
}
