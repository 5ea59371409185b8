// Clips that move, show and change the object and what is below it.
#pragma once
#include "engine/Component.h"

// States follow each other by triggers or when a clip ends. A trigger switches the state in the same frame, whether or
// not there is art: the clip's length can then be read, also where the state has nothing but a length.
//
//   "Animator": { "States": [
//     { "Name": "Idle", "Loops": true, "Length": 2 },
//     { "Name": "Open", "Trigger": "Open", "Length": 0.5, "Next": "Idle",
//       "Moves": [{ "What": "Lid/LocalRotation", "Keys": [{}, { "time": 0.5, "value": 90 }] },
//                 { "What": "Shine/Picture.Color.a", "Keys": [...] }],
//       "Calls": [{ "At": 0.2, "What": "Chest.GiveCoins 5" }] } ] }
class Animator : public Component {
 public:
  struct Move {
    std::string What;  // a member of a component, or Position, Rotation, Scale, Active of an object
    std::vector<Curve::Key> Keys;
  };
  struct Call {
    float At = 0;
    std::string What;
  };
  struct State {
    std::string Name;
    std::string Trigger;  // the one that leads here from every state; by default its name
    std::string From;     // only from this state
    std::string Next;     // after its end; none: stays at its end
    float Length = 0;
    bool Loops = false;
    std::vector<Move> Moves;
    std::vector<Call> Calls;
  };
  std::vector<State> States;  // the first is there at the start
  float Speed = 1;
  bool UsesRealTime = false;

  void Trigger(std::string name);
  void ResetTrigger(std::string name);
  void Play(std::string state);  // at once, from its beginning
  void Reset();                  // to the first state
  std::string Current() const;
  float ClipLength() const;  // of the current state; right one frame after a trigger
  float ClipTime() const;
  bool IsPlaying(std::string state) const;
  void SetNumber(std::string name, float value);  // parameters that clips don't decide on, kept for the game
  float Number(std::string name) const;

 private:
  friend class Motion;
  void OnEnabled() override;
  void OnDisabled() override;
  std::vector<std::string> triggers;
  std::map<std::string, float> numbers;
  int current = 0;
  float time = 0;
};
