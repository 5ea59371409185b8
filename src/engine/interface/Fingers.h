// Touches and keys on their way from the device to what they hit. Tests and scenarios come the same way.
#pragma once
#include "engine/Input.h"
#include "engine/Interface.h"

union SDL_Event;

enum class Key { Back, Enter, Erase };

class Fingers {
 public:
  Fingers();

  // What happens before the next frame. Places are on the screen, 1080 wide; the mouse is finger 0.
  void Press(int finger, Vector2 screen) { events.push_back({Event::Press, finger, screen, {}, {}}); }
  void Move(int finger, Vector2 screen) { events.push_back({Event::Move, finger, screen, {}, {}}); }
  void Release(int finger, Vector2 screen) { events.push_back({Event::Release, finger, screen, {}, {}}); }
  void Press(Key key) { events.push_back({Event::Strike, 0, {}, key, {}}); }
  void TurnWheel(float pixels) { wheelWay += pixels; }  // the mouse's, where it points; upwards is more
  void Write(std::string letters) { events.push_back({Event::Write, 0, {}, {}, std::move(letters)}); }
  void Take(const SDL_Event& event);  // from the device; what isn't input is left alone

  void Deliver();  // what has come since the last frame

 private:
  friend class Pointer;
  friend class Screen;
  friend class TextField;
  friend class Wheel;
  struct Event {
    enum Kind { Press, Move, Release, Strike, Write } kind;
    int finger;
    Vector2 at;
    Key key;
    std::string letters;
  };
  struct Finger {
    int number = 0;
    Vector2 start, position, moved;
    Pointer::Touch::Phase phase = Pointer::Touch::Began;
    bool isOverInterface = false, isGone = false;
    Ref<Touchable> touched, dragged;    // what it came down on, and what it drags since
    std::vector<Ref<Touchable>> above;  // those in which that lies, itself first
  };
  Finger* Find(int number);
  Finger* First();
  bool MustWait(const Event& event);
  bool IsMeantForWhatWas(Vector2 screen) const;
  void Handle(const Event& event);
  void Begin(Finger& finger);
  void Continue(Finger& finger);
  void TryToDrag(Finger& finger);
  void End(Finger& finger);
  void LetGo(Finger& finger);
  void FollowWheel();
  static bool ScrollsAt(Vector2 screen);
  void LetGoOfHidden();
  void LetGoOfAll();

  struct {
    Vector2 at;
    double time = -1;  // when the finger went up
    Ref<Touchable> clicked;
    bool hadClick = false, isAnswered = false;
  } tap;  // the last one that counted
  std::vector<Event> events;
  std::vector<Finger> fingers;
  Ref<TextField> writing;
  Vector2 pointer, window{1080, 1920};
  float wheelWay = 0, wheelLeft = 0;  // still to go; what no list has taken in this frame
  Area safePart{{0, 0}, {1, 1}};
  bool isEnabled = true, isBackPressed = false;
};
