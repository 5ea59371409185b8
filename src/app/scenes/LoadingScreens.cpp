// The screens that cover a change of scene.
#include "app/audio/AudioManager.h"
#include "app/scenes/ImageScaler.h"
#include "app/scenes/SceneManagement.h"
#include "engine/Pictures.h"
#include "engine/Text.h"
#include "foundation/common/TweenSequence.h"
#include "foundation/prefs/StaticPlayerPref.h"

// Without a list the change has no screen.
struct SceneManagement::Screens {  // that fit a change
  const std::vector<LoadingScene>* list = nullptr;
  bool isAnimated = false;  // else it is there at once
};

// The first match wins, so the order of the tests matters. From the map to a level, a last opened
// level of 5 gives the NonTutorialGameToGameScene list and 6 gives MapToGameScene. No list comes
// back from the menu to the map, or between a level and a mini game.
SceneManagement::Screens SceneManagement::ScreensFor(SceneType from, SceneType to) const {
  using enum SceneType;
  if (from == MainMenu) return {to == Level ? &MainMenuToGameScene : nullptr, true};
  if (to == Map) return {from == Map ? &MapToMapScene : &GameToMapScene, true};
  auto& toLevel = from == Map ? MapToGameScene : GameToGameScene;
  if (to == Level && from != MiniGame)
    return {StaticPlayerPref::LastOpenedLevel() > 5 ? &toLevel : &NonTutorialGameToGameScene};
  if (to == MiniGame && from != Level) return {&toLevel};
  return {};
}

std::string SceneManagement::PlayedLevelText() {
  if (IsInChampionLevel()) return Format(Texts::Get("Stage {0}"), Instance->ChampionStage);
  return Format(Texts::Get("level"), StaticPlayerPref::CurrentLevel());
}

Routine SceneManagement::OpenLoadingScreens(std::string activeName, std::string targetName) {
  auto from = GetSceneType(activeName), to = GetSceneType(targetName);
  auto screens = ScreensFor(from, to);
  // Then the change goes on uncovered and without a wait.
  if (!screens.list || screens.list->empty()) co_return;
  auto& screen = (*screens.list)[std::size_t(Random::Range(0, int(screens.list->size())))];
  // The text is set before the screen is switched on, so the one from last time never shows.
  if (to == SceneType::Level) SetText(screen, PlayedLevelText());
  if (to == SceneType::MiniGame) SetText(screen, Texts::Get("miniGame"));
  // The menu has the same scenery already: the screen comes down unseen.
  auto unseen = from == SceneType::MainMenu ? screen.loadingObject->Get<Group>() : nullptr;
  if (unseen) unseen->Alpha = 0;
  if (screens.isAnimated) co_await OpenLoadingSceneAnimation(screen, 0);
  else screen.loadingObject->SetActive(true);
  // Made visible in one step after the opening has run its length.
  if (unseen) unseen->Alpha = 1;
}

void SceneManagement::SetText(const LoadingScene& screen, std::string text) {
  if (auto title = screen.loadingObject->GetInChildren<Label>()) title->Text = text;
}

// Only asks for the length and starts nothing; a screen without sequences gives 0, so nobody waits
// for it.
static float DurationOf(const LoadingScene& screen, int sequence) {
  auto sequences = screen.loadingObject->Get<TweenSequence>();
  return sequences ? sequences->GetSequenceDuration(sequence) : 0;
}

// `sequenceToAwait` decides only how long to wait; no sequence is started here. The screen is a
// copy because a reference might not last through the waits.
Routine SceneManagement::OpenLoadingSceneAnimation(LoadingScene screen, int sequenceToAwait) {
  screen.loadingObject->SetActive(true);
  AudioManager::Instance->PlaySoundOneShot(GameAudioNames::LevelSound);
  co_await EndOfFrame();
  if (auto image = LoadingImage()) image->Scale(0.5f, 0.25f);
  co_await Seconds(DurationOf(screen, sequenceToAwait));
}

// Waits for the length of sequence 1, where OpenLoadingScreens waits for that of sequence 0.
Running SceneManagement::StartOpenLoadingSceneAnimationWithGivenLoadingSceneAndText(LoadingScene screen,
                                                                                    std::string text) {
  SetText(screen, text);
  return Run(OpenLoadingSceneAnimation(screen, 1));
}

Routine SceneManagement::CloseLoadingSceneAnimation(LoadingScene screen) {
  co_await EndOfFrame();
  co_await Seconds(0.1f);
  // StartSequence returns the length, which is waited out before the object is switched off;
  // otherwise the closing would be cut short.
  if (auto sequences = screen.loadingObject->Get<TweenSequence>()) co_await Seconds(sequences->StartSequence(1));
  screen.loadingObject->SetActive(false);
}

// Screens that aren't active are skipped, so they cost no time.
Routine SceneManagement::CloseAnimated(std::vector<LoadingScene> screens) {
  for (auto& screen : screens)
    if (screen.loadingObject && screen.loadingObject->IsActive()) co_await CloseLoadingSceneAnimation(screen);
}
static void CloseAtOnce(const std::vector<LoadingScene>& screens) {
  for (auto& screen : screens)
    if (screen.loadingObject) screen.loadingObject->SetActive(false);
}

// Which screen was opened isn't remembered, so all lists are gone through. The ones closed with
// animation are those that ScreensFor marks as animated; a new list has to be added in both
// places, or its screen stays open.
Routine SceneManagement::CloseLoading() {
  co_await CloseAnimated(MainMenuToGameScene);
  CloseAtOnce(MapToGameScene);
  co_await CloseAnimated(MapToMapScene);
  CloseAtOnce(GameToGameScene);
  CloseAtOnce(NonTutorialGameToGameScene);
  co_await CloseAnimated(GameToMapScene);
  // Cleared only when the last closing animation is over.
  IsLoadingScreensActive = false;
  Pictures::BeginScene();
}
