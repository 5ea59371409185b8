// On a text field for names, descriptions and searches: takes out at once what can't stand in them, and says so.
#pragma once
#include "engine/Interface.h"
#include "engine/Text.h"

class TypingFilter : public Component {
 public:
  TextKey notAllowedCharMsgKey = "This character is not supported!";

 private:
  void OnAwake() override;
  void OnTextChanged(std::string text);
};
