// Shows a text of the player's language on the label beside it, filled with what the game has to say. A label whose
// text needs at most one value and no plural does with its own Key.
//
//   lives->UpdateText(3);               // "{0} Life/{0} Lives" becomes "3 Lives"
//   title->UpdateText(teamName, rank);  // "{0} is number {1}"
#pragma once
#include <optional>

#include "engine/Text.h"

class Localization : public Component {
 public:
  TextKey localizedTextKey;
  bool keepAutoSizeOn = false;  // otherwise each new text is given the size that fits, which then stays
  bool formatKey = false;       // the text has a place for `format`
  std::string format;

  std::string LocalizedText() const { return Texts::Get(localizedTextKey.ToText()); }
  void UpdateText();  // with the last amount, if there was one
  void UpdateText(std::integral auto amount) { ShowAmount(int(amount)); }
  template <class... T> void UpdateText(const Printed& first, const T&... more) {
    Show(Format(LocalizedText(), first, more...));
  }
  void ByPassUpdateOnce() { isUpdated = false; }  // it is translated again when it is next enabled

 private:
  void OnEnabled() override;
  void ShowAmount(int newAmount);
  void Show(std::string text);

  bool isUpdated = false;
  std::optional<int> amount;
};
