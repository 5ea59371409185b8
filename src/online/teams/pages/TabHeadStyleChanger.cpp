/*
 * Lays the active tabs side by side across the frame, with the chosen one in its own style.
 * ChangeStyle only changes the order and marks the layout as outdated; OnLateUpdate then places
 * the tabs, and does so again when the width changes.
 */
#include "online/teams/pages/TabHeadStyleChanger.h"

DESCRIBE(TabHeadStyle, Back, Foot, Rise, MoreRoom, Sinks, Font, Color, Outline)
DESCRIBE(TabHeadStyleChanger, heads, panel, defaultStyle, specialStyle, Margin, Spacing)

void TabHeadStyleChanger::ChangeStyle(Ref<Object> head) {
  chosen = head;
  placedIn = 0;
  // The panel goes to the end first and the head after it, which leaves the other heads before the
  // panel.
  panel->SetIndex(object->ChildCount() - 1);
  head->SetIndex(object->ChildCount() - 1);
}

void TabHeadStyleChanger::OnLateUpdate() {
  float room = Get<Frame>()->Area().Size().x;
  // A tab shown or hidden later is not noticed here; it takes ChangeStyle or a new width.
  if (room == placedIn || !chosen) return;
  placedIn = room;
  auto count = float(std::ranges::count_if(heads, [](auto& head) { return head->IsActive(); }));
  float more = count > 2 ? specialStyle.MoreRoom : 0;
  // With a room of 1000, three tabs, the default margins and a MoreRoom of 60, (1000 - 152 - 38 -
  // 60) / 3 gives 250, and 310 for the chosen one. The max avoids dividing by zero when no tab is
  // active.
  float width = (room - 2 * Margin - (count - 1) * Spacing - more) / std::max(count, 1.0f), left = Margin;
  for (auto& head : heads) {
    if (!head->IsActive()) continue;
    bool isChosen = head == chosen;
    float own = width + (isChosen ? more : 0);
    Place(isChosen ? specialStyle : defaultStyle, head, left, own);
    left += own + Spacing;
  }
}

void TabHeadStyleChanger::Place(const TabHeadStyle& style, Ref<Object> head, float left, float width) const {
  auto frame = head->Get<Frame>();
  frame->Offset = {left, -style.Foot};
  frame->Size = {width, style.Foot + style.Rise};
  head->Get<Picture>()->Sprite = style.Back;
  head->Child(0)->Get<Frame>()->Offset.y = style.Foot / 2 - style.Sinks;
  auto text = head->GetInChildren<Label>();
  constexpr float besideText = 115;  // its icon, and what keeps both from the tab's edges
  text->Width = width - style.MoreRoom - besideText;
  text->Font = style.Font;
  text->Color = style.Color;
  text->Outline = style.Outline;
}
