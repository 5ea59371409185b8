// The tabs over a page's panel. The chosen one opens the panel, the others lie behind it; hidden ones leave no gap.
#pragma once
#include "engine/Interface.h"
#include "engine/Text.h"

struct TabHeadStyle {
  Sprite Back;
  float Foot = 0;      // pixels that reach below the panel's upper edge
  float Rise = 0;      // and above it
  float MoreRoom = 0;  // wider than the others, where there are more than two
  float Sinks = 0;     // what is on it
  std::string Font;
  ::Color Color, Outline;
};

class TabHeadStyleChanger : public Component {  // on the frame of the panel
 public:
  void ChangeStyle(Ref<Object> chosen);

 private:
  void OnLateUpdate() override;
  void Place(const TabHeadStyle& style, Ref<Object> head, float left, float width) const;

  std::vector<Ref<Object>> heads;  // from left to right, each with a Text
  Ref<Object> panel;               // beside them
  TabHeadStyle defaultStyle, specialStyle;
  float Margin = 76, Spacing = 19;
  Ref<Object> chosen;
  float placedIn = 0;  // a panel of this width
};
