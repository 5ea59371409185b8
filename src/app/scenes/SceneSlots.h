// What the scene flow asks of other features. Each of them adds its handler; as long as there is none, the answer is
// that of a game without it.
#pragma once
#include "engine/Event.h"

class SceneSlots {
 public:
  // --- popups
  static inline Event<> CloseAllWindows;
  static inline Event<> OpenConsent;           // the first start waits for its confirmation
  static inline Event<> OpenNoInternet;        // with its "failed" text
  static inline Event<> ShowDownloadProgress;  // which then opens no window of its own when the download fails

  // --- levels
  // Begins to bring the coming levels; LevelDownloadComplete follows. Without a handler they are all there.
  static inline Event<> DownloadLevels;
  static inline Event<void(bool isSuccessful)> LevelDownloadComplete;
  static inline Event<bool(int page)> IsMapPageOnDevice;
  static inline Event<int()> LatestReleasedLevel;

  // --- the map
  // After SceneLoaded. A page that was turned to shows itself anew; a mini game that was left takes its guest along.
  static inline Event<void(std::string previousScene, bool isPageTurned)> MapOpened;

  // --- boosters
  static inline Event<> HideBoosterBanners;
  static inline Event<> HideScoreStars;

  // --- analytics
  static inline Event<> MainMenuLeft;  // once, when the player's first wait is over
};
