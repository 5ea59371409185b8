// Which design of each level the device has, in the order of their numbers.
#pragma once
#include <cstdint>
#include <string>
#include <vector>

struct LevelRevisionInfo {
  int levelNumber = 0, revisionNumber = 0;
  std::string bundleId;  // the download that it came with
  bool isHardLevel = false;
};

class LevelRevisionInfoCollection {
 public:
  void Add(LevelRevisionInfo info) { levelRevisions.push_back(std::move(info)); }
  void Clear() { levelRevisions.clear(); }
  void Sort();  // before look-ups, when they weren't added in order
  int Count() const { return int(levelRevisions.size()); }
  auto begin() const { return levelRevisions.begin(); }
  auto end() const { return levelRevisions.end(); }

  const LevelRevisionInfo* GetRevisionInfoFor(int levelNumber) const;  // none if it isn't there
  bool Contains(int levelNumber) const { return GetRevisionInfoFor(levelNumber); }
  int GetLatestLevel() const { return levelRevisions.at(levelRevisions.size() - 1).levelNumber; }  // fails without any

  void UpdateLevelRevision(int levelNumber, int revisionNumber);
  void UpdateRevisionInfo(LevelRevisionInfo info);  // a new one goes to the end; without a bundle it keeps the old one
  void RemoveAfter(int countToKeep);

  void UpdateTimestamp();  // now
  static const LevelRevisionInfoCollection& SelectMostUpToDate(const LevelRevisionInfoCollection& a,
                                                               const LevelRevisionInfoCollection& b);

 private:
  std::vector<LevelRevisionInfo> levelRevisions;
  std::int64_t timestamp = 0;  // Unix seconds of the last update
};
