// What an offer that lasts for a while keeps of the player: how far it has come, and when it is over. The values lie
// under keys that the offer chooses; a copy goes into the cloud save as JSON. The keys that stand there count for
// nothing.
//
//   PlayerDataWithProgress piggy{Level, Progress, ExpireTimeStamp, Tutorial};
//   piggy.Fetch();  // what is stored; begins anew if its week is over
//   piggy.Progress += 25;
//   piggy.Save();
//
// All read the device's clock, as Dates say. Only what begins anew gets another end, and that is stored at once.
#pragma once
#include "engine/DateTime.h"
#include "foundation/prefs/PlayerPrefsEnums.h"

namespace RewardingSystems {

class PlayerData {  // lasts until the next Monday, 00:00 UTC
 public:
  PlayerData() = default;
  PlayerData(PlayerPrefsEnums level, PlayerPrefsEnums expireTime, PlayerPrefsEnums isTutorialShown)
      : levelEnum(level), expireTimeEnum(expireTime), isTutorialShownEnum(isTutorialShown) {}
  virtual ~PlayerData() = default;

  int Level = 0;  // the offer's stage or bank, from 0
  DateTime ExpireTime;
  bool IsTutorialShown = false;

  virtual void Save();
  void Fetch();                                  // an end that is missing, can't be read or has passed begins it anew
  bool IsExpired(bool isPaidFor = false) const;  // also if it was never fetched
  TimeSpan RemainingTime() const;                // never below 0
  bool CorrectEnd();                             // of what began while the clock was ahead; true if it did
  void Prolong();                                // it lasts at least as long as if it began now
  void ClearData();                              // begins it anew; the tutorial stays shown
  void FreshStart();                             // forgets the tutorial too
  DateTime GetExpireDateTime() const;            // if it began now

  // --- for JSON
  virtual void BeforeWriting();
  virtual void AfterReading();
  std::string expireTime;  // Unix seconds
  PlayerPrefsEnums levelEnum{}, expireTimeEnum{}, isTutorialShownEnum{};

 protected:
  virtual void Clear() { Level = 0; }
  virtual DateTime EndOf(DateTime begin) const;
  // A clock that is set back over an end must not let the next one come too soon: by how much it may have been ahead.
  virtual TimeSpan ClockTolerance() const { return TimeSpan::Hours(1); }
  virtual void Read();  // what is stored, however old it is; the epoch if there is no end
};

class PlayerDataWithProgress : public PlayerData {
 public:
  PlayerDataWithProgress() = default;
  PlayerDataWithProgress(PlayerPrefsEnums level, PlayerPrefsEnums progress, PlayerPrefsEnums expireTime,
                         PlayerPrefsEnums isTutorialShown)
      : PlayerData(level, expireTime, isTutorialShown), progressEnum(progress) {}

  int Progress = 0;          // coins in the bank, keys of the stage
  bool isDataFetch = false;  // until then nothing is saved

  void Save() override;
  void TakeFrom(const PlayerDataWithProgress& copy);  // all but its keys
  // With that of another device: the later one counts, then the one that is further.
  void MergeWith(const PlayerDataWithProgress& copy);

  PlayerPrefsEnums progressEnum{};

 protected:
  void Clear() override;
  void Read() override;
};

// Lasts until the first day of the next month, 00:00 UTC. Its owner begins it anew, as there may be something to claim.
class PlayerDataWithProgressAndClaim : public PlayerDataWithProgress {
 public:
  struct Claim {  // of a stage
    bool isFree = false, isPaid = false;
    friend bool operator==(const Claim&, const Claim&) = default;
  };

  PlayerDataWithProgressAndClaim() = default;
  PlayerDataWithProgressAndClaim(PlayerPrefsEnums level, PlayerPrefsEnums progress, PlayerPrefsEnums expireTime,
                                 PlayerPrefsEnums isTutorialShown, PlayerPrefsEnums claims)
      : PlayerDataWithProgress(level, progress, expireTime, isTutorialShown), claimDataEnum(claims) {}

  std::vector<Claim> claimDatas;  // one for each stage; more once one of them is claimed

  void Save() override;
  void Fetch(int stages);  // however old it is
  void TakeFrom(const PlayerDataWithProgressAndClaim& copy);
  void MergeWith(const PlayerDataWithProgressAndClaim& copy);  // in the same month, what either has claimed is
  bool IsStageClaimed(int stage, bool isFree) const;
  void UpdateClaimData(int stage, bool isFree, bool isClaimed);
  void ClaimAll(bool areClaimed);

  // "1-3|2": the free sides of stages 1 and 3 are claimed, the paid one of stage 2. What can't be read isn't claimed.
  static std::vector<Claim> ParseClaimData(const std::string& text, int stages);
  static std::string SerializeClaimData(const std::vector<Claim>& claims);

  // --- for JSON
  void BeforeWriting() override;
  void AfterReading() override;
  std::string claimString;
  int steps = 0;
  PlayerPrefsEnums claimDataEnum{};

 protected:
  void Clear() override;
  DateTime EndOf(DateTime begin) const override;
  TimeSpan ClockTolerance() const override { return TimeSpan::Days(31); }
};

}  // namespace RewardingSystems
