// Described members and operations of whatever lives, found once by their path and then used cheaply.
//
//   [object/]Class.Member     "LifeController.Life", "Shop/Button.IsUsable", "../Popup/PopupEnums.CloseWindow"
//   [object/]Position         also Rotation, Scale (all three local), Active, Name, Tag, Layer, SetActive
//
// Behind a member may stand members of its record, numbers of list items, keys of maps, the Count of both, and members
// of the component that it refers to: "Shine/Picture.Color.a", "BallManager.Balls.3.SubType".
//
// The way to the object starts at `from`; without that its first name is looked for everywhere. A name with spaces
// stands in quotes. A class without an object is the nearest to `from`: on it, below it, then in what is around it. A
// service is made if it doesn't live yet. What is static needs nobody who lives.
#pragma once
#include "engine/Describe.h"
#include "engine/Object.h"
#include "engine/data/DataValue.h"

class BoundMember {
 public:
  BoundMember() = default;
  explicit BoundMember(std::string_view path, Object* from = nullptr);  // fails if there is no such member

  // For numbers and switches; a pair such as Scale takes one number for both. Once the owner is gone reading gives 0
  // and writing does nothing.
  float Get() const;
  void Set(float number) const;

  std::string Read() const;                 // a text as it is, an enumeration's name, anything else as JSON
  void Write(std::string_view text) const;  // in the same forms; fails if it doesn't fit
  Entity* Referred() const;                 // none if it is no reference

 private:
  struct Spot {
    const TypeData* type;
    void* place;
  };
  union Copy;
  bool IsThere() const { return isShared || owner; }
  Spot Find(Copy& copy) const;
  void PutBack(const Copy& copy) const;
  static Spot Step(Spot from, const std::string& name, Copy& copy);

  Ref<Entity> owner;
  const struct ObjectProperty* property = nullptr;  // that is read and written by functions
  bool isShared = false;                            // a static member, which needs no owner
  const TypeData* type = nullptr;
  void* whole = nullptr;  // what the offset counts from; of a property it is a copy
  std::ptrdiff_t offset = 0;
  std::vector<std::string> moving;  // names behind a list, a map or a reference: what is there can change
};

class BoundCall {
 public:
  // An operation and its arguments: "Chest.AddCoins 5", "Title.Show \"two words\"". Missing ones are 0 or empty. Fails
  // if there is no such operation or they don't fit.
  explicit BoundCall(std::string_view line, Object* from = nullptr);

  // The same for objects that aren't in the world yet: what lies outside their tree is taken on trust.
  static void Check(std::string_view line, Object& from);

  std::string Call() const;  // its answer, as BoundMember reads it; a routine is started on its component

 private:
  BoundCall(const struct BoundWay& way, const std::vector<std::string>& words);

  Ref<Entity> owner;
  const struct OperationInfo* operation = nullptr;
  std::vector<DataValue> arguments;
};

// The same in one go.
std::string ReadMember(std::string_view path, Object* from = nullptr);
void WriteMember(std::string_view path, std::string_view text, Object* from = nullptr);
std::string CallOperation(std::string_view line, Object* from = nullptr);

// The object that a member such as "Shop.Window" refers to, or whose component it does. None if there is no such
// member.
Ref<Object> ObjectIn(std::string_view memberPath);

// "" or "." is `from` itself, ".." its parent, anything else the name of a child: "../Popup/Title". None if it isn't
// there.
Object* ObjectAt(Object* from, std::string_view path);
