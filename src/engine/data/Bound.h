// Described members and operations of whatever lives, found once by their path and then used cheaply.
//
//   [object/]Class.Member     "LifeController.Life", "Shop/Button.IsUsable", "../Popup/PopupEnums.CloseWindow"
//   [object/]Position         also Rotation and Scale (all three local), Active, Name, Tag, Layer of an object
//
// Behind a member may stand members of its record, numbers of list items, keys of maps, Count of both, and members of
// what it refers to: "Shine/Picture.Color.a", "BallManager.Balls.3.SubType".
//
// The path of the object starts at `from`; without one its first name is looked for everywhere. A class without an
// object is the nearest to `from`: on it, below it, then around it. A service is made if it doesn't live yet.
#pragma once
#include "engine/Describe.h"
#include "engine/Object.h"

class BoundMember {
 public:
  BoundMember() = default;
  explicit BoundMember(std::string_view path, Object* from = nullptr);  // fails if there is no such member

  // For numbers and switches; a pair such as Scale takes one number for both. Once the owner is gone reading gives 0 and
  // writing does nothing.
  float Get() const;
  void Set(float number) const;

  std::string Read() const;                  // a text as it is, an enumeration's name, anything else as JSON
  void Write(std::string_view value) const;  // in the same forms; fails if it doesn't fit
  explicit operator bool() const { return isShared || owner; }

 private:
  struct Spot {
    const TypeData* type;
    void* place;
  };
  struct Scratch;
  Spot Find(Scratch& scratch) const;
  void Store(Scratch& scratch) const;
  void Follow(std::string_view members);

  Ref<Entity> owner;
  bool isShared = false;                               // a static one
  const struct ObjectProperty* property = nullptr;     // of an object
  Spot start{};                                        // stays where it is as long as its owner lives
  std::vector<std::string> moving;                     // names from there on, through lists, maps and references
};

class BoundCall {
 public:
  // An operation and its arguments: "Chest.AddCoins 5", "Label.Show \"two words\"". Missing arguments are 0 or empty.
  explicit BoundCall(std::string_view line, Object* from = nullptr);  // fails if there is no such operation

  std::string Call() const;  // its answer, as BoundMember::Read gives it; a routine is started on its component

 private:
  Ref<Entity> owner;
  const struct Operation* operation = nullptr;
  std::vector<std::string> arguments;
};
