// Described values to and from JSON.
#pragma once
#include <nlohmann/json.hpp>

#include "engine/Describe.h"

using Json = nlohmann::ordered_json;

// What reads objects also takes references and calls.
class Reading {
 public:
  virtual ~Reading() = default;
  virtual void FoundReference(const TypeData& type, void* place, std::string path) = 0;
  virtual void FoundCall(const TypeData& event, void* place, std::string line) = 0;
};
Json WriteValue(const TypeData& type, void* value);
void ReadValue(const TypeData& type, void* value, const Json& json, const std::string& where, Reading* reading);
bool ReadMemberOf(const std::type_info& info, void* object, std::string_view name, const Json& json, Reading* reading);
