/*
 * Finds a label's size by switching AutoSize on just for Fit().
 */
#include "foundation/text/TextFit.h"

DESCRIBE(AutoSizeTextOnce, targetMinLength)

void ResizeText(Label& label) {
  label.AutoSize = true;
  label.Fit();
  label.AutoSize = false;
}

void SetTextAndResizeOnce(Label& label, std::string text) {
  label.Text = std::move(text);
  if (label.AutoSize) ResizeText(label);
}

static int LetterCount(std::string_view text) {
  // In UTF-8 the further bytes of a letter look like 10xxxxxx and are skipped.
  auto startsLetter = [](char byte) { return (byte & 0xc0) != 0x80; };
  return int(std::count_if(text.begin(), text.end(), startsLetter));
}

void AutoSizeTextOnce::OnStart() {
  auto label = Get<Label>();
  int missing = std::max(0, targetMinLength - LetterCount(label->Shown()));
  auto text = label->Text;
  // For measuring only: "12" with a targetMinLength of 5 gets three more letters, taken away again
  // below.
  label->Text += std::string(std::size_t(missing), 'W');
  ResizeText(*label);
  label->Text = text;
}
