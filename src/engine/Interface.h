// The interface: canvases, places in them, and what can be pressed.
#pragma once
#include "engine/Drawing.h"

// Where in a frame something hangs: a point of it, or a part that it stretches with. In data in words, "Top", "Left
// Bottom", "Wide Top" (as wide as the frame), "High Right", "Fill", or as two corners [[0, 0], [0.5, 1]].
struct Anchor {
  Vector2 min{0.5f, 0.5f}, max{0.5f, 0.5f};
  Anchor() = default;
  Anchor(Vector2 min, Vector2 max) : min(min), max(max) {}
  Anchor(const char* words) : Anchor(FromText(words)) {}
  static Anchor FromText(std::string_view words);
};

// A place in the frame of the object above it; where there is none, its size counts from that object's place. Sizes are
// in pixels of a 1080 wide screen.
//
// Layout runs after late updates. It moves the object only when this place changes: tweens and scripts can lead the
// object away in between, and SetLocalPosition(Home()) brings it back. It stays as far away when the window is resized.
class Frame : public Component {
 public:
  ::Anchor Anchor;
  Vector2 Offset;  // of the pivot from the anchor
  // Added to what the anchor spans: "Fill" with [-48, -48] leaves 24 at each side. A width or height that comes to 0
  // follows from the object's picture.
  Vector2 Size;
  Vector2 Pivot{0.5f, 0.5f};
  ::Area Area() const;  // around the object's own place; laid out at once if it must
  ::Area AreaOnScreen() const;
  Vector2 Home() const;  // the local position that layout gives to its object

 protected:
  friend class Layout;
  Frame* AsFrame() final { return this; }
  void OnEnabled() override;
  ::Area area;
  Vector2 home;
  int pass = 0;  // of the layout that saw it last; 0: none yet
  bool isListed = false;
};

// The frame of a whole screen, as the camera that shows it sees it. Below it one unit is a pixel.
class Canvas : public Frame {
 public:
  Ref<::Camera> Camera;  // the only one that shows it and all below; none: every one that shows their layers
  bool IsInSafeArea = false;
  float LeastHeight = 0;  // a lower screen, as a tablet's, shows all smaller, so that this much fits
};

class Mask : public Component {};  // what is below shows, and takes touches, only within this object's frame

// Lays out its children within its frame, one after another or in a grid. Hidden ones leave no gap. A child without a
// frame counts with the size of its picture or text.
class Stack : public Component {
 public:
  enum class Direction { Down, Right };
  Direction Goes = Direction::Down;
  int Columns = 1;  // of a grid that goes down; its rows when it goes right
  Vector2 Spacing;
  Area Padding;                                  // min: left and bottom, max: right and top
  ::Anchor Align;                                // of all in the frame, and of each in its cell
  bool FillsWidth = false, FillsHeight = false;  // children take all room, shared by their StackItem's weight
  bool FitsSize = false;                         // its frame takes the size of what is in it, where that doesn't fill

 private:
  friend class Layout;
  struct Placed {
    int child = 0;
    Vector2 at;
    bool operator==(const Placed&) const = default;
  };
  std::vector<Placed> placed;  // those without a frame
};
class StackItem : public Component {  // on a child
 public:
  bool IsIgnored = false;
  float Weight = 1;  // 0: keeps its own size
};

// Takes touches, within its frame or picture. What it covers gets none. A finger that moves away drags: this, or the
// first thing above it in the tree that can be dragged that way.
class Touchable : public Component {
 public:
  bool IsUsable = true;
  Vector2 MoreRoom;                    // that it takes on each side beyond what is seen
  Ref<Object> InPlaceOf;               // what it lies over, unseen, to take its taps
  Event<> Pressed, Released, Clicked;  // released also when the finger left it; clicked only when it didn't
  Event<void(Vector2 screen)> DragBegan, Dragged, DragEnded;
  void Click();  // as a finger would, if it is usable and seen
  bool IsPressed() const { return isPressed; }

 protected:
  friend class Fingers;
  friend class TouchSearch;
  bool Hears() const;                       // it is usable, and in nothing that is deaf
  virtual bool CanDrag(Vector2 way) const;  // by default if anybody listens
  virtual void OnHeld(bool /*isHeld*/) {}   // a finger is on it, or on something in it
  virtual void OnPressed(Vector2 /*screen*/) {}
  virtual void OnClicked() {}
  virtual void OnDragBegan(Vector2 /*screen*/) {}
  virtual void OnDragged(Vector2 /*screen*/) {}
  virtual void OnDragEnded() {}
  Vector2 ToLocal(Vector2 screen) const;
  float sunk = 1;  // its scale while pressed; touches count as if it were at rest

 private:
  void Press(Vector2 screen);
  void Release();
  void BeginDrag(Vector2 screen);
  void Drag(Vector2 screen);
  void EndDrag(Vector2 screen);
  bool Has(Vector2 local) const;
  Touchable* AsTouchable() final { return this; }
  bool isPressed = false;
};

class Button : public Touchable {  // sinks a little while pressed, unless something else changes its size
 public:
  float PressedScale = 0.94f;
  ::Sound Sound;

 protected:
  void OnClicked() override { Sound.Play(); }

 private:
  void OnUpdate() override;
  void OnDisabled() override;
  void SetSunk(float scale);
  Vector2 atRest;
  float before = 1, moved = 0;  // how far it was sunk when it last turned, and for how many seconds it has moved since
  bool wasPressed = false;
};
class Toggle : public Button {
 public:
  bool IsOn = false;
  Ref<Object> ShownWhenOn, ShownWhenOff;
  Event<void(bool isOn)> Changed;
  void Set(bool isOn);

 private:
  void OnEnabled() override;
  void OnLateUpdate() override { Show(); }
  void OnClicked() override;
  void Show();
};
class Slider : public Touchable {  // from left to right
 public:
  float Value = 0, Min = 0, Max = 1;
  bool IsWhole = false;
  Ref<Picture> Fill;
  Ref<Object> Knob;
  Event<void(float value)> Changed;
  void Set(float value);

 private:
  void OnLateUpdate() override;
  void OnPressed(Vector2 screen) override { SetAt(screen); }
  void OnDragged(Vector2 screen) override { SetAt(screen); }
  bool CanDrag(Vector2 way) const override;
  void SetAt(Vector2 screen);
};
class TextField : public Touchable {  // opens the device's keyboard; one at a time
 public:
  std::string Text;
  int MaxLength = 0;       // in letters; 0: any
  Ref<Label> Shown, Hint;  // the hint is there while the text is empty
  Event<void(std::string text)> Changed, Ended;
  void Set(std::string text);
  void Begin();
  void End();
  bool IsWriting() const;

 private:
  friend class Fingers;
  void OnLateUpdate() override;
  void OnDisabled() override { End(); }
  void OnClicked() override { Begin(); }
  void Write(std::string_view letters);
  void Erase();
};

// A view onto something larger, its first child. Put a Mask beside it. It begins at the left and top; set another
// position at any time.
class ScrollView : public Touchable {
 public:
  bool IsHorizontal = false, IsVertical = true, IsElastic = true;
  bool IsPaged = false;      // comes to rest only where a page as large as the view is whole
  float Friction = 0.135f;   // part of the speed that is left after a second
  Vector2 Position() const;  // (0, 0) left and bottom, (1, 1) right and top
  void SetPosition(Vector2 position);
  Event<void(Vector2 position)> Moved;
  Ref<Frame> Content() const;

 protected:
  void OnLateUpdate() override;

 private:
  bool CanDrag(Vector2 way) const override;
  void OnHeld(bool isHeld) override;
  void OnDragBegan(Vector2 screen) override;
  void OnDragged(Vector2 screen) override;
  void OnDragEnded() override;
  Area Places() const;
  void Glide(float Vector2::*axis, float seconds);
  Vector2 speed, grip;           // grip: from the finger to the content
  Vector2 before, told{-1, -1};  // where the content was in the last frame, and the position that was told last
  Vector2 page{0, 1};            // the position that a paged one heads for
  bool isBegun = false, isHeld = false, isDragged = false;
};

// A list of many entries in few rows, which are made once and used again: whoever listens to RowNeeded fills them.
class ScrollList : public ScrollView {
 public:
  Template Row;
  float RowHeight = 0;  // 0: the row's own
  float Spacing = 0;
  Event<void(Ref<Object> row, int index)> RowNeeded;
  void Refill(int count, int firstShown = 0);  // below zero: stays where it is
  int Count() const { return count; }
  Ref<Object> RowAt(int index) const;  // none while it is out of sight

 private:
  void OnLateUpdate() override;
  Ref<Frame> MakeRow();
  void ShowRows();
  struct Used {
    Ref<Frame> row;
    int index;  // below zero: free
  };
  std::vector<Used> rows;
  int count = 0;
  float height = 0;  // of a row
};
