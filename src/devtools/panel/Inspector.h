// Lists what a class or an object has: its members, to be changed, and its operations, to be called. So whatever is
// described in code needs no window of its own for testers.
#pragma once
#include "engine/Inspect.h"
#include "engine/View.h"

class MemberRow : public Component {
 public:
  void Show(Inspected::Member what);

 private:
  void OnAwake() override;
  void Write(std::string text);
  Inspected::Member member;
  Ref<Label> title;
  Ref<TextField> field;
};

class OperationRow : public Component {
 public:
  // In data:
  std::string shows;  // "Chest.AddCoins"
  std::string asks;   // what to write there, "number of coins"; else of which kind it is
  void Show(Inspected::Operation what);
  void Call();  // with the field's words as its arguments

 private:
  void OnStart() override;
  Inspected::Operation operation;
  Ref<Label> title, hint, answer;
  Ref<TextField> field;
};

class Inspector : public Component {
 public:
  std::string shown;  // the name of a class or an object; what data name here is listed whenever this comes up
  void Show(std::string name);
  void Refresh();  // the members' values, as they are now

 private:
  void OnEnabled() override;
  void List();

  std::string listed;
  Ref<Object> rows;
  Template memberRow, operationRow;
};
