// Keeps earned stars until they have been sent, also while the game is closed.
#pragma once
#include "online/tournament/EarnedStars.h"

class IEarnedStarCache {
 public:
  virtual int GetStarsAfter(DateTime moment) const = 0;  // or at it
  virtual void AddStars(EarnedStars stars) = 0;
  virtual void Clear() = 0;

  // What is added during a send isn't part of it.
  virtual int LatestNumber() const = 0;  // each entry has the next one
  virtual void ClearUpTo(int number) = 0;

 protected:
  ~IEarnedStarCache() = default;
};

class StarDiskCache : public Entity, public IEarnedStarCache {
 public:
  static constexpr const char* FILE_PATH = "starcounts.dat";
  // So many entries, and at most so many stars in one send. A file that makes no sense is begun anew.
  explicit StarDiskCache(int capacity);

  int GetStarsAfter(DateTime moment) const override;
  void AddStars(EarnedStars stars) override;
  void Clear() override;
  int LatestNumber() const override { return latest; }
  void ClearUpTo(int number) override;

 private:
  void LoadFromDiskOrCreateNew();
  void SaveToDisk();
  const int _capacity;
  EarnedStarsQueue _earnedStars;
  int latest = 0;
};
