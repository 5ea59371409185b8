// What popups, buttons and the back key ask of the level and the map. Each feature adds its handler; as long as there
// is none, the answer is that of a game without it.
#pragma once
#include <optional>

#include "engine/Event.h"
#include "engine/Object.h"

enum class GameState { Blank, Start, Play, Resume, Pause, Win, Lose, Tutorial, Booster };

class LevelSlots {
 public:
  static inline Event<std::optional<GameState>()> CurrentGameState;  // none: no level is played
  static inline Event<void(GameState)> SetGameState;

  static inline Event<void(int level, bool isLevelPlayable, bool isFromButton)> OpenMenuPlay;
  static inline Event<Ref<Object>(int level)> GetCorrectMenuPlay;  // the window that starts it, with its level text
  static inline Event<> ShowWinStars;                              // on the win popup that has just opened
  static inline Event<> HideTopCoinBar;

  static inline Event<bool()> AreHarvestCoinsFlying;  // outside the flights of the InOutManager
  static inline Event<bool()> IsHarvestAnimationPlaying;
  static inline Event<bool()> IsTutorialHandShown;
  static inline Event<void(int page)> LerpToPage;  // of the home screen, a HomePage
  static inline Event<> ContinueToPlayOnPopup;     // from the lottery of the lost level
  static inline Event<> LastWindowClosed;          // by the player: nothing lies over the game any more
};
