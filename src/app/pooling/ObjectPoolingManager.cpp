/*
 * Lends copies of effects and takes them back. No loans are written down: a copy is free as soon
 * as it isn't active, and a new one is made when none is free. Copies hidden away from home wait
 * in ElementsToBeRepositioned until the endless BringHome routine, or the next loan of that very
 * copy, hangs them back. OnStart also starts a routine that makes the first copies, spread over
 * several frames.
 */
#include "app/pooling/ObjectPoolingManager.h"

DESCRIBE(ObjectPoolingTemplate, ObjectPoolingType, ObjectPoolingTemplateObject, ObjectPoolingStartSize)
DESCRIBE(ObjectPoolingManager, ObjectPoolingTemplates)

void ObjectPoolingManager::OnStart() {
  Run(MakeCopies());
  Run(BringHome());
}

// --- copies
Routine ObjectPoolingManager::MakeCopies() {       // one kind a frame
  int count = int(ObjectPoolingTemplates.size());  // kinds that are added later have theirs at once
  // Goes by index because kinds can be added during the waits, which may move the whole vector and
  // would break references and iterators into it.
  for (int i = 0; i < count; ++i) {
    if (i > 0) co_await EndOfFrame();
    MakeCopies(ObjectPoolingTemplates[i]);
  }
}
void ObjectPoolingManager::MakeCopies(ObjectPoolingTemplate& kind) {
  for (int i = 0; i < kind.ObjectPoolingStartSize; ++i) MakeCopy(kind).GObject->SetActive(false);
}
ObjectPoolingElement ObjectPoolingManager::MakeCopy(ObjectPoolingTemplate& kind) {
  auto& made = kind.ObjectPoolingTemplateObject;
  // The parent for idle copies is made along with the first copy, so a kind that is never used has
  // none.
  if (!kind.ParentObj) kind.ParentObj = Object::Create(made.ToText(), object);
  auto copy = made.Create({}, kind.ParentObj);
  ObjectPoolingElement element{copy->Get<ObjectPoolingElementBase>(), copy};
  // An effect without an element of its own gets one that hides when its particles are over, so
  // the borrower needn't give it back.
  if (!element.ObjectPoolingScript) element.ObjectPoolingScript = ObjectPoolingElementParticle::AddTo(copy);
  element.ObjectPoolingScript->SetPoolingParent(kind.ParentObj);
  kind.PoolingElements.push_back(element);
  return element;
}
bool ObjectPoolingManager::AddNewObjectPoolingElement(ObjectPoolingTemplate added) {
  ObjectPoolingTemplates.push_back(std::move(added));
  MakeCopies(ObjectPoolingTemplates.back());
  return true;
}

// --- loans
ObjectPoolingElement ObjectPoolingManager::GetGivenObjectPoolingElementType(ObjectPoolingType type, bool withStart) {
  auto isAsked = [&](auto& kind) { return kind.ObjectPoolingType == type; };
  // Searches from the end, so that the kind added last is found first.
  auto kind = std::find_if(ObjectPoolingTemplates.rbegin(), ObjectPoolingTemplates.rend(), isAsked);
  if (kind == ObjectPoolingTemplates.rend()) return {};
  auto lent = Lend(*kind);
  if (withStart) lent.ObjectPoolingScript->StartAction();
  return lent;
}
// An effect that isn't known yet becomes a kind of its own, with type Blank and no copies in
// advance; its first copy is made by this loan.
ObjectPoolingElement ObjectPoolingManager::Lend(Template effect) {
  auto kind = std::ranges::find(ObjectPoolingTemplates, effect, &ObjectPoolingTemplate::ObjectPoolingTemplateObject);
  if (kind == ObjectPoolingTemplates.end())
    kind = ObjectPoolingTemplates.insert(kind, {.ObjectPoolingTemplateObject = effect});
  auto lent = Lend(*kind);
  lent.ObjectPoolingScript->StartAction();
  return lent;
}
ObjectPoolingElement ObjectPoolingManager::Lend(ObjectPoolingTemplate& kind) {
  auto& all = kind.PoolingElements;
  std::erase_if(all, [](auto& element) { return element.isNull(); });  // gone with what they hung on
  auto idle = std::find_if(all.begin(), all.end(), [](auto& element) { return !element.GObject->IsActive(); });
  if (idle == all.end()) return MakeCopy(kind);
  auto lent = *idle;
  // The copy was hidden but isn't home yet. It has to leave the queue now, or the routine would
  // hide it in the middle of its new loan.
  if (std::erase(ElementsToBeRepositioned, lent.ObjectPoolingScript)) BringHome(lent.ObjectPoolingScript);
  lent.GObject->SetActive(true);
  // Shows direct children again that were hidden during an earlier loan.
  for (auto& child : lent.GObject->Children()) child->SetActive(true);
  return lent;
}

// --- returns
void ObjectPoolingManager::AddElementToBeRepositionedQueue(Ref<ObjectPoolingElementBase> element) {
  ElementsToBeRepositioned.push_back(element);
}
Routine ObjectPoolingManager::BringHome() {
  while (true) {
    // The queue is emptied before the walk, so a copy that is queued meanwhile lands in the new
    // list and waits for the next round instead of changing the one being walked.
    for (auto& element : std::exchange(ElementsToBeRepositioned, {}))
      if (element) BringHome(element);
    co_await EndOfFrame();
  }
}
void ObjectPoolingManager::BringHome(const Ref<ObjectPoolingElementBase>& element) {
  // Comes before the move, or a copy that is itself still active would show up again below its
  // idle parent.
  element->object->SetActive(false);  // it may have been hidden with what it hung on
  element->RepositionToParent();
  element->ResetRotation();
  element->ResetScale();
}
