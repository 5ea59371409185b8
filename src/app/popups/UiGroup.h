// Parts of a popup of which one shows at a time, chosen by a value: the texts of the no-internet popup, for instance.
// Derive a group and a member for your enumeration and describe them, the member with `option`.
#pragma once
#include "engine/Component.h"

template <class T> class UiMember;

template <class T> class UiGroup : public Component {
 public:
  Ref<Object> ActiveMember;  // the one that shows

  void EnableSingleMember(T option) {
    FindMembers();
    ActiveMember = {};
    for (auto& member : _members) {
      bool isChosen = member->option == option;
      member->object->SetActive(isChosen);
      if (isChosen) ActiveMember = member->object;
    }
    if (!ActiveMember) Log::Error("{0} has no part for {1}", object->Name, option);
  }
  void DisableAllMembers() {
    FindMembers();
    for (auto& member : _members) member->object->SetActive(false);
    ActiveMember = {};
  }

 private:
  void OnAwake() override { FindMembers(); }
  void FindMembers() {
    if (_members.empty()) _members = object->template GetAllInChildren<UiMember<T>>();
    for (auto& member : _members) member->parent = this;
  }
  std::vector<Ref<UiMember<T>>> _members;
};

template <class T> class UiMember : public Component {
 public:
  T option{};
  Ref<UiGroup<T>> parent;
  void Enable() { Enable(option); }
  void Enable(T other) { parent->EnableSingleMember(other); }
};
