// Shows one of several texts. Pressed, it lists them all to choose from.
#pragma once
#include "engine/View.h"

class Dropdown : public Component {
 public:
  void SetOptions(std::vector<std::string> options, int chosen = 0);  // raises nothing
  const std::vector<std::string>& Options() const { return options; }
  int Value() const { return value; }
  std::string Text() const { return value < int(options.size()) ? options[std::size_t(value)] : ""; }
  void Choose(int index);
  void Open();
  bool Close();                    // whether it was open
  Event<void(int index)> Changed;  // also when the same is chosen again

 private:
  void OnDisabled() override { Close(); }
  Ref<Object> opened;  // the list, while it is there
  std::vector<std::string> options;
  int value = 0;
  Ref<Label> caption;
  Template list, row;
};
