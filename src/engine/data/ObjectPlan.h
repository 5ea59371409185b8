// What an object is made of, ready to be made any number of times: its components with their members, and its children.
// Templates that it uses are already worked in.
#pragma once
#include "engine/Object.h"
#include "engine/data/DataValue.h"

// What data says of the object itself, by the names it has there.
struct ObjectSettings {
  std::string name, tag;
  Layer layer;
  Vector2 at, scale{1, 1};
  float turn = 0;
  bool active = true;
};

struct ObjectPlan {
  struct Part {
    const TypeData* type;
    DataValue members;
  };
  ObjectSettings settings;
  std::vector<Part> components;
  std::vector<std::shared_ptr<ObjectPlan>> children;  // shared with the template that they come from, until changed

  // Lays a piece of a template or scene over what is there. Wrong things in it are told and left out.
  void Read(const JsonNode& node);

 private:
  int ReadComponent(const JsonNode& node);  // its place among them; below zero if it can't be read
  void ReadChildren(const JsonNode& list);
};
