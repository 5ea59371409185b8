// Clips that move, show and change the object and what is below it.
#pragma once
#include "engine/Component.h"

// States follow each other by triggers or when a clip ends. A trigger switches the state at once, whether or not there
// is art: the clip's length can then be read, also where the state has nothing but a length. A hidden animator goes
// back to the first state. What a clip has changed stays so until another one or the game changes it.
//
//   "Animator": { "States": [
//     { "Name": "Idle", "Loops": true, "Length": 2 },
//     { "Name": "Open", "Trigger": "Open", "Length": 0.5, "Next": "Idle",
//       "Moves": [{ "What": "Lid/Rotation", "Keys": [{}, { "time": 0.5, "value": 90 }] },
//                 { "What": "Shine/Picture.Color.a", "Keys": [...] }],
//       "Calls": [{ "At": 0.2, "What": "Chest.GiveCoins 5" }] } ] }
class Animator : public Component {
 public:
  struct Move {
    // A number of a component; of an object Position.x or .y, Scale, Scale.x or .y, Rotation (all local) or Active.
    std::string What;
    std::vector<Curve::Key> Keys;
  };
  struct Call {
    float At = 0;
    std::string What;  // an operation, as a button calls one; happens also when a long frame skips its moment
  };
  struct State {
    std::string Name;
    std::string Trigger;  // the one that leads here; by default its name
    std::string From;     // only from this state
    std::string Next;     // after its end; none: stays at its end
    float Length = 0;     // seconds; 0: until its last key or call
    bool Loops = false;
    std::vector<Move> Moves;
    std::vector<Call> Calls;
  };
  std::vector<State> States;  // the first is there at the start
  float Speed = 1;

  void Trigger(std::string name);  // one that leads nowhere from here is kept until it does
  void Play(std::string state);    // at once, from its beginning
  void Reset();                    // to the first state, without triggers
  std::string Current() const;
  float ClipLength() const;                       // of the current state
  bool IsPlaying(std::string state) const;        // it is there and hasn't come to its end
  void SetNumber(std::string name, float value);  // parameters that clips don't decide on, kept for the game
  float Number(std::string name) const;

  Animator();
  ~Animator() override;

 private:
  friend class Motion;
  struct Track;  // a move, ready to go
  void OnEnabled() override;
  void OnDisabled() override { Reset(); }
  void Advance(float seconds);
  bool Follow(const std::string& trigger);
  void Enter(int state);
  void Bind();
  void CheckData();  // fails if a clip names what isn't there
  bool CallUntil(float moment);

  std::vector<std::string> triggers;  // kept ones
  std::map<std::string, float> numbers;
  std::vector<Track> tracks;  // of the current state
  int current = 0;
  float time = 0;
  std::size_t called = 0;  // so many of the state's calls have happened
  int entries = 0;         // into states, so far
  int enteredIn = 0;       // the frame from which its time counts
  bool isBound = false, isAtEnd = false, isListed = false;
};
