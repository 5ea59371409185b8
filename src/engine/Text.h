// Texts on the screen, in the player's language.
#pragma once
#include "engine/Drawing.h"

// The key of a text in content/texts/. What is checked before the game ships finds those that don't exist.
class TextKey {
 public:
  TextKey() = default;
  TextKey(std::string key) : key(std::move(key)) {}
  TextKey(const char* key) : key(key) {}
  static TextKey FromText(std::string_view key) { return std::string(key); }
  const std::string& ToText() const { return key; }
  bool IsMissing() const;  // not in English either; an empty key isn't missing
  explicit operator bool() const { return !key.empty(); }
  friend bool operator==(const TextKey&, const TextKey&) = default;

 private:
  std::string key;
};

// Fits its text into the Frame of its object, or into Width and RoomHeight, or takes as much room as it needs.
class Label : public Drawn {
 public:
  enum class Side { Left, Center, Right };
  enum class Height { Top, Middle, Bottom };
  std::string Text;            // shown as it is
  TextKey Key;                 // or the text of this key in the player's language, {0} filled with Text
  std::string Font = "Title";  // one of content/settings.json
  float Size = 40;             // in pixels of a 1080 x 1920 screen, below a canvas or not
  float MinSize = 28;
  bool AutoSize = false;  // Size becomes as large as fits, up to MaxSize; right at the end of the frame
  float MaxSize = 120;
  bool Wraps = true;                // into lines of like length, if they are centered
  float Width = 0, RoomHeight = 0;  // in the same pixels; 0: endless
  Side Align = Side::Center;
  Height VerticalAlign = Height::Middle;
  float LineHeight = 1;            // times the font's own
  ::Color ColorBelow{1, 1, 1, 0};  // of the letters' feet; transparent: like Color
  ::Color Outline{0, 0, 0, 0};
  float OutlineWidth = 0.07f;  // of the size, but at least 4 pixels
  bool HasShadow = true;       // the outline once more, a little below

  Vector2 TextSize();         // in the same pixels, of what is to be shown now
  Area TextArea();            // where it stands, seen from the object
  std::string Shown() const;  // what can be read
  void Fit();                 // now, not at the end of the frame

 private:
  void OnEnabled() override;
  void OnDisabled() override;
  void Draw(Painter& painter) override;
  Area Room() const;
  std::shared_ptr<class TextLayout> layout;
};

// The texts of the player's language, from content/texts/LANGUAGE.json; English stands in for missing ones.
class Texts {
 public:
  static std::string Get(std::string_view key);  // "TEXT_NOT_FOUND (key)" if there is none
  static bool Has(std::string_view key);
  static std::string Language();                // "English"
  static void SetLanguage(std::string name);    // one without a file gives English; labels follow in the same frame
  static std::vector<std::string> Languages();  // English first
  static std::vector<std::string> Keys();
  static inline Event<> LanguageChanged;
};
