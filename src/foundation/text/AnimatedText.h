// Short messages that rise and fade: "Lives are full". There is one at a time; the next takes its place.
//
//   AnimatedTextProvider::Instance->DisplayLocalized("livesFull", button->Position());
#pragma once
#include "engine/Text.h"

class AnimatedText : public Component {
 public:
  std::string Text() const { return text->Text; }
  void SetText(std::string words) { text->Text = std::move(words); }
  float duration = 1;  // seconds from each enabling until it disables itself

 private:
  void OnEnabled() override;
  void OnLateUpdate() override;
  void Apply(float part);

  Ref<Label> text;
  Curve yOffsetOverTime, opacityOverTime;  // from 0 to 1
  float time = 0;
};

class AnimatedTextProvider : public LastingSingleton<AnimatedTextProvider> {
 public:
  void Display(std::string text) { Show(std::move(text), startPosition); }  // where the provider was made
  void Display(std::string text, Vector2 position) { Show(std::move(text), GetOffSetPosition(position)); }
  void DisplayLocalized(TextKey key) { Display(Texts::Get(key.ToText())); }
  void DisplayLocalized(TextKey key, Vector2 position) { Display(Texts::Get(key.ToText()), position); }
  // Just above it, where neither a finger nor the keyboard hides it.
  void DisplayOver(std::string text, Vector2 position) { Show(std::move(text), {startPosition.x, position.y + 1.2f}); }
  Vector2 GetOffSetPosition(Vector2 position) const { return {startPosition.x, position.y + offsetValue}; }

 private:
  void OnAwake() override {
    startPosition = object->Position();
    animatedText->SetEnabled(false);  // there is nothing to say yet
  }
  void Show(std::string text, Vector2 position);

  Ref<AnimatedText> animatedText;
  float offsetValue = 3;  // so far above a given position
  Vector2 startPosition;
};
