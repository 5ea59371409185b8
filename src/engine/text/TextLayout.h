// Where the letters of a label stand. Made anew only when what it was made from has changed.
#pragma once
#include "engine/Text.h"
#include "engine/text/ShapedText.h"
#include "engine/text/TextMesh.h"

// The label's members that its layout hangs on, as references or as values.
inline auto AskedBy(const Label& l) {
  return std::tie(l.Text, l.Key, l.Font, l.Size, l.MinSize, l.AutoSize, l.MaxSize, l.Wraps, l.Align, l.VerticalAlign,
                  l.LineHeight);
}
template <class... T> std::tuple<T...> ValuesOf(std::tuple<const T&...>);

class TextLayout {
 public:
  bool IsStill(const Label& label, Area room) const;  // right for what the label asks for now
  void Make(Label& label, Area room);                 // sets the size of one that sizes itself

  Area around;  // where the text stands, seen from its object, in pixels of a 1080 wide screen
  TextMesh mesh;

 private:
  void Wrap(const Label& label, float size, Vector2 room);
  void EvenOut();  // as many lines, but of like length: no word is left alone on the last one
  bool Fits(const Label& label, float size, Vector2 room);
  float LargestFitting(const Label& label, Vector2 room);
  void Place(const Label& label, Area room);

  decltype(ValuesOf(AskedBy(std::declval<const Label&>()))) asked;
  Area room;
  int language = -1;
  float lineHeight = 0;  // a part of the size
  const Font* font = nullptr;
  ShapedText text;
  ShapedText::Lines lines;
};
