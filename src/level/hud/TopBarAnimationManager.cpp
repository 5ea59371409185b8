/*
 * Plays the lamb's movements and decides which mood follows a reaction. The moods idle and worried
 * are endless routines, and Resume runs one of them as cycle. TopBarAnimation stops the cycle and
 * the former reaction and runs Perform, which plays one movement and then resumes the fitting
 * mood, if there is one. isWorriedIdle and the won state make that choice. Apart from this,
 * OnLateUpdate fades the figure out while the lamb is shown elsewhere.
 */
#include "level/hud/TopBarAnimationManager.h"

#include "app/audio/AudioManager.h"
#include "app/popups/WindowManager.h"
#include "engine/DateTime.h"
#include "level/core/GameStateManager.h"
#include "level/core/TickBase.h"

DESCRIBE(TopBarAnimationManager, isWorriedIdle, skeletonAnimation, Body, Figure, TopBarAnimations, TopBarAnimation,
         Look)

void TopBarAnimationManager::Look(Sprite face) { Body->Sprite = face; }

void TopBarAnimationManager::React(LambReaction reaction) {
  if (Instance && Instance->IsLive()) Instance->TopBarAnimation(reaction);
}

// It can't be in two places: as long as it sits on a window, the bale is empty.
static bool IsOnWindow() {
  auto state = GameStateManager::Instance;
  if (state && state->CurrentGameState == GameState::Tutorial) return true;
  auto windows = WindowManager::Instance;
  return windows && windows->activeWindow && windows->activeWindow->Child("Lamb");
}
void TopBarAnimationManager::OnLateUpdate() {
  // A full fade takes 0.15 seconds: a frame of 0.03 seconds changes the alpha by 0.2.
  float change = Time::Delta() / 0.15f;
  if (IsOnWindow()) change = -change;
  for (auto& part : Figure) part->Alpha = std::clamp(part->Alpha + change, 0.0f, 1.0f);
}

Vector2 TopBarAnimationManager::LeaveHay() {
  // The next late update fades it in again unless IsOnWindow is true by then, so the window that
  // shows the lamb must be the active one in time.
  for (auto& part : Figure) part->Alpha = 0;
  return Body->object->Position();
}

// --- moods
void TopBarAnimationManager::OnAwake() { dice = Dice(std::uint32_t(DeviceClock::UtcNow().UnixSeconds())); }
void TopBarAnimationManager::OnEnabled() { TopBarAnimations(); }

void TopBarAnimationManager::TopBarAnimations() {
  isWorriedIdle = false;
  performance.Stop();
  cycle.Stop();
  // Both moods are made anew, so that neither goes on from where the level before has left it.
  // They are stopped first, since a running cycle works on these members.
  idle = IdleCycle();
  worried = WorriedCycle();
  Resume(idle);
}

void TopBarAnimationManager::Resume(Routine& mood) {
  cycle.Stop();
  cycle = Run(mood);
}

Routine TopBarAnimationManager::IdleCycle() {
  static constexpr const char* others[]{"Idle2", "LookDown", "LookDown2"};
  while (true) {
    co_await Play("Idle");
    co_await Play("Idle");
    // The number drawn is an index into others, so the bound has to change with the list.
    co_await Play(others[dice.Range(0, 3)]);
  }
}
Routine TopBarAnimationManager::WorriedCycle() {
  while (true) {
    co_await Play("Worried2");
    co_await Play("Worried2");
    co_await Play(dice.Range(0, 2) == 0 ? "Worried3" : "Worried4");
  }
}

// --- movements
Routine TopBarAnimationManager::Play(std::string movement) {
  skeletonAnimation->Play(movement);
  // The clip's length is asked for only after the animator has had this frame to change to the new
  // movement.
  co_await EndOfFrame();
  co_await Seconds(skeletonAnimation->ClipLength());
}

// --- reactions
static GameAudioNames VoiceFor(LambReaction reaction) {
  using enum LambReaction;
  if (reaction == MoveOut || reaction == WinWorried) return GameAudioNames::TopBarCharacterBoostHappy_Sound;
  return reaction == LoseGame ? GameAudioNames::TopBarCharacterCry_Sound : GameAudioNames::Blank;
}

void TopBarAnimationManager::TopBarAnimation(LambReaction reaction) {
  using enum LambReaction;
  bool isTreat = reaction == LickPowerUps || reaction == LickBooster;
  // A treat must not interrupt worry or victory. Perform would also resume nothing after it, and
  // the lamb would stand still.
  if (isTreat && (isWorriedIdle || GameStateManager::IsWon())) return;
  // Set before the movement starts, so that treats are refused from this moment on.
  if (reaction == WorriedIdle) isWorriedIdle = true;
  if (reaction == WinWorried) isWorriedIdle = false;
  cycle.Stop();
  performance.Stop();
  performance = Run(Perform(reaction));
  AudioManager::Instance->PlaySoundOneShot(VoiceFor(reaction));
}

Routine TopBarAnimationManager::Perform(LambReaction reaction) {
  // The names stand in the order of LambReaction, whose value is the index: MoveIn is 7 and plays
  // "WinComeBack". A new reaction needs its name at the same place.
  static constexpr const char* movements[]{"LickPowerUp", "LickBooster", "Worried1",    "Sad",         "Cry",
                                           "WinWorried",  "Win",         "WinComeBack", "SadToWorried"};
  co_await Play(movements[int(reaction)]);
  switch (reaction) {
    case LambReaction::LickPowerUps:
    case LambReaction::LickBooster:
      // Asked again after the movement, because the level may have been won while it played.
      if (!isWorriedIdle && !GameStateManager::IsWon()) Resume(idle);
      break;
    case LambReaction::MoveIn:
      Resume(idle);
      break;
    case LambReaction::WorriedIdle:
      if (!GameStateManager::IsWon()) Resume(worried);
      break;
    case LambReaction::SadToWorried:
      Resume(worried);
      break;
    case LambReaction::LoseGame:
      skeletonAnimation->Play("Sad2");
      break;
    // The others resume no mood; the next reaction or a new level sets the lamb going again.
    default:
      break;
  }
}

// Only starts the reaction and doesn't wait for it to end.
class TickPlayTopBarLoseAnim : public TickBase {
  Routine Tick() override {
    if (!GameStateManager::IsWon()) TopBarAnimationManager::React(LambReaction::LoseGame);
    co_return;
  }
};
DESCRIBE(TickPlayTopBarLoseAnim)
