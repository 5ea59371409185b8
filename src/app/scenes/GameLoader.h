// The first screen: shows how far the game has come with loading, and opens it.
#pragma once
#include "engine/Component.h"

class GameLoader : public Component {
 public:
  std::string Opens;      // the scene that comes next
  float LongestWait = 5;  // seconds; what comes from the network later is used as it comes
  Ref<Frame> Bar;         // grows to the width of what it lies in
  Ref<Label> Percent, Level;

 private:
  void OnAwake() override;
  void OnStart() override;
  Routine Load();
  void Show(float part);
  float shown = 0;
};
