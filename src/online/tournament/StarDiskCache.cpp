/*
 * Holds the entries in a queue and numbers them without storing the numbers: latest belongs to the
 * newest, and dropping old ones from the front changes no other's number. AddStars and ClearUpTo
 * write the whole queue to the file each time.
 */
#include "online/tournament/StarDiskCache.h"

#include "engine/Storage.h"
#include "foundation/prefs/EncryptionTool.h"

StarDiskCache::StarDiskCache(int capacity) : _capacity(capacity) { LoadFromDiskOrCreateNew(); }

void StarDiskCache::LoadFromDiskOrCreateNew() {
  try {
    _earnedStars = FromJson<EarnedStarsQueue>(EncryptionTool::DecryptString(Files::Read(FILE_PATH)));
  } catch (const std::exception&) {
    Clear();
  }
  // Numbers start afresh with each run: three entries read from the file become 1 to 3.
  latest = int(_earnedStars.size());
}
void StarDiskCache::SaveToDisk() {
  _earnedStars.BeforeWriting();
  Files::Write(FILE_PATH, EncryptionTool::EncryptString(ToJson(_earnedStars)));
}

int StarDiskCache::GetStarsAfter(DateTime moment) const {
  int stars = 0;
  for (auto& entry : _earnedStars)
    if (entry.Timestamp() >= moment) stars += entry.Amount();
  return std::min(stars, _capacity);
}
void StarDiskCache::AddStars(EarnedStars stars) {
  _earnedStars.push_back(stars);
  ++latest;
  while (int(_earnedStars.size()) > _capacity) _earnedStars.pop_front();
  SaveToDisk();
}
void StarDiskCache::Clear() { ClearUpTo(latest); }
// The difference is the number just before the oldest entry. With latest 7 and 3 entries these are
// 5 to 7; ClearUpTo(5) drops one, as 7 - 3 = 4 is below 5 and 7 - 2 = 5 isn't.
void StarDiskCache::ClearUpTo(int number) {
  while (!_earnedStars.empty() && latest - int(_earnedStars.size()) < number) _earnedStars.pop_front();
  SaveToDisk();
}
