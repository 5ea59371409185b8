/*
 * Tests active labels for what a player could read, by walking from the label up to the root and
 * then measuring it through the camera. Both public functions share this test and make the cheaper
 * check of the text first.
 */
#include "engine/text/Readable.h"

#include "engine/Input.h"
#include "engine/Interface.h"
#include "engine/text/Labels.h"

static constexpr float faintest = 0.3f;        // opacity
static constexpr float smallest = 8;           // size on the screen
static constexpr float metersOfPixel = 0.01f;  // where there is no canvas

static bool IsReadable(Label& label) {
  auto camera = Camera::Of(label.object);
  if (!camera) return false;

  float opacity = label.Color.a;
  Area seen{{0, 0}, Screen::Size()};
  bool isOnCanvas = false;
  // Begins at the label's own object, so a group or mask there counts too. Opacity is a product: a
  // color of 0.8 under groups of 0.5 and 0.5 gives 0.2, below the limit.
  for (auto above = label.object; above; above = above->Parent()) {
    if (auto group = above->Get<Group>()) opacity *= group->Alpha;
    auto frame = above->Get<Frame>();
    if (frame && above->Get<Mask>()) seen = seen.Within(frame->AreaOnScreen());
    if (above->Get<Canvas>()) isOnCanvas = true;
  }

  float unit = isOnCanvas ? 1 : metersOfPixel;
  auto onScreen = [&](Vector2 place) { return camera->ToScreen(label.object->ToWorld(place * unit)); };
  Area text = label.TextArea();
  float size = Distance(onScreen({0, 0}), onScreen({0, label.Size}));
  // Only the center has to be in sight, so a text that is partly clipped can still count.
  return opacity >= faintest && size >= smallest && seen.Has(onScreen(text.Center()));
}

std::vector<Ref<Object>> ObjectsToRead(std::string_view text) {
  std::vector<Ref<Object>> found;
  for (auto* label : Labels::All())
    if (label->Shown() == text && IsReadable(*label)) found.push_back(label->object);
  return found;
}

std::vector<std::string> ReadableTexts() {
  std::vector<std::string> texts;
  for (auto* label : Labels::All())
    if (auto text = label->Shown(); !text.empty() && IsReadable(*label)) texts.push_back(std::move(text));
  return texts;
}
