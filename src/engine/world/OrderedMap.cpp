/*
 * Bookkeeping for a hash map that keeps the order of insertion: items lists the entries by rising
 * place, while alike holds chains of those whose hashes end in the same bits.
 */
#include "engine/OrderedMap.h"

#include "engine/Time.h"

std::uint32_t MapBase::Hash(std::string_view key) { return HashOf(key); }
std::uint32_t MapBase::Hash(std::uint64_t key) { return std::uint32_t((key * 0x9e3779b97f4a7c15) >> 32); }

void MapBase::Release(Item* item) {
  if (item && !--item->users) delete item;
}
MapBase::Item* MapBase::FirstAlike(std::uint32_t hash) const {
  return alike.empty() ? nullptr : alike[hash & (alike.size() - 1)];
}
// The place itself may be gone already, so a walk can go on after its item was dropped.
MapBase::Item* MapBase::After(std::uint32_t place) const {
  auto at = std::upper_bound(items.begin(), items.end(), place, [](auto p, Item* i) { return p < i->place; });
  return at == items.end() ? nullptr : *at;
}

void MapBase::Keep(Item* item, std::uint32_t hash) {
  item->hash = hash;
  item->place = ++lastPlace;
  items.push_back(item);
  // The ninth item turns 8 chains into 16 and all nine are linked anew. Sizes stay powers of two,
  // so size - 1 serves as a mask.
  bool isCrowded = items.size() > alike.size();
  if (isCrowded) alike.assign(std::max<std::size_t>(8, alike.size() * 2), nullptr);
  auto put = [&](Item* i) { i->nextAlike = std::exchange(alike[i->hash & (alike.size() - 1)], i); };
  if (isCrowded) std::for_each(items.begin(), items.end(), put);
  else put(item);
}
void MapBase::Drop(Item* item) {
  auto at = std::lower_bound(items.begin(), items.end(), item->place, [](Item* i, auto p) { return i->place < p; });
  items.erase(at);
  Item** link = &alike[item->hash & (alike.size() - 1)];
  while (*link != item) link = &(*link)->nextAlike;
  *link = item->nextAlike;
  Release(item);
}
