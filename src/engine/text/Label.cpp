#include "engine/interface/Layout.h"
#include "engine/text/Labels.h"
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
  if (auto* frame = Layout::FrameOf(*object)) return frame->Area();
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

static float ScaleOnScreen(Ref<Object> object, float unit) {  // of the label's pixels
  constexpr float usual = 100;                                // pixels to a metre
  auto camera = Camera::Of(object);
  float metre = camera ? Distance(camera->ToScreen({1, 0}), camera->ToScreen({0, 0})) : usual;
  auto scale = object->Scale();
  return std::max(std::abs(scale.x), std::abs(scale.y)) * unit * metre;
}

// The size in which letters are drawn on their pages, in pixels of the device: the one in which they are seen. Labels
// that pop up or breathe keep that of their rest, and others that are scaled share few sizes.
static int SizeOnPages(float size, float scale, float screenScale) {
  bool isNearRest = scale > 0.55f && scale < 1.1f;
  if (isNearRest) scale = 1;
  float pixels = std::clamp(size * scale * screenScale, 8.0f, float(GlyphPages::LargestLetter));
  int step = isNearRest ? 1 : pixels <= 48 ? 4 : pixels <= 96 ? 8 : 16;
  return int(std::ceil(pixels / float(step) - 0.01f)) * step;
}

void Label::Draw(Painter& painter) {
  Fit();
  if (!(Size > 0)) return;
  constexpr float screenWidth = 1080, thinnestOutline = 4, shadowPart = 0.05f;
  TextLook look;
  look.size = Size;
  look.unit = painter.Pixel();
  look.capitals = ::Font::Named(Font).CapHeight() * Size;
  look.sizeOnPages = SizeOnPages(Size, ScaleOnScreen(object, look.unit), painter.device.Size().x / screenWidth);
  look.color = {Color.r, Color.g, Color.b, 1};
  look.colorBelow = ColorBelow.a > 0 ? ColorBelow : look.color;
  look.outline = Outline;
  if (Outline.a > 0) look.outlineWidth = std::max(OutlineWidth * Size, thinnestOutline);
  if (HasShadow) look.shadow = shadowPart * Size;
  painter.SetColor(White.Faded(Color.a));  // the outline has a colour of its own
  layout->mesh.Draw(painter, look);
}
