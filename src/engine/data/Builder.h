// Makes objects from data. They are asleep and without a parent until they are attached to the world.
#pragma once
#include <string>

#include "engine/Object.h"

struct ObjectPlan;

class Builder {
 public:
  static Object* Build(const ObjectPlan& plan);
  // A tree as in a template; `file` is named in messages. Fails if this is no JSON.
  static Object* Build(std::string_view json, std::string_view file);
  static Object* BuildScene(std::string_view address);  // fails if there is none

 private:
  class Draft;
};
