/*
 * Follows a pooled copy from its start until it is hidden. Hiding is the return: OnDisabled queues
 * a copy that hangs away from its pooling parent, then stops it, and the manager later hangs it
 * back with the turn and scale that OnAwake noted. The particle kind also plays and stops its
 * systems, and can hide itself once they are over.
 */
#include "app/pooling/ObjectPoolingElement.h"

#include "app/pooling/ObjectPoolingManager.h"
#include "engine/Scenes.h"

DESCRIBE(ObjectPoolingElementBase, StartRotation, StartScale, isActive, UnlinkParentAndDisable)
DESCRIBE(ObjectPoolingElementParticle, playOnStart, stopOnDisable, hidesWhenOver, ParticleSystems)

void ObjectPoolingElementBase::OnAwake() {
  StartRotation = object->Rotation();
  StartScale = object->Scale();
}
void ObjectPoolingElementBase::OnDisabled() {
  auto& manager = ObjectPoolingManager::Instance;
  // A copy that still hangs at home isn't queued, so its turn and scale stay as the borrower left
  // them unless they are reset by hand.
  if (manager && PoolingParent && object->Parent() != PoolingParent) manager->AddElementToBeRepositionedQueue(this);
  StopAction();
}

void ObjectPoolingElementBase::StartAction(Vector2 position) {
  isActive = true;
  object->SetPosition(position);
}
void ObjectPoolingElementBase::RepositionToParent() {
  object->SetParent(PoolingParent);
  object->SetLocalPosition({});
}
void ObjectPoolingElementBase::UnlinkParentAndDisable() {
  // Has to come before hiding: without a parent the copy no longer counts as being at home, so
  // OnDisabled puts it in the queue.
  UnlinkParent();
  object->SetActive(false);
}

// --- particles
void ObjectPoolingElementParticle::StartAction(Vector2 position) {
  ObjectPoolingElementBase::StartAction(position);
  if (playOnStart) Play();
}
void ObjectPoolingElementParticle::StartAction() {
  ObjectPoolingElementBase::StartAction();
  if (playOnStart) Play();
}
void ObjectPoolingElementParticle::StopAction() {
  ObjectPoolingElementBase::StopAction();
  // The element counts as stopped even if its particles are left to fade out.
  if (!stopOnDisable) return;
  for (auto& particles : Present()) particles->Stop();
}
void ObjectPoolingElementParticle::Play() {
  for (auto& particles : Present()) particles->Play();
}
std::vector<Ref<Particles>> ObjectPoolingElementParticle::Present() {
  // Empty entries are removed from a copy of the list only, so each call reports them again, one
  // error for each.
  auto present = ParticleSystems;
  auto missing = std::erase_if(present, [](auto& particles) { return !particles; });
  for (; missing; --missing) Log::Error("There is a null ref in ObjectPoolingElement! Element is : {0}", object->Name);
  return present;
}

// --- those that end by themselves
Ref<ObjectPoolingElementParticle> ObjectPoolingElementParticle::AddTo(const Ref<Object>& effect) {
  // The copy must outlive its particles to be lent again.
  for (auto& particles : effect->GetAllInChildren<Particles>()) particles->DestroysObject = false;
  auto element = effect->Add<ObjectPoolingElementParticle>();
  element->hidesWhenOver = true;
  return element;
}
// Noted at each showing, as one copy can be lent in different scenes.
void ObjectPoolingElementParticle::OnEnabled() { scene = Scenes::Active(); }
void ObjectPoolingElementParticle::OnUpdate() {
  if (!hidesWhenOver) return;
  auto isPlaying = [](auto& particles) { return particles->IsPlaying(); };
  // An effect with no particle systems at all counts as over too, and hides at its first update.
  if (scene != Scenes::Active() || std::ranges::none_of(object->GetAllInChildren<Particles>(), isPlaying))
    object->SetActive(false);
}
