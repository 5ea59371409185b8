#include "engine/Interface.h"
#include "engine/text/Labels.h"
#include "engine/text/Language.h"
#include "engine/text/TextLayout.h"

DESCRIBE(Label, Text, Key, Font, Size, MinSize, AutoSize, MaxSize, Wraps, Width, RoomHeight, Align, VerticalAlign,
         LineHeight, ColorBelow, Outline, OutlineWidth, HasShadow, TextSize, TextArea, Shown, Fit)

static std::vector<Label*>& Active() {
  static std::vector<Label*> labels;
  return labels;
}
std::span<Label* const> Labels::All() { return Active(); }
void Labels::Fit() {
  for (auto* label : Active()) label->Fit();
}
void Label::OnEnabled() { Active().push_back(this); }
void Label::OnDisabled() { std::erase(Active(), this); }

std::string Label::Shown() const { return Key ? Format(Texts::Get(Key.ToText()), Text) : Text; }

Area Label::Room() const {
  for (auto* component : object->RawComponents())
    if (auto* frame = component->AsFrame()) return frame->Area();
  Vector2 half = Vector2{Width, RoomHeight} * 0.5f;
  return {half * -1, half};
}

void Label::Fit() {
  if (!layout) layout = std::make_shared<TextLayout>();
  if (auto room = Room(); !layout->IsStill(*this, room)) layout->Make(*this, room);
}

Vector2 Label::TextSize() { return TextArea().Size(); }
Area Label::TextArea() {
  Fit();
  return layout->around;
}

// How large letters are drawn before they are scaled, in pixels of the device. Few sizes for many labels: those that
// pop up or breathe keep theirs.
static int SizeOfCells(float size, Vector2 scaled, float screenScale) {
  float scale = std::max(std::abs(scaled.x), std::abs(scaled.y));
  if (scale > 0.55f && scale < 1.1f) scale = 1;
  float pixels = std::clamp(size * scale * screenScale, 8.0f, float(GlyphPages::LargestLetter));
  int step = pixels <= 48 ? 4 : pixels <= 96 ? 8 : 16;
  return int(std::ceil(pixels / float(step) - 0.01f)) * step;
}

void Label::Draw(Painter& painter) {
  Fit();
  if (Size <= 0) return;
  constexpr float screenWidth = 1080, thinnestOutline = 4, shadowPart = 0.05f;
  TextLook look;
  look.size = Size;
  look.unit = painter.Pixel();
  look.capitals = ::Font::Named(Font).CapHeight() * Size;
  look.sizeOnScreen = SizeOfCells(Size, object->Scale(), painter.device.Size().x / screenWidth);
  look.color = Color;
  look.colorBelow = ColorBelow.a > 0 ? ColorBelow : Color;
  look.outline = Outline;
  if (Outline.a > 0) look.outlineWidth = std::max(OutlineWidth * Size, thinnestOutline);
  if (HasShadow) look.shadow = shadowPart * Size;
  layout->mesh.Draw(painter, look);
}
