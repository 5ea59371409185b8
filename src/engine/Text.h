// Texts on the screen, in the player's language.
#pragma once
#include "engine/Drawing.h"

// Fits its text into the Frame of its object, or into Width and Height, or takes as much room as it needs.
class Label : public Drawn {
 public:
  enum class Side { Left, Center, Right };
  enum class Height { Top, Middle, Bottom };
  std::string Text;            // shown as it is
  std::string Key;             // or the text of this key in the player's language, {0} filled with Text
  std::string Font = "Title";  // one of content/settings.json
  float Size = 40;             // in pixels of a 1080 x 1920 screen, below a canvas or not
  float MinSize = 28;
  bool AutoSize = false;  // Size becomes as large as fits, up to MaxSize; right at the end of the frame
  float MaxSize = 120;
  bool Wraps = true;
  float Width = 0, RoomHeight = 0;
  Side Align = Side::Center;
  Height VerticalAlign = Height::Middle;
  float LineHeight = 1;            // times the font's own
  ::Color ColorBelow{1, 1, 1, 0};  // of the letters' feet; transparent: like Color
  ::Color Outline{0, 0, 0, 0};
  float OutlineWidth = 0.08f;  // of the size
  bool HasShadow = true;       // the outline once more, a little below

  Vector2 TextSize() const;   // as laid out now
  std::string Shown() const;  // what can be read
  void Fit();                 // now, not at the end of the frame

 private:
  void Draw(Painter& painter) override;
  friend class Layout;
  std::shared_ptr<struct TextLayout> layout;
};

// The texts of the player's language, from content/texts/LANGUAGE.json; English stands in for missing ones.
class Texts {
 public:
  static std::string Get(std::string_view key);  // "TEXT_NOT_FOUND (key)" if there is none
  static bool Has(std::string_view key);
  static std::string Language();  // "English"
  static void SetLanguage(std::string name);
  static std::vector<std::string> Languages();
  static inline Event<> LanguageChanged;
};
