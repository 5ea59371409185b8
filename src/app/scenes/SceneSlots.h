// What the scene flow asks of other features. Each of them adds its handler; as long as there is none, the answer is
// that of a game without it.
#pragma once
#include "engine/Event.h"
#include "engine/Math.h"

class SceneSlots {
 public:
  // --- popups
  static inline Event<> CloseAllWindows;
  static inline Event<> OpenConsent;     // which confirms with SceneManagement's StartFirstLevel
  static inline Event<> OpenNoInternet;  // with its "failed" text

  // --- levels
  static inline Event<> DownloadLevels;  // LevelDownloadComplete follows. Without a handler all levels are there.
  static inline Event<void(bool isSuccessful)> LevelDownloadComplete;
  static inline Event<float()> LevelDownloadProgress;  // 0 to 1
  static inline Event<bool(int page)> IsMapPageOnDevice;
  static inline Event<int()> LatestReleasedLevel;

  // --- the map
  static inline Event<> MapOpening;  // a page is about to be loaded or shown again
  // A page is there. One that was turned to shows itself anew; a mini game that was left takes its guest along.
  static inline Event<void(std::string previousScene, bool isPageTurned)> MapOpened;

  // --- in a level
  static inline Event<void(Color color)> PaintBackgrounds;  // of levels that keep theirs in another way
  static inline Event<> HideBoosterBanners;

  // --- analytics
  static inline Event<void(std::string sceneName)> ScreenChanged;
  static inline Event<> MainMenuLeft;  // once: the player's first wait is over
};
