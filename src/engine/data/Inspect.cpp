/*
 * Lists the members and operations of a class or a living object, with texts to show and paths to
 * use them by. Inspect picks the class or object, and Add builds each path from a prefix and a
 * name. The values shown are those of that moment; Set and Call hand the kept path back to
 * WriteMember and CallOperation, which look it up anew.
 */
#include "engine/Inspect.h"

#include "engine/Scenes.h"
#include "engine/data/Bound.h"
#include "engine/data/Description.h"
#include "engine/world/World.h"

static std::string WhatFits(const TypeData& type) {
  switch (type.kind) {
    case TypeData::Bool:
      return "true or false";
    case TypeData::Int:
    case TypeData::Float:
      return "number";
    case TypeData::Enum: {
      constexpr std::size_t most = 4;
      auto& entries = EnumEntries(type.text, type.firstValue);
      std::string names;
      // Shows at most four names, so a longer enum ends in ", ...".
      for (std::size_t i = 0; i < std::min(most, entries.size()); ++i) names += (i ? ", " : "") + entries[i].name;
      return entries.size() > most ? names + ", ..." : names;
    }
    case TypeData::Reference:
      return "object";
    case TypeData::Text:
    case TypeData::Word:
      return "text";
    default:
      return "JSON";
  }
}

static bool IsValue(const TypeData& type) { return type.kind != TypeData::Event && type.kind != TypeData::Void; }

static Inspected::Member Read(std::string path, const MemberInfo& member) {
  try {
    // Read before the path is moved into the result, which would leave it empty.
    auto value = ReadMember(path);
    return {std::move(path), member.name, std::move(value), true};
  } catch (const std::exception& problem) {  // nobody of this class lives, say
    // The problem's text stands in place of the value, and false marks it, so one unreadable
    // member doesn't spoil the whole list.
    return {std::move(path), member.name, problem.what(), false};
  }
}

static void Add(const std::string& way, const ClassInfo& info, Inspected& all) {
  for (auto& member : info.members)
    if (IsValue(*member.type)) all.members.push_back(Read(way + member.name, member));
  for (auto& operation : info.operations) {
    auto& added = all.operations.emplace_back(Inspected::Operation{way + operation.name, operation.name, {}});
    for (int i = 0; i < operation.signature->count; ++i)
      added.parameters.push_back(WhatFits(operation.signature->parameters[i]()));
  }
}

// Paths begin with the object's name in quotes and a slash, then go on with a component and a
// point, as in "Box"/Chest.Coins with quotes around Box. The four members every object has are
// read without a catch, so a problem there ends the inspection.
static void AddObject(Object& object, Inspected& all) {
  auto way = '"' + object.Name + "\"/";
  for (auto* name : {"Active", "Position", "Rotation", "Scale"})
    all.members.push_back({way + name, name, ReadMember(way + name), true});
  for (auto* component : object.RawComponents()) {
    auto& info = InfoOf(typeid(*component));
    // InfoOf answers for undescribed classes too, so this check leaves out components that can't
    // be found by name.
    if (FindType(info.name)) Add(way + info.name + '.', info, all);
  }
}

Inspected Inspect(std::string_view name) {
  Inspected all;
  // A class is tried first and so hides an object of the same name.
  if (auto* type = FindType(name)) Add(std::string(name) + '.', InfoOf(*type->info), all);
  else if (auto object = Scenes::Find(name)) AddObject(*object, all);
  else throw std::runtime_error("there is no class or object " + std::string(name));
  return all;
}

void Inspected::Member::Set(std::string_view text) const { WriteMember(path, text); }
std::string Inspected::Operation::Call(std::string_view arguments) const {
  // The arguments follow the path after a space, even if there are none.
  return CallOperation(path + ' ' + std::string(arguments));
}

const std::deque<std::string>& LatestLogLines() { return World::Now().log; }
int CountLogLines() { return World::Now().logCount; }
