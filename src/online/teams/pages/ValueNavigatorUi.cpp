/*
 * Steps through a list of texts with two buttons. SetValues, Select and Step each settle Index
 * first and then call Refresh, which alone writes the label and the state of both buttons.
 */
#include "online/teams/pages/ValueNavigatorUi.h"

DESCRIBE(ValueNavigatorUi, Index, prevBtn, nextBtn, text, mode, values, areKeys, SetValues, Value, MaxIndex, SelectPrev,
         SelectNext, Select)

void ValueNavigatorUi::OnAwake() {
  prevBtn->Clicked.Add(this, &ValueNavigatorUi::SelectPrev);
  nextBtn->Clicked.Add(this, &ValueNavigatorUi::SelectNext);
}

void ValueNavigatorUi::SetValues(std::vector<std::string> others) {
  values = std::move(others);
  Index = 0;
  Refresh();
}

void ValueNavigatorUi::Select(std::string_view value) {
  auto found = std::ranges::find(values, value);
  if (found != values.end()) Index = int(found - values.begin());
  Refresh();
}

void ValueNavigatorUi::Step(int by) {
  int count = int(values.size());
  // Adding count keeps the left side of % from going below zero: from 0 by -1 among 4 values it is
  // (0 - 1 + 4) % 4 = 3.
  Index = mode == NavigationMode::Loop ? (Index + by + count) % count : std::clamp(Index + by, 0, MaxIndex());
  Refresh();
}

void ValueNavigatorUi::Refresh() {
  if (areKeys) text->Key = Value();
  else text->Text = Value();
  prevBtn->IsUsable = mode == NavigationMode::Loop || Index > 0;
  nextBtn->IsUsable = mode == NavigationMode::Loop || Index < MaxIndex();
  for (auto& button : {prevBtn, nextBtn}) button->object->SetActive(button->IsUsable);
}
