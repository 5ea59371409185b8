// What levels tell analytics, and what the player's segment changes in them. Both add their handlers; as long as there
// is none, nothing is sent and levels are as their files say.
#pragma once
#include <optional>
#include <string>

#include "engine/Event.h"
#include "engine/Storage.h"
#include "foundation/rewards/GiftAmount.h"

struct LevelMoveModifierData {  // for one level, from the level-design service
  std::string app_version, platform;
  int level_no = 0, revision_no = 0, segment_no = 0;
  int additive_move = 0;  // on top of the file's move limit; below zero: fewer
  int move_revision_no = 0;
};
struct MoveModifierData {
  int TotalMove = 0;       // the file's move limit
  int CalculatedMove = 0;  // with the modifier
  LevelMoveModifierData LevelMoveModifier;
};

// Lost levels that a video still continues today.
inline const Stored<int> playOnRemainingCount{"PlayOnRemainingCount"};
// The last opened level when one did, or the level in which a video paid for the wheel.
inline const Stored<int> lastLevelIdUsedPlayOn{"LastLevelIdUsedPlayOn"};

inline const Stored<int> levelStartEventStartCount{"LevelStartEventStartCount"};  // of the level to be won next

struct LevelInPlay {
  int FailCount = -1;   // how often the player went on after the last move; -1: no level is played
  int PlayAttempt = 0;  // at the level that isn't won yet
};
struct MiniGameInPlay {
  int Number = 0, RevisionNumber = 0;
};

class LevelAnalytics {
 public:
  // --- what happens
  static inline Event<void(bool isMiniGame)> LevelStarted;
  static inline Event<void(std::string status, int number)> MiniGamePopup;           // "start" or "skip" on the map
  static inline Event<void(std::string status, float remainingTime)> MiniGameEnded;  // "Win", "Fail_Quit" and the like
  static inline Event<void(MoveModifierData)> MovesModified;
  static inline Event<void(int level)> NewLevelWon;  // for the first time
  static inline Event<void(int remainingMoves)> LevelLeftAfterWin;
  static inline Event<> LevelGivenUp;  // lost for good: the offers to go on were refused
  static inline Event<void(int coins)> CoinsWon;
  static inline Event<void(std::string item, GiftAmount gift)> GiftEarned;   // coins, too; but for those of a win
  static inline Event<void(std::string item, std::string ball)> BallEarned;  // for this level, by a video
  static inline Event<void(GiftAmount gift, int daysAway)> WelcomeBackGiftClaimed;
  static inline Event<void(GiftAmount gift, std::string versionBefore, std::string version)> UpdateGiftClaimed;
  static inline Event<void(std::string item, int coins, int gameField)> CoinsSpent;  // -1: outside a level
  static inline Event<void(int level, int remainingMoves, int allMoves)> MovesSaved;
  static inline Event<void(GiftType tool, int gameField, int revision)> BoosterUsed;  // has done its work

  static inline Event<void(int askedCount, bool isYes)> NotificationPermissionAnswered;

  // --- the daily event. Steps are counted from 0.
  static inline Event<void(int lastOpenedLevel, std::string type, int step, int target)> DailyEventStepStarted;
  static inline Event<void(std::string type, int step)> DailyEventStepCompleted;
  static inline Event<void(std::string type, int passedSteps, GiftAmount gift)> DailyEventGiftEarned;

  // --- what is played
  static inline Event<LevelInPlay()> CurrentLevel;
  static inline Event<std::optional<MiniGameInPlay>()> CurrentMiniGame;

  // --- the player's segment
  static inline Event<LevelMoveModifierData(int level)> GetLevelModifierData;
  static inline Event<void(int level, int count)> FetchLevelModifierData;  // of so many levels that come soon
  static inline Event<int()> GetRewardedVideoCount;  // continued levels that a video still pays for today
  static inline Event<int()> CurrentSegmentID;       // 0: none
  static inline Event<> OnPlayerGotNewSegment;       // or what it changes is known by now
  static inline Event<int()> PlayOnMovesCount;       // that a video brings after the last move, in segments from 1 on
  static inline Event<int()> EndOfLevelXPointsRewarded;  // how many times the coins of a win, for a video; likewise
  static inline Event<bool()> IsPlayOnLotteryOff;        // no wheel is offered after the last move
  static inline Event<bool()> LuckyWheel2X;         // a video turns the map's wheel once more, in segments from 1 on
  static inline Event<bool()> Harvest2X;            // a video brings a harvest, or doubles it; likewise
  static inline Event<int()> MapRewardedCount;      // videos a day that bring gifts on the map; likewise
  static inline Event<bool()> FreeLevelAtMenuPlay;  // whether a video brings a life when there is none
  static inline Event<int()> GamePlayFirstWindowButton;  // how the bar before a level offers a video: 0 in green
};
