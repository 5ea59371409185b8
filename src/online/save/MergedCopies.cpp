// How a device's copy and the player's file become one.
#include "engine/RandomBytes.h"
#include "online/save/PlayerDataClass.h"

// --- shares
static int Of(GiftType kind, const PlayerConsumableDataDictionary& goods) {
  auto* amount = goods.Find(kind);
  return amount ? *amount : 0;
}
static int Within(std::int64_t least, std::int64_t amount) {
  return int(std::clamp<std::int64_t>(amount, least, std::numeric_limits<int>::max()));
}
std::int64_t PlayerDataClass::Paid(GiftType kind) const {
  std::int64_t sum = 0;
  for (auto& goods : paid)
    if (goods.kind == kind) sum += goods.amount;
  return sum;
}
std::int64_t PlayerDataClass::Sum(GiftType kind) const {
  auto sum = Paid(kind);
  for (auto& [name, share] : shares) sum += Of(kind, share);
  return sum;
}
void PlayerDataClass::CountAmount(GiftType kind) { boosterAmounts[kind] = Within(0, Sum(kind)); }
void PlayerDataClass::CountOwnShare() {
  bool hasOnlyRead = !shares.IsEmpty() && !shares.Has(device);
  auto& own = shares[device];
  own.Clear();
  for (auto kind : keptKinds)
    if (auto rest = Of(kind, boosterAmounts) - Sum(kind); rest != 0)
      own[kind] = Within(std::numeric_limits<int>::min(), rest);
  if (hasOnlyRead && own.IsEmpty()) shares.Remove(device);  // it needn't write for that
}
void PlayerDataClass::BeginShare() {
  device.clear();
  for (unsigned char byte : RandomBytes(8)) device += char('a' + byte % 26);
  sent = {{}};
}

// Shares stay in a file for good, so a copy that has ever been merged with it knows one of them.
bool PlayerDataClass::IsRelatedTo(const PlayerDataClass& file) const {
  for (auto& [name, share] : shares)
    if (file.shares.Has(name)) return true;
  return false;
}
bool PlayerDataClass::IsNameTaken(const PlayerDataClass& file) const {
  auto* there = file.shares.Find(device);
  return there && std::ranges::none_of(sent, [&](auto& share) { return ToJson(share) == ToJson(*there); });
}

// --- what was paid for
void PlayerDataClass::KeepPaid(const PlayerDataClass& copy) {
  removeAds |= copy.removeAds;
  KeepPass(copy);
  for (auto& goods : copy.paid) {
    auto isSame = [&](auto& other) { return goods.receipt == other.receipt && goods.kind == other.kind; };
    auto same = std::ranges::find_if(paid, isSame);
    if (same == paid.end()) paid.push_back(goods);
    else same->amount = std::max(same->amount, goods.amount);  // of a piggy bank that was fuller there
  }
}

// The bought pass is the paid side of the season's first stage.
static bool HasPass(const PlayerDataClass& data) { return data.battlePassData.IsStageClaimed(0, false); }

void PlayerDataClass::KeepPass(const PlayerDataClass& former) {
  auto& season = former.battlePassData;
  // December's pass is over in January. If the network's time isn't known, it is as soon as a copy has begun January's.
  bool hasNextBegun = battlePassData.ExpireTime > season.ExpireTime && season.RemainingTime() <= TimeSpan();
  if (!HasPass(former) || season.IsExpired(true) || hasNextBegun) return;
  // January's pass was bought on the tablet, and the phone was last played in December: none of January's stages is
  // claimed there.
  if (battlePassData.ExpireTime < season.ExpireTime) {
    battlePassData = season;
    battlePassData.ClaimAll(false);
  }
  battlePassData.UpdateClaimData(0, false, true);
}

// --- all of it
void PlayerDataClass::MergeProgress(const PlayerDataClass& file) {
  lastOpenedLevel = std::max(lastOpenedLevel, file.lastOpenedLevel);
  lastOpenedMiniGameLevel = std::max(lastOpenedMiniGameLevel, file.lastOpenedMiniGameLevel);
  for (auto& [level, stars] : file.levelStars) levelStars[level] = std::max(levelStars[level], stars);
  taken.MergeWith(file.taken);
  endlessTreasureData.MergeWith(file.endlessTreasureData);
  piggyData.MergeWith(file.piggyData);
  battlePassData.MergeWith(file.battlePassData);
}

PlayerDataClass PlayerDataClass::MergedWith(const PlayerDataClass& file) const {
  bool isRelated = IsRelatedTo(file), isReplaced = !isRelated && &SelectUpToDate(*this, file) == &file;
  auto merged = isReplaced ? file : *this;
  if (isRelated) merged.MergeProgress(file);
  else merged.shares = file.shares;
  auto& left = isReplaced ? *this : file;
  for (auto kind : keptKinds) {
    if (!merged.boosterAmounts.Has(kind))  // what the file lacks stays
      merged.boosterAmounts[kind] = Within(0, Of(kind, boosterAmounts) - Paid(kind) + merged.Paid(kind));
    if (!isRelated)  // what was spent there of what was paid for doesn't come along
      merged.boosterAmounts[kind] += int(std::min<std::int64_t>(0, Of(kind, left.boosterAmounts) - left.Paid(kind)));
  }

  // A backup of this device was restored on another one, which goes on under its name: this one gets a new name.
  bool isNameTaken = isRelated && IsNameTaken(file);
  if (isNameTaken) merged.shares[device] = sent.front();
  if (isNameTaken || !isRelated) merged.BeginShare();
  merged.CountOwnShare();  // by what is known here of the others

  auto shares = file.shares;  // which has the latest of them
  if (auto* own = merged.shares.Find(merged.device)) shares[merged.device] = *own;
  merged.shares = shares;
  merged.paid.clear();
  merged.KeepPaid(file);
  merged.KeepPaid(*this);
  for (auto kind : keptKinds) merged.CountAmount(kind);

  merged.isTestUser |= isTestUser || file.isTestUser;
  merged.banksAskedFor = file.banksAskedFor;  // this device knows its own
  merged.ofEndedSeasons = file.ofEndedSeasons;
  return merged;
}
