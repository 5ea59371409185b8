// Effects that come many times a second are lent out, not made anew each time.
//
//   auto pop = ObjectPoolingManager::Instance->GetGivenObjectPoolingElementType(type, true);
//   if (!pop.isNull()) pop.GObject->SetPosition(ball->Position());
#pragma once
#include "app/pooling/ObjectPoolingElement.h"
#include "app/pooling/ObjectPoolingType.h"

struct ObjectPoolingTemplate {  // one kind of effect; of two of the same kind the later counts
  ::ObjectPoolingType ObjectPoolingType = ::ObjectPoolingType::Blank;
  Template ObjectPoolingTemplateObject;
  int ObjectPoolingStartSize = 0;  // copies made in advance

  Ref<Object> ParentObj{};                              // where idle copies are
  std::vector<ObjectPoolingElement> PoolingElements{};  // all copies, lent or not
};

class ObjectPoolingManager : public LastingSingleton<ObjectPoolingManager> {
 public:
  // An effect that is shown already, and started if asked. There are always enough.
  ObjectPoolingElement GetGivenObjectPoolingElementType(ObjectPoolingType type, bool withStart = false);
  ObjectPoolingElement Lend(Template effect);  // any, started
  bool AddNewObjectPoolingElement(ObjectPoolingTemplate added);
  void AddElementToBeRepositionedQueue(Ref<ObjectPoolingElementBase> element);  // at home at the end of the frame

  std::vector<ObjectPoolingTemplate> ObjectPoolingTemplates;

 private:
  void OnStart() override;
  Routine MakeCopies();
  Routine BringHome();
  void MakeCopies(ObjectPoolingTemplate& kind);
  ObjectPoolingElement MakeCopy(ObjectPoolingTemplate& kind);
  ObjectPoolingElement Lend(ObjectPoolingTemplate& kind);
  void BringHome(const Ref<ObjectPoolingElementBase>& element);

  std::vector<Ref<ObjectPoolingElementBase>> ElementsToBeRepositioned;
};
