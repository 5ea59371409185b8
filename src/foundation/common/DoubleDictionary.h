// Pairs that are looked up from either side. A key that gets another value leaves its old one pointing back at it.
#pragma once
#include "engine/OrderedMap.h"

template <class A, class B> class DoubleDictionary {
 public:
  std::size_t Count() const { return values.Count(); }  // of keys of the first kind
  bool ContainsKey(const A& key) const { return values.Has(key); }
  bool ContainsKey(const B& key) const { return keys.Has(key); }
  B* Find(const A& key) const { return values.Find(key); }  // none: nullptr
  A* Find(const B& key) const { return keys.Find(key); }
  void Set(const A& key, const B& value) {
    values[key] = value;
    keys[value] = key;
  }
  void Clear() {
    values.Clear();
    keys.Clear();
  }

 private:
  OrderedMap<A, B> values;
  OrderedMap<B, A> keys;
};
