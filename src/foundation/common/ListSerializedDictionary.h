// A map that records keep as two lists, "keyData" and "valueData":
//
//   using LevelStarsDictionary = ListSerializedDictionary<int, int>;
//   DESCRIBE(LevelStarsDictionary, keyData, valueData, BeforeWriting, AfterReading)
#pragma once
#include "engine/OrderedMap.h"

template <class K, class V> struct ListSerializedDictionary : OrderedMap<K, V> {
  std::vector<K> keyData;
  std::vector<V> valueData;

  void BeforeWriting() {
    keyData.clear();
    valueData.clear();
    for (auto& [key, value] : *this) {
      keyData.push_back(key);
      valueData.push_back(value);
    }
  }
  void AfterReading() {  // rows without a partner are left out
    this->Clear();
    for (std::size_t i = 0; i < keyData.size() && i < valueData.size(); ++i) (*this)[keyData[i]] = valueData[i];
  }
};
