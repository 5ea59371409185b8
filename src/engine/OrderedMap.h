// A map that keeps the order in which its keys were first added. "The first that fits" decides much of the play, so
// the game walks through no other map. Entries may be added and removed while it is walked, also across waits: later
// ones are still visited, removed ones no more, and the one at hand stays readable.
#pragma once
#include <cstddef>
#include <cstdint>
#include <string_view>
#include <utility>
#include <vector>

class MapBase {
 public:
  std::size_t Count() const { return items.size(); }
  bool IsEmpty() const { return items.empty(); }

 protected:
  struct Item {
    virtual ~Item() = default;
    std::uint32_t hash = 0, place = 0;  // places only grow
    int users = 1;                      // the map and those who walk
    Item* nextAlike = nullptr;
  };
  MapBase() = default;
  static std::uint32_t Hash(std::string_view key);
  static std::uint32_t Hash(std::uint64_t key);
  static void Release(Item* item);
  Item* FirstAlike(std::uint32_t hash) const;  // those that may have the key
  Item* After(std::uint32_t place) const;
  void Keep(Item* item, std::uint32_t hash);
  void Drop(Item* item);

  std::vector<Item*> items, alike;
  std::uint32_t lastPlace = 0;
};

template <class K, class V> class OrderedMap : public MapBase {
  using Entry = std::pair<const K, V>;
  struct Own final : Item {
    explicit Own(const K& key) : entry(key, V()) {}
    Entry entry;
  };

 public:
  OrderedMap() = default;
  OrderedMap(const OrderedMap& o) { *this = o; }
  OrderedMap& operator=(const OrderedMap& o) {
    if (this == &o) return *this;
    Clear();
    for (auto& [key, value] : o) (*this)[key] = value;
    return *this;
  }
  ~OrderedMap() { Clear(); }
  void Clear() {
    while (!items.empty()) Drop(items.back());
  }

  V* Find(const K& key) const {
    Own* own = Look(key);
    return own ? &own->entry.second : nullptr;
  }
  bool Has(const K& key) const { return Look(key); }
  V& operator[](const K& key) {
    Own* own = Look(key);
    if (!own) Keep(own = new Own(key), HashKey(key));
    return own->entry.second;
  }
  bool Remove(const K& key) {
    Own* own = Look(key);
    if (own) Drop(own);
    return own;
  }

  class Walk {
   public:
    explicit Walk(const OrderedMap* map) : map(map) { Go(0); }
    Walk(const Walk&) = delete;
    ~Walk() { Release(at); }
    Entry& operator*() const { return static_cast<Own*>(at)->entry; }
    void operator++() {
      Item* before = at;
      Go(before->place);
      Release(before);
    }
    bool operator!=(std::nullptr_t) const { return at; }

   private:
    void Go(std::uint32_t place) {
      at = map->After(place);
      if (at) ++at->users;
    }
    const OrderedMap* map;
    Item* at = nullptr;
  };
  Walk begin() const { return Walk(this); }
  std::nullptr_t end() const { return nullptr; }

 private:
  static std::uint32_t HashKey(const K& key) {
    if constexpr (std::is_convertible_v<K, std::string_view>) return Hash(std::string_view(key));
    else if constexpr (std::is_integral_v<K> || std::is_enum_v<K>) return Hash(std::uint64_t(key));
    else return Hash(reinterpret_cast<std::uintptr_t>(key.Get()));  // a Ref
  }
  Own* Look(const K& key) const {
    auto hash = HashKey(key);
    for (Item* i = FirstAlike(hash); i; i = i->nextAlike)
      if (i->hash == hash && static_cast<Own*>(i)->entry.first == key) return static_cast<Own*>(i);
    return nullptr;
  }
};
