/*
 * Plays the game by random acts whose numbers come from seeded dice. Acts become text steps that
 * Do writes to the journey and then hands to the scenario, while questions such as Holds leave no
 * trace there. PlayFor draws acts for a time, ComeToRest finds the way back to the map from
 * wherever they have led, and WinLevel gets into a level and wins it. Along the way NoteWindow
 * keeps lists of the windows that have come, which the callers check.
 */
#include "random/RandomPlayer.h"

#include "app/popups/WindowManager.h"
#include "engine/Content.h"
#include "engine/Hand.h"
#include "engine/Interface.h"
#include "engine/Scenes.h"
#include "engine/interface/Aim.h"
#include "level/core/GameStateManager.h"
#include "level/core/ScoreManager.h"

RandomPlayer::RandomPlayer(int seed, std::filesystem::path file)
    : dice(std::uint32_t(seed)), scenario(Settings<std::string>("firstScene")), journey(file) {}

void RandomPlayer::Do(const std::string& step) {
  journey << step << std::endl;  // also if the game crashes
  ++lines;
  scenario.Do(step);
}

bool RandomPlayer::Holds(const std::string& expectation) try {
  // Asks through a scenario of its own and past Do, so a failed expectation is just an answer. Any
  // exception counts as no.
  Scenario().Do("expect " + expectation);
  return true;
} catch (const std::exception&) {
  return false;
}

void RandomPlayer::MayLog(const std::string& error) try {
  scenario.Do(Format("expect log \"{0}\"", error));
} catch (const std::exception&) {  // it hasn't come so far
}

bool RandomPlayer::CanTap(const std::string& name) try {
  // The place itself isn't needed, only whether finding it throws.
  Hand::PlaceOf(name);
  return true;
} catch (const std::exception&) {
  return false;
}

void RandomPlayer::TakePicture(const std::string& name) try {
  scenario.Do("shot " + name);
} catch (const std::exception&) {  // the game has just been killed, or has still more to say
}

// --- acts
static std::string Rounded(float seconds) { return Format("{0}", std::round(seconds * 100) / 100); }

void RandomPlayer::GoOn() {
  Do("call Newcomer.DoNextThing");
  Do("wait 0.25");
  NoteWindow();
}
void RandomPlayer::NoteWindow() {
  auto windows = WindowManager::Instance;
  auto window = windows ? windows->activeWindow : Ref<Object>();
  // Forgets windows that have closed, so that one which opens again is noted again. Without a
  // manager all are forgotten.
  std::erase_if(open, [&](auto& one) { return !windows || (one != window && !windows->IsOpen(one)); });
  // A window that was covered by another and is active again is still in `open`, and must not
  // count as a second visit.
  if (!window || std::ranges::count(open, window) > 0) return;
  open.push_back(window);
  Windows.push_back(window->Name);
  if (std::ranges::count(AllWindows, window->Name) == 0) AllWindows.push_back(window->Name);
}
void RandomPlayer::TapButton() { Do("tap at " + PlaceOfAnyButton()); }
void RandomPlayer::TapTwice() {
  Do(Format("tap at {0} twice in {1}", PlaceOfAnyButton(), Rounded(dice.Range(0.05f, 0.4f))));
}
void RandomPlayer::TapAnywhere() { Do("tap at " + AnyPlace()); }
void RandomPlayer::Drag() {
  Do(Format("drag {0} to {1} in {2}", AnyPlace(), AnyPlace(), Rounded(dice.Range(0.05f, 0.6f))));
}
void RandomPlayer::Back() { Do("back"); }
void RandomPlayer::Wait() { Do("wait " + Rounded(dice.Range(0.5f, 4.0f))); }
void RandomPlayer::LeaveForAWhile() {
  static constexpr const char* times[] = {"+2s", "+1m", "+20m", "+3h"};
  Do(Format("away {0}", times[dice.Range(0, 4)]));
}
void RandomPlayer::LoseOrFindNetwork() {
  if (StaysOffline) return;
  bool isOffline = Holds("LocalConnectivity.IsOffline == true");
  Do(Format("set LocalConnectivity.IsOffline {0}", isOffline ? "false" : "true"));
}

std::string RandomPlayer::AnyPlace() { return Format("{0} {1}", dice.Range(0, 1080), dice.Range(0, 1920)); }
std::string RandomPlayer::PlaceOfAnyButton() {
  std::vector<Vector2> places;
  // Takes only buttons that are usable and that a tap at their place would hit.
  for (auto& button : Scenes::Root()->GetAllInChildren<Touchable>())
    if (auto aim = AimAt(button->object); button->IsUsable && aim.Hits()) places.push_back(aim.at);
  if (places.empty()) return AnyPlace();
  auto place = places[std::size_t(dice.Range(0, int(places.size())))];
  return Format("{0} {1}", int(place.x), int(place.y));
}

void RandomPlayer::PlayFor(float seconds) {
  static constexpr Act acts[] = {
      {40, &RandomPlayer::GoOn},       {20, &RandomPlayer::TapButton},     {8, &RandomPlayer::TapTwice},
      {8, &RandomPlayer::TapAnywhere}, {5, &RandomPlayer::Drag},           {5, &RandomPlayer::Back},
      {10, &RandomPlayer::Wait},       {2, &RandomPlayer::LeaveForAWhile}, {2, &RandomPlayer::LoseOrFindNetwork},
  };
  // Must be the sum of the weights; if it were more, the search below could run past the last act.
  static constexpr int all = 100;
  for (double end = Time::Now() + seconds; Time::Now() < end;) {
    // A draw of 65 passes 40, leaving 25, then 20, leaving 5, and stops at the 8 of TapTwice.
    int drawn = dice.Range(0, all);
    auto* next = acts;
    while (drawn >= next->weight) drawn -= next++->weight;
    (this->*next->act)();
    Do("wait " + Rounded(dice.Range(0.1f, 1.0f)));
    NoteWindow();
  }
}

// --- the way back
std::string RandomPlayer::LastWindows() const {
  std::string last;
  // At most the last eight: of 20 windows it starts at 12, of 3 at 0. The min keeps the unsigned
  // difference from wrapping round.
  for (std::size_t i = Windows.size() - std::min(Windows.size(), std::size_t(8)); i < Windows.size(); ++i)
    last += Windows[i] + ' ';
  return last;
}
void RandomPlayer::ComeToRest() {
  static constexpr double patience = 300, fair = 60;  // by then a hard level is won
  // Random play may have left the network off, and then the map might never offer PLAY.
  if (!StaysOffline) Do("set LocalConnectivity.IsOffline false");
  double begin = Time::Now();
  auto isAtRest = [this] {  // without a network the next level may not be on the device
    return Holds("scene Map0") && (Holds("text \"PLAY\"") || (StaysOffline && Holds("text \"NO INTERNET\"")));
  };
  while (!isAtRest()) {
    double passed = Time::Now() - begin;
    if (passed > patience)
      throw std::runtime_error("the player can't get back to the map. The last windows: " + LastWindows());
    // For the first 60 seconds the way back is left to GoOn. After that a level in play is won
    // outright, as it may be what keeps him from the map.
    if (passed > fair && IsPlaying()) Win();
    GoOn();
  }
}

// --- levels
void RandomPlayer::WinLevel() {
  static constexpr int steps = 200;  // a quarter of a second each; then the player is at something else
  // Up to 50 seconds to get into a level. If none has begun by then nothing is won, and that is no
  // failure.
  for (int i = 0; i < steps && !IsPlaying(); ++i) GoOn();
  if (IsPlaying()) Win();
}
bool RandomPlayer::IsPlaying() {
  auto level = GameStateManager::Instance;
  return level && level->GetGameState() == GameState::Play;
}
void RandomPlayer::Win() {
  // These steps don't wait for the level's end. ComeToRest looks again each round and repeats them
  // if it is still in play.
  if (ScoreManager::Instance) Do("call ScoreManager.AddScore 100000");  // stars fill the piggy bank
  Do("call GameRelevantDatas.SetMoveAmount 1");
  Do("call MissionsManager.ForceCompleteAllMissions");
}
