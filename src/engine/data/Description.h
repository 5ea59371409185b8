// What is known of all described classes, by name. It is looked up when first asked for, so it belongs to the main
// thread, and with it all that reads or writes described values: FromJson, ToJson, Bound. Others use plain JSON.
#pragma once
#include "engine/Describe.h"

struct MemberInfo {
  std::string name;
  const TypeData* type;
  std::ptrdiff_t offset;  // from where the whole object begins
  void* shared;           // where a static one is; the others have none
  void* In(void* object) const { return shared ? shared : static_cast<char*>(object) + offset; }
  bool IsRow(std::string_view wanted) const;  // of a map that is spread over the record
};

struct OperationInfo {
  std::string name;
  const CallData* signature;
  const void* pointer;
  std::ptrdiff_t offset;  // of the part of the object whose operation it is
  bool isStatic;          // so it needs no object
  void Call(void* object, Caller& caller) const {
    signature->call(static_cast<char*>(object) + offset, pointer, caller);
  }
};

struct ClassInfo {
  std::string name;
  std::vector<MemberInfo> members;  // those of the furthest base first
  std::vector<OperationInfo> operations;
  const MemberInfo* FindMember(std::string_view wanted) const;  // the class's own before a base's
  const OperationInfo* FindOperation(std::string_view wanted) const;
};
// Of any class, described or not: what it has from its described bases and by itself.
const ClassInfo& InfoOf(const std::type_info& type);

const TypeData* FindType(std::string_view name);
const std::vector<const TypeData*>& AllTypes();
bool IsKindOf(const std::type_info& type, const std::type_info& base);

// What a reference shows: the name of its object, "" for none.
std::string NameOf(const Entity* entity);

// Calls all operations of this name, which take nothing, of a record and its bases.
void CallHooks(const std::type_info& type, void* record, std::string_view name);
