// What the local stand-ins of all outside services share. Scenarios and the developers' panel set the members; each
// stand-in remembers them, and its own described ones, from one run of the game to the next.
#pragma once
#include "engine/Describe.h"
#include "engine/Task.h"

class StandIn {
 public:
  float Delay = 0.05f;     // seconds before each answer
  bool IsOffline = false;  // this service alone; LocalConnectivity.IsOffline is for the whole device
  bool Refuses = false;    // its answer is no: a purchase is cancelled, there is no ad
  std::string FailsWith;   // an error's message; none: it works

 protected:
  explicit StandIn(std::string name) : name(std::move(name)) {}

  std::string Problem() const;  // why it can't answer now; "" if it can
  Task<> Answer() const;        // after the delay; fails if there was a problem

  // For the constructor; then whenever something has changed that a crash may not undo, and for the destructor.
  template <class T> void Recall(T* self) { Recall(self, TypeOf<T>::Get()); }
  template <class T> void Remember(const T* self) const { Remember(self, TypeOf<T>::Get()); }

 private:
  void Recall(void* self, const TypeData& type);
  void Remember(const void* self, const TypeData& type) const;
  std::string name;
};
