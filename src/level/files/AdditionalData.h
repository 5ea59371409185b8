// The part of a level file's record that only one kind of ball or obstacle has: the JSON text in AdditionalData.
#pragma once
#include "engine/Describe.h"
#include "engine/Log.h"

template <class T> T ReadAdditionalData(const std::string& json) {  // its defaults if there is none, or a broken one
  if (json.empty()) return {};
  try {
    return FromJson<T>(json);
  } catch (const std::exception& error) {
    Log::Error("A level file has data that can't be read: {0}", error.what());
    return {};
  }
}
