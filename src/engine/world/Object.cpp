/*
 * Objects form a tree and keep their place in the world until something moves. A new local value
 * makes the places of the object and of what is below it unknown; FindPlace later works one out
 * from the parent's. Changes of parent, activity and existence are handed to the World, while
 * place, order among siblings and searches are settled here.
 */
#include "engine/Object.h"

#include "engine/world/World.h"

Ref<Object> Object::Create(std::string name, Ref<Object> parent) {
  auto* o = new Object;
  o->Name = std::move(name);
  World::Now().Attach(o, parent ? parent.Get() : World::Now().activeScene.Get());
  return o;
}
Object::~Object() = default;

// --- place
void Object::FindPlace() const {
  if (parent) {
    auto& above = parent->Place();
    // One negative scale mirrors and so reverses the sense of turning; two cancel out. Below a
    // parent turned by 30 and mirrored, a child's own 10 gives 20.
    bool isMirrored = above.scale.x * above.scale.y < 0;
    place.position = above.position + (position * above.scale).Turned(above.rotation);
    place.rotation = above.rotation + (isMirrored ? -rotation : rotation);
    place.scale = above.scale * scale;
  } else {
    place.position = position;
    place.rotation = rotation;
    place.scale = scale;
  }
  isPlaceKnown = true;
}

void Object::Moved() {  // what is below an object of unknown place is unknown already
  // Finding a place asks for the parent's first, so a known place never lies below an unknown one.
  // That is why stopping here leaves nothing stale, and several moves between two questions raise
  // the version only once.
  if (!isPlaceKnown) return;
  isPlaceKnown = false;
  ++place.version;
  ++moves;
  for (auto* child : children) child->Moved();
}

Vector2 Object::ToWorld(Vector2 local) const {
  auto& p = Place();
  return p.position + (local * p.scale).Turned(p.rotation);
}
Vector2 Object::ToLocal(Vector2 world) const {
  auto& p = Place();
  // Undoes ToWorld in reverse order: shift, turn, scale. An axis with scale 0 has no inverse and
  // gives 0.
  Vector2 v = (world - p.position).Turned(-p.rotation);
  return {p.scale.x ? v.x / p.scale.x : 0, p.scale.y ? v.y / p.scale.y : 0};
}

void Object::SetLocalPosition(Vector2 p) {
  if (p == position) return;
  position = p;
  Moved();
}
void Object::SetLocalRotation(float degrees) {
  if (degrees == rotation) return;
  rotation = degrees;
  Moved();
}
void Object::SetLocalScale(Vector2 s) {
  if (s == scale) return;
  scale = s;
  Moved();
}
void Object::SetPosition(Vector2 p) { SetLocalPosition(parent ? parent->ToLocal(p) : p); }
void Object::SetRotation(float degrees) {
  if (parent) {
    auto& above = parent->Place();
    // The inverse of FindPlace: for a world rotation of 20 below a mirrored parent at 30, 20 - 30
    // = -10 is flipped to 10.
    degrees -= above.rotation;
    if (above.scale.x * above.scale.y < 0) degrees = -degrees;
  }
  SetLocalRotation(degrees);
}
void Object::SetPlace(Vector2 p, float degrees) {
  SetPosition(p);
  SetRotation(degrees);
}

// --- tree
void Object::SetParent(Ref<Object> to, bool keepPlaceInWorld) {
  // IsBelow counts the object itself, so this also refuses an object as its own parent. A ring
  // would make each walk up the tree endless.
  if (to && to->IsBelow(this)) return Log::Error("{0} can't be below itself", Name);
  // Read before Attach, because both depend on the parent.
  Vector2 at = Position();
  float turn = Rotation();
  Ref<Object> self = this;  // hooks may destroy it
  World::Now().Attach(this, to ? to.Get() : World::Now().activeScene.Get());
  if (self && keepPlaceInWorld) SetPlace(at, turn);
}
bool Object::IsBelow(Ref<Object> other) const {
  for (auto* o = this; o; o = o->parent)
    if (o == other.Get()) return true;
  return false;
}
bool Object::IsLeaving() const {
  for (auto* o = this; o; o = o->parent)
    if (o->isLeaving) return true;
  return false;
}
int Object::Index() const {
  if (!parent) return 0;
  auto& all = parent->children;
  return int(std::find(all.begin(), all.end(), this) - all.begin());
}
void Object::SetIndex(int index) {
  if (!parent) return;
  auto& all = parent->children;
  all.erase(all.begin() + Index());
  // The index counts without the object itself, which is already taken out. Moving A in A, B, C to
  // 2 gives B, C, A, and so does 99.
  all.insert(all.begin() + std::clamp(index, 0, int(all.size())), this);
}
Ref<Object> Object::Child(int index) const {
  // Negative numbers count from the end: -1 is the last child.
  if (index < 0) index += ChildCount();
  return index >= 0 && index < ChildCount() ? children[index] : nullptr;
}
Ref<Object> Object::Child(std::string_view path) const {
  auto cut = path.find('/');
  // The first child with the name decides. If the rest of the path isn't below it, a later sibling
  // of the same name isn't tried.
  for (auto* c : children)
    if (c->Name == path.substr(0, cut)) return cut == path.npos ? Ref<Object>(c) : c->Child(path.substr(cut + 1));
  return {};
}
std::vector<Ref<Object>> Object::Children() const { return {children.begin(), children.end()}; }

// --- activity
void Object::SetActive(bool active) {
  if (isActive == active) return;
  isActive = active;
  World::Now().Refresh(this);
}
void Object::Destroy(float afterSeconds) { World::Now().DestroyLater(this, afterSeconds); }
void Object::Destroy(Ref<Component> component) {
  if (component) World::Now().DestroyLater(component.Get(), 0);
}
void Object::DestroyNow() { World::Now().Remove(this); }

// --- components
Component* Object::AddComponent(const TypeData& type) {
  auto* c = World::Make(type, this);
  World::Now().Refresh(this);
  return c;
}

// Calls visit with each component that casts to the wanted type, until it returns false. Here
// looks at this object alone; Up and Down begin with it and go on to its parents or to what is
// below. kept is only passed through to visit.
void Object::Search(Where where, const std::type_info& wanted, Visit visit, void* kept) const {
  auto lookAt = [&](const Object* o) {
    // Goes by index and asks for the size each time, so the loop holds if visit adds components
    // and the list moves.
    for (std::size_t i = 0; i < o->components.size(); ++i)
      if (void* found = CastTo(o->components[i], wanted))
        if (!visit(kept, found)) return false;
    return true;
  };
  // Depth first: an object's own components come before those of its children. A false from visit
  // is passed up through all levels and ends the whole search. The lambda gets itself as an
  // argument because it can't name itself.
  auto lookBelow = [&](auto& self, const Object* o) -> bool {
    if (!lookAt(o)) return false;
    for (std::size_t i = 0; i < o->children.size(); ++i)
      if (!self(self, o->children[i])) return false;
    return true;
  };
  if (where == Here) lookAt(this);
  if (where == Down) lookBelow(lookBelow, this);
  if (where == Up)
    for (auto* o = this; o && lookAt(o);) o = o->parent;
}
