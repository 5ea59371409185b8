#include "engine/world/World.h"

#include <cxxabi.h>

#include <unordered_map>

#include "engine/Scenes.h"
#include "engine/interface/Fingers.h"
#include "engine/interface/Layout.h"
#include "engine/motion/Motion.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/sound/MixingDesk.h"
#include "engine/storage/StorageFile.h"
#include "engine/world/Errors.h"
#include "engine/world/RoutineRunner.h"

static World* current = nullptr;
World& World::Now() { return *current; }
bool World::IsThere() { return current; }

World::World(std::string dataFolder) {
  current = this;
  storage = std::make_unique<StorageFile>(std::move(dataFolder));
  routines = std::make_unique<RoutineRunner>();
  physics = std::make_unique<PhysicsWorld>();
  motion = std::make_unique<Motion>();
  sound = std::make_unique<MixingDesk>(Settings<SoundSettings>("sound"));
  fingers = std::make_unique<Fingers>();
  layout = std::make_unique<Layout>();
  root = new Object;
  root->Name = "World";
  root->isActiveInTree = true;
  lasting = new Object;
  lasting->Name = "Lasting";
  Attach(lasting, root);
}

World::~World() {
  while (!root->children.empty()) Remove(root->children.back());
  auto endServices = [this] {
    while (!services.empty()) {
      auto last = std::move(services.back());  // its end may make others
      services.pop_back();
    }
  };
  endServices();
  WaitBeside(1);  // what the services had running was told to end
  RunJobs();
  // Tasks whose waits are cut short end, and those that waited for them go on, perhaps to new waits.
  for (int round = 0; round < 100 && !later.empty(); ++round) {
    std::exchange(later, {}).clear();
    RunJobs();
  }
  endServices();  // those that tasks have asked for meanwhile
  Forget(root);
  layout.reset();
  fingers.reset();
  sound.reset();
  motion.reset();
  physics.reset();
  routines.reset();
  storage.reset();
  current = nullptr;
}

// --- whose turn it is
void Component::OnFixedStep() { wants &= ~FixedStep; }
void Component::OnUpdate() { wants &= ~Update; }
void Component::OnLateUpdate() { wants &= ~LateUpdate; }
void Component::OnOverlapStay(Ref<Collider>) { wants &= ~OverlapStay; }

void World::Enlist(Component* c) {
  auto add = [&](Component::Hook hook, std::vector<Ref<Component>>& list) {
    if (!(c->wants & hook) || (c->listed & hook)) return;
    c->listed |= hook;
    list.push_back(c);
  };
  add(Component::FixedStep, fixedSteps);
  add(Component::Update, updates);
  add(Component::LateUpdate, lateUpdates);
}

void World::StartNew() {
  for (std::size_t i = 0; i < toStart.size(); ++i) {  // starting one may make others
    auto* c = toStart[i].Get();
    if (!c || c->isStarted || !c->isLive) continue;
    c->isStarted = true;
    Guard(c, "OnStart", [&] { c->OnStart(); });
    if (toStart[i]) Enlist(c);
  }
  toStart.clear();
}

void World::CallAll(Component::Hook hook) {
  auto& list = hook == Component::FixedStep ? fixedSteps : hook == Component::Update ? updates : lateUpdates;
  bool hasLeft = false;
  for (std::size_t i = 0, count = list.size(); i < count; ++i) {
    auto* c = list[i].Get();
    if (c && c->isLive && (c->wants & hook)) {
      if (hook == Component::FixedStep) Guard(c, "OnFixedStep", [&] { c->OnFixedStep(); });
      if (hook == Component::Update) Guard(c, "OnUpdate", [&] { c->OnUpdate(); });
      if (hook == Component::LateUpdate) Guard(c, "OnLateUpdate", [&] { c->OnLateUpdate(); });
    } else {
      hasLeft = true;
    }
  }
  if (!hasLeft) return;
  std::erase_if(list, [hook](auto& ref) {
    auto* c = ref.Get();
    if (!c) return true;
    if (c->isLive && (c->wants & hook)) return false;
    c->listed &= ~hook;
    return true;
  });
}

void World::LogFailure(const Entity* who, const char* hook) {
  Log::Error("{0}.{1}: {2}", ReadableName(typeid(*who)), hook, CaughtError());
}

// --- a frame
void World::Frame(float seconds) {
  ++frame;
  realDelta = seconds;
  real += seconds;
  delta = seconds * scale;
  time += delta;

  fingers->Deliver();
  StartNew();
  StepPhysics();
  StartNew();
  CallAll(Component::Update);
  RunJobs();
  routines->Resume(Wait::For::Frame);
  ResumeTasks(Wait::For::Frame);
  motion->Move();
  CallAll(Component::LateUpdate);
  {
    Layout::Still still;  // what is drawn keeps its place
    layout->Fit();
    if (draw) draw();
  }
  sound->Pass(seconds);
  routines->Resume(Wait::For::EndOfFrame);
  ResumeTasks(Wait::For::EndOfFrame);
  RunJobs();
  RemoveEnding();
  storage->Save();
}

void World::FrameAway(float seconds) {
  ++frame;
  real += seconds;
  RunJobs();
  ResumeTasks(Wait::For::Frame);
  RunJobs();
  storage->Save();
}

void World::StepPhysics() {
  constexpr int most = 4;            // in one frame: a slow one must not make the next slower
  constexpr double rounding = 1e-5;  // so that frames as long as steps have one each
  float frameDelta = delta;
  owed += delta;
  for (int i = 0; i < most && owed + rounding >= step; ++i) {
    owed -= step;
    delta = step;
    StartNew();
    CallAll(Component::FixedStep);
    physics->Step(step);
    routines->Resume(Wait::For::FixedStep);
    ResumeTasks(Wait::For::FixedStep);
  }
  owed = std::min(owed, double(step));
  delta = frameDelta;
}

template <class F> void World::ForAllLive(const char* hook, F call) {
  for (auto& c : Scenes::FindAll<Component>())
    if (c && c->isLive) Guard(c.Get(), hook, [&] { call(*c); });
}
void World::Pause(bool isPaused) {
  ForAllLive("OnPause", [&](Component& c) { c.OnPause(isPaused); });
  storage->Save();
}
void World::Focus(bool hasFocus) {
  ForAllLive("OnFocus", [&](Component& c) { c.OnFocus(hasFocus); });
  storage->Save();
}
void World::Quit() {
  ForAllLive("OnQuit", [&](Component& c) { c.OnQuit(); });
  storage->Save();
}

// --- the tree
void World::Attach(Object* o, Object* parent) {
  if (!parent) parent = scenes.empty() ? root : scenes.back().Get();
  if (o->parent) std::erase(o->parent->children, o);
  o->parent = parent;
  parent->children.push_back(o);
  o->Moved();
  Refresh(o);
}

void World::Refresh(Object* top) {
  std::vector<Ref<Component>> toWake, toEnable, toDisable;
  std::vector<Ref<Object>> hidden;
  auto look = [&](auto& self, Object* o) -> void {
    bool isActive = o->isActive && o->parent && o->parent->isActiveInTree;
    bool hasChanged = isActive != o->isActiveInTree;
    o->isActiveInTree = isActive;
    if (hasChanged && !isActive) hidden.push_back(o);
    for (auto* c : o->components) {
      if (isActive && !c->isAwake) toWake.push_back(c);
      bool shouldLive = isActive && c->isEnabled;
      if (shouldLive != c->isLive) (shouldLive ? toEnable : toDisable).push_back(c);
    }
    if (hasChanged)
      for (auto* child : o->children) self(self, child);
  };
  look(look, top);

  for (auto& o : hidden)
    if (o && !o->isActiveInTree)
      for (auto* c : o->components) c->StopRoutines();
  for (auto& c : toDisable)
    if (c && c->isLive && !(c->isEnabled && c->object->isActiveInTree)) SetLive(c.Get(), false);
  for (auto& c : toWake) {
    if (!c || c->isAwake) continue;
    c->isAwake = true;
    if (c->TakePlace()) {
      Guard(c.Get(), "OnAwake", [&] { c->OnAwake(); });
    } else {
      c->isEnabled = false;
      DestroyLater(c.Get(), 0);
    }
  }
  for (auto& c : toEnable)
    if (c && !c->isLive && c->isEnabled && c->object->isActiveInTree) SetLive(c.Get(), true);
}

void World::SetLive(Component* c, bool isLive) {
  c->isLive = isLive;
  Ref<Component> self = c;  // each hook may destroy it
  if (!isLive) {
    Guard(c, "OnDisabled", [&] { c->OnDisabled(); });
    if (self) c->shown.End();
    return;
  }
  c->span = c->shown = Lifetime::Begin();
  if (c->isStarted) Enlist(c);
  else toStart.push_back(c);
  Guard(c, "OnEnabled", [&] { c->OnEnabled(); });
  if (self) c->span = c->life;
}

void Component::SetEnabled(bool enabled) {
  if (isEnabled == enabled) return;
  isEnabled = enabled;
  World::Now().Refresh(object.Get());
}

void KeepAcrossScenes(Component& c) {
  auto& world = World::Now();
  if (!c.object->IsBelow(world.lasting)) world.Attach(c.object.Get(), world.lasting);  // else it lasts with its parent
}

// --- making and ending
static Object* making = nullptr;  // a component learns its object before its own constructor runs
Component::Component() : object(making) {}

Component* World::Make(const TypeData& type, Object* on) {
  Object* before = std::exchange(making, on);
  auto* c = static_cast<Component*>(type.create());
  making = before;
  on->components.push_back(c);
  return c;
}

void World::DestroyLater(Entity* e, float seconds) { ending.push_back({e, seconds > 0 ? time + seconds : 0}); }

void World::RemoveEnding() {
  for (std::size_t i = 0; i < ending.size(); ++i) {  // ending one may end others
    auto [who, due] = ending[i];
    if (due > time || !who) continue;
    if (auto* o = dynamic_cast<Object*>(who.Get())) Remove(o);
    else Remove(static_cast<Component*>(who.Get()));
  }
  std::erase_if(ending, [](auto& e) { return !e.who; });
}

void World::Remove(Component* c) {
  Ref<Component> self = c;  // its hooks may destroy what is above it
  c->StopRoutines();
  c->isEnabled = false;
  if (c->isLive) SetLive(c, false);
  if (self && c->isAwake) Guard(c, "OnDestroyed", [&] { c->OnDestroyed(); });
  if (!self) return;
  c->StopRoutines();  // also those that its hooks have started
  std::erase(c->object->components, c);
  delete c;
}

void World::Remove(Object* o) {
  if (std::exchange(o->isLeaving, true)) return;
  Ref<Object> self = o;  // hooks of what it holds may destroy what is above it
  o->isActive = false;
  Refresh(o);
  if (!self) return;
  for (auto& c : o->GetAllInChildren<Component>())  // hidden by a hook that then came here, and not told yet
    if (c && c->isLive) SetLive(c.Get(), false);
  if (!self) return;
  for (auto& c : o->GetAllInChildren<Component>())
    if (c && c->isAwake) Guard(c.Get(), "OnDestroyed", [&] { c->OnDestroyed(); });
  if (!self) return;
  if (o->parent) std::erase(o->parent->children, o);
  Forget(o);
}

void World::Forget(Object* o) {
  while (!o->children.empty()) {
    Object* child = o->children.back();
    o->children.pop_back();
    Forget(child);
  }
  while (!o->components.empty()) {
    Component* c = o->components.back();
    o->components.pop_back();
    c->StopRoutines();
    delete c;
  }
  delete o;
}

// --- parts of things
struct Kinds {  // the class of a thing, and that of the part of it that is wanted
  const std::type_info *whole, *part;
  friend bool operator==(const Kinds&, const Kinds&) = default;
  struct Hash {
    std::size_t operator()(const Kinds& k) const {
      return reinterpret_cast<std::uintptr_t>(k.whole) * 31 + reinterpret_cast<std::uintptr_t>(k.part);
    }
  };
};

static void* FindPart(Entity* e, const std::type_info& wanted) {
  auto asClass = [](const std::type_info& type) { return dynamic_cast<const abi::__class_type_info*>(&type); };
  return abi::__dynamic_cast(e, asClass(typeid(Entity)), asClass(wanted), -1);
}

// Everybody asks for components by their class, all the time. Where a part lies follows from the class of the whole, so
// it is looked for only once. The places have no lock: like all objects and services, this is for the main thread.
void* CastTo(Entity* e, const std::type_info& wanted) {
  constexpr std::ptrdiff_t nowhere = -1;
  static std::unordered_map<Kinds, std::ptrdiff_t, Kinds::Hash> places;
  auto* whole = static_cast<char*>(dynamic_cast<void*>(e));
  auto [known, isNew] = places.try_emplace({&typeid(*e), &wanted}, nowhere);
  if (isNew)
    if (auto* part = static_cast<char*>(FindPart(e, wanted))) known->second = part - whole;
  return known->second == nowhere ? nullptr : whole + known->second;
}

Entity* KeepService(std::unique_ptr<Entity> service) {
  auto& all = World::Now().services;
  all.push_back(std::move(service));
  return all.back().get();
}
