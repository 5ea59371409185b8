// Makes objects from data.
#pragma once
#include <string>

#include "engine/Object.h"

class Builder {
 public:
  // A tree as in a template, asleep and without a parent. `source` is named in messages.
  static Object* Build(std::string_view json, std::string_view source);
  static Object* BuildScene(std::string_view address);  // fails if there is none

  static void SetActive(Object* o, bool isActive);  // of one that isn't in the world yet
  static Object* AddChild(Object* parent);
};
void DefineTemplate(std::string_view path, std::string_view json);  // for tests

// Described members and operations of whatever lives: "LifeController.Life", "Shop/Button.IsUsable", seen from `from`.
std::string ReadMember(std::string_view path, Object* from = nullptr);
void WriteMember(std::string_view path, std::string_view value, Object* from = nullptr);
std::string CallOperation(std::string_view line, Object* from = nullptr);
