/*
 * Keeps the chosen index and its caption in step, and builds the list of rows anew from the
 * options each time it is opened.
 */
#include "devtools/panel/Dropdown.h"

DESCRIBE(Dropdown, options, value, caption, list, row, Choose, Open)

void Dropdown::SetOptions(std::vector<std::string> texts, int chosen) {
  options = std::move(texts);
  value = chosen;
  caption->Text = Text();
}
void Dropdown::Choose(int index) {
  // With three options, 3 and -1 are ignored: the value stays and Changed isn't raised.
  if (index < 0 || index >= int(options.size())) return;
  value = index;
  caption->Text = Text();
  Changed.Raise(index);
}

void Dropdown::Close() {
  if (opened) opened->Destroy();
}
void Dropdown::Open() {
  // A list that is still open goes first, as opened can hold only one.
  Close();
  opened = list.Create({}, object->GetInParents<Canvas>()->object);
  opened->Get<Touchable>()->Clicked.Add(this, &Dropdown::Close);
  auto rows = opened->GetInChildren<ScrollView>()->Content()->object;
  for (int index = 0; index < int(options.size()); ++index) {
    auto button = row.Create<Button>({}, rows);
    button->object->GetInChildren<Label>()->Text = options[std::size_t(index)];
    button->Clicked.Add(this, [this, index] {
      Close();
      Choose(index);
    });
  }
}
