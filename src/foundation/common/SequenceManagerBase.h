// A chain of steps, such as what happens in a level before play begins. It is made of lists: the steps of one are tried
// in order until enough of them had something to do, then comes the next list.
#pragma once
#include "engine/Component.h"

class SequenceElementBase;

enum class SequenceActions { Blank, NoAction, Complete };

struct SequenceElementList {
  int playedSequence = 0;  // steps that had something to do; never goes back by itself
  int maxPlayableSequence = 1;
  std::vector<Ref<SequenceElementBase>> sequenceElements;
};

class SequenceManagerBase : public Component {
 public:
  std::vector<SequenceElementList> ToBeExecutedSequenceElements;
  Event<> OnAllElementsFinished;

  // Goes on behind the list it is at. Only one chain of the game goes on at a time: the end of any stops all others.
  virtual void StartEventChain();
  virtual void DebugEventChain();  // from the first list

  // A step has ended. Returns whether another one of its list was started.
  virtual bool IterateToNextSequenceElementIfPossible(SequenceActions outcome, Ref<SequenceElementBase> caller);
  virtual bool IterateToNextSequenceListIfPossible();  // whether there was a step in a later list
  void ClearAllSequenceCounters();
  Ref<SequenceElementBase> Current() const { return CurrentSequence; }  // the step that was started last

 protected:
  void OnAwake() override;

 private:
  bool StartNextElement();
  int CurrentSequenceListIndex = -1, CurrentExecutesElementsIndex = -1;
  Ref<SequenceElementBase> CurrentSequence;
};
