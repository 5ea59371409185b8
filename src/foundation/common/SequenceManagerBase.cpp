/*
 * Walks through lists of steps, driven by the steps' own reports. OnAwake connects each step to
 * this manager. Starting a step hands control to it; its report arrives in
 * IterateToNextSequenceElementIfPossible, which starts another step of the same list or moves to
 * the next list. Two indices hold the position, and a flag shared by all managers tells whether a
 * chain is playing.
 */
#include "foundation/common/SequenceManagerBase.h"

#include "engine/Service.h"
#include "foundation/common/SequenceElementBase.h"

DESCRIBE(SequenceElementList, playedSequence, maxPlayableSequence, sequenceElements)
DESCRIBE(SequenceManagerBase, ToBeExecutedSequenceElements, OnAllElementsFinished, CurrentSequenceListIndex,
         CurrentExecutesElementsIndex, CurrentSequence, StartEventChain, DebugEventChain, ClearAllSequenceCounters)

struct SequenceState : Entity {  // of all chains
  bool isSequencePlaying = false;
};
static Service<SequenceState> state([] { return std::make_unique<SequenceState>(); });

void SequenceManagerBase::OnAwake() {
  for (auto& list : ToBeExecutedSequenceElements)
    for (auto& element : list.sequenceElements)
      if (element) element->SetConnectedSequenceManager(this);
}

void SequenceManagerBase::StartEventChain() {
  state->isSequencePlaying = true;
  IterateToNextSequenceListIfPossible();
}
void SequenceManagerBase::DebugEventChain() {
  // Both indices stand before the first entry, since the loops count up before they read.
  CurrentSequenceListIndex = CurrentExecutesElementsIndex = -1;
  StartEventChain();
}
void SequenceManagerBase::ClearAllSequenceCounters() {
  for (auto& list : ToBeExecutedSequenceElements) list.playedSequence = 0;
}

bool SequenceManagerBase::StartNextElement() {
  auto& elements = ToBeExecutedSequenceElements[std::size_t(CurrentSequenceListIndex)].sequenceElements;
  while (++CurrentExecutesElementsIndex < int(elements.size())) {
    auto element = elements[std::size_t(CurrentExecutesElementsIndex)];
    if (!element) continue;
    // The index and this must be set before StartEvent: a step without handlers reports inside
    // that call, and the chain moves on from here before it returns.
    CurrentSequence = element;
    element->StartEvent();
    return true;
  }
  return false;
}

bool SequenceManagerBase::IterateToNextSequenceListIfPossible() {
  if (!state->isSequencePlaying) return false;
  const int count = int(ToBeExecutedSequenceElements.size());
  // The first test stops the index at count. With two lists it goes from -1 through 0 and 1 to 2
  // and stays there, however often this is called.
  while (CurrentSequenceListIndex < count && ++CurrentSequenceListIndex < count) {
    CurrentExecutesElementsIndex = -1;
    if (StartNextElement()) return true;
  }
  // The state is cleared before the event, so a handler can start a chain without having it
  // stopped by these lines.
  state->isSequencePlaying = false;
  CurrentSequence = {};
  OnAllElementsFinished.Raise();
  return false;
}

bool SequenceManagerBase::IterateToNextSequenceElementIfPossible(SequenceActions outcome,
                                                                 Ref<SequenceElementBase> caller) {
  // The index is -1 before the start and equals the size after the last list; neither may be used
  // to look up a list.
  const bool isAtList =
      CurrentSequenceListIndex >= 0 && CurrentSequenceListIndex < int(ToBeExecutedSequenceElements.size());
  if (!isAtList) return false;  // a late report
  if (caller && CurrentSequence && caller != CurrentSequence)
    Log::Info("The Calling Object : {0} Current Sequence {1} Not Macthing Calling object!!", caller->object->Name,
              CurrentSequence->object->Name);

  auto& list = ToBeExecutedSequenceElements[std::size_t(CurrentSequenceListIndex)];
  if (outcome == SequenceActions::Complete) ++list.playedSequence;
  // With a limit of 1, a first step that reports NoAction leaves the count at 0 and the second is
  // started; once that completes, the count is 1 and the rest of the list is skipped.
  if (list.playedSequence < list.maxPlayableSequence && StartNextElement()) return true;
  IterateToNextSequenceListIfPossible();
  return false;
}
