// The interface: canvases, places in them, and what can be pressed.
#pragma once
#include "engine/Drawing.h"

// A place in the frame above it: its corners hang on anchors, parts of that frame. Sizes are in pixels of a 1080 wide
// screen. Layout runs after late updates; Area() lays out at once if it must.
class Frame : public Component {
 public:
  Vector2 AnchorMin{0.5f, 0.5f}, AnchorMax{0.5f, 0.5f};
  Vector2 Offset;  // of the pivot from the anchors
  Vector2 Size;    // added to what the anchors span
  Vector2 Pivot{0.5f, 0.5f};
  ::Area Area() const;  // around the object's own place
  ::Area AreaOnScreen() const;

 protected:
  Frame* AsFrame() final { return this; }
  friend class Layout;
  ::Area area;
};

// The frame of a whole screen, as the camera that shows it sees it.
class Canvas : public Frame {
 public:
  bool IsInSafeArea = false;
};

class Mask : public Component {};  // what is below shows only within this object's frame

// Lays out its children one after another, or in a grid.
class Stack : public Component {
 public:
  enum class Direction { Down, Right };
  enum class Side { Start, Center, End };
  Direction Goes = Direction::Down;
  int Columns = 1;  // of a grid; of its rows when it goes right
  Vector2 Spacing;
  Area Padding;  // min: left and bottom, max: right and top
  Side Align = Side::Center;
  bool FitsSize = false;                         // its frame takes the size of what is in it
  bool FillsWidth = false, FillsHeight = false;  // children share the room by their StackItem's weight
};
class StackItem : public Component {  // on a child; without one a child counts with its own size
 public:
  bool IsIgnored = false;
  float Weight = 1;
};

// Takes touches. What it covers gets none.
class Touchable : public Component {
 public:
  bool IsUsable = true;
  Vector2 MoreRoom;                    // that its frame or picture grows by for fingers
  Event<> Pressed, Released, Clicked;  // released also when the finger left it; clicked only when it didn't
  Event<void(Vector2 screen)> DragBegan, Dragged, DragEnded;
  void Click();  // as a finger would, if it is usable and seen

 protected:
  friend class Fingers;
  virtual void OnClicked() {}  // before the handlers
};

class Button : public Touchable {  // sinks a little while pressed
 public:
  float PressedScale = 0.94f;
  ::Sound Sound;
};
class Toggle : public Button {
 public:
  bool IsOn = false;
  Ref<Object> ShownWhenOn, ShownWhenOff;
  Event<void(bool isOn)> Changed;
  void Set(bool isOn);

 private:
  void OnClicked() override;
};
class Slider : public Touchable {
 public:
  float Value = 0, Min = 0, Max = 1;
  bool IsWhole = false;
  Ref<Picture> Fill;
  Ref<Object> Knob;
  Event<void(float value)> Changed;
  void Set(float value);
};
class TextField : public Touchable {  // opens the device's keyboard
 public:
  std::string Text;
  int MaxLength = 0;  // in letters; 0: any
  Ref<Label> Shown, Hint;
  Event<void(std::string text)> Changed, Ended;
  void Set(std::string text);
  bool IsWriting() const;
};
class ScrollView : public Touchable {  // its first child is what is scrolled
 public:
  bool IsHorizontal = false, IsVertical = true, IsElastic = true;
  float Friction = 0.135f;   // part of the speed that is left after a second
  Vector2 Position() const;  // (0, 0) left and bottom, (1, 1) right and top
  void SetPosition(Vector2 position);
  Event<void(Vector2 position)> Moved;
  Ref<Frame> Content() const;
};
// A view of many entries in few rows, which are made once and used again: whoever listens fills them.
class ScrollList : public ScrollView {
 public:
  Template Row;
  float RowHeight = 0;  // 0: the row's own
  Vector2 Spacing;
  Event<void(Ref<Object> row, int index)> RowNeeded;
  void Refill(int count, int firstShown = 0);
  int Count() const;
  Ref<Object> RowAt(int index) const;  // none while it is out of sight
};
