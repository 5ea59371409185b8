// One of several values, chosen by two arrows.
#pragma once
#include "engine/Interface.h"
#include "engine/Text.h"

enum class NavigationMode { Clamp, Loop };  // stops at both ends, or goes round

class ValueNavigatorUi : public Component {
 public:
  int Index = 0;
  void SetValues(std::vector<std::string> others);  // and chooses the first
  const std::vector<std::string>& Values() const { return values; }
  const std::string& Value() const { return values.at(std::size_t(Index)); }
  int MaxIndex() const { return int(values.size()) - 1; }
  void SelectPrev() { Step(-1); }
  void SelectNext() { Step(1); }
  void Select(std::string_view value);  // stays where it is if there is no such value

 private:
  void OnAwake() override;
  void OnEnabled() override { Refresh(); }
  void Step(int by);
  void Refresh();

  Ref<Button> prevBtn, nextBtn;
  Ref<Label> text;
  NavigationMode mode = NavigationMode::Clamp;
  std::vector<std::string> values;
  bool areKeys = false;  // of texts
};
