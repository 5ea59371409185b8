// One step of a chain. What it does is data: handlers of OnElementStart. These take their time and report at the end
// with ComplateEvent or NoAction, upon which the chain goes on.
#pragma once
#include "engine/Component.h"

class SequenceManagerBase;

class SequenceElementBase : public Component {
 public:
  Event<> OnElementStart, OnElementNoAction, OnElementComplete;

  void StartEvent();     // a step without anything to start has nothing to do
  void NoAction();       // it had nothing to do: another one can have its turn
  void ComplateEvent();  // it is finished
  void ResetEvent() { isElementFinished = false; }
  void SetConnectedSequenceManager(Ref<SequenceManagerBase> manager);  // whom it reports to

 private:
  void OnEnabled() override;
  Ref<SequenceManagerBase> ConnectedSequenceManager;
  bool isElementFinished = false;
};
