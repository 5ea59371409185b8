// What is known of all described classes, by name: read from the compiler's own words at first use.
#pragma once
#include "engine/Describe.h"

struct TypeInfo {
  const TypeData* type = nullptr;
  std::string name;
  std::vector<std::string> members;
};
const TypeInfo& InfoOf(const TypeData& type);
const TypeInfo* FindType(std::string_view name);
const TypeData* FindType(const std::type_info& info);
std::vector<const TypeData*> AllTypes();

// Calls visit(type, object) for a class and its described bases, the furthest base first, until one answers true.
bool ForLineage(const std::type_info& info, void* object, Function<bool(const TypeData& type, void* object)> visit);
bool IsKindOf(const std::type_info& type, const std::type_info& base);
void* PlaceOf(const MemberData& member, void* object);
