/*
 * Links a step to the manager that runs it. Connecting adds a handler to each of the two outcome
 * events; the manager starts the step with StartEvent, and whichever outcome is raised later calls
 * back into the manager, which picks what comes next.
 */
#include "foundation/common/SequenceElementBase.h"

#include "foundation/common/SequenceManagerBase.h"

DESCRIBE(SequenceElementBase, OnElementStart, OnElementNoAction, OnElementComplete, isElementFinished, StartEvent,
         NoAction, ComplateEvent, ResetEvent)

void SequenceElementBase::SetConnectedSequenceManager(Ref<SequenceManagerBase> manager) {
  if (manager == ConnectedSequenceManager) return;
  if (ConnectedSequenceManager) {
    // Handlers are filed under their manager, so the old one can be taken off without touching
    // those of others.
    OnElementComplete.Remove(ConnectedSequenceManager.Get());
    OnElementNoAction.Remove(ConnectedSequenceManager.Get());
  }
  ConnectedSequenceManager = manager;
  if (!manager) return;
  auto report = [this, to = manager.Get()](SequenceActions outcome) {
    // The events carry no arguments, so each handler has its outcome bound in.
    return [this, to, outcome] { to->IterateToNextSequenceElementIfPossible(outcome, this); };
  };
  OnElementComplete.Add(manager.Get(), report(SequenceActions::Complete));
  OnElementNoAction.Add(manager.Get(), report(SequenceActions::NoAction));
}

void SequenceElementBase::OnEnabled() {
  if (!ConnectedSequenceManager)
    Log::Error("This SequenceElement : {0} is not connected to any SequenceManager!", object->Name);
}

void SequenceElementBase::StartEvent() {
  // With no handlers the report goes out before StartEvent returns, so the manager must be ready
  // for it by then.
  if (OnElementStart.IsEmpty()) OnElementNoAction.Raise();
  else OnElementStart.Raise();
}
void SequenceElementBase::NoAction() {
  Log::Info("No Action called on : {0}", object->Name);
  OnElementNoAction.Raise();
}
void SequenceElementBase::ComplateEvent() {
  isElementFinished = true;
  // Nobody would hear of the end, so it is logged as an error; the step is still marked as
  // finished.
  if (OnElementComplete.IsEmpty())
    return Log::Error("OnElementComplete on object : {0} is null! Returning false...", object->Name);
  Log::Info("Complate event called on : {0}", object->Name);
  OnElementComplete.Raise();
}
