/*
 * Turns a plan into a tree of objects in two passes. The first goes down the plan, places each
 * object under its parent, makes its components and writes their members; while it writes, the
 * data calls back with the references and event calls that it meets. The second sets the noted
 * references, now that the whole tree stands, and then runs the gathered checks. A component or
 * reference that fails is told as a mistake, and the rest goes on.
 */
#include "engine/data/Builder.h"

#include "engine/data/Bound.h"
#include "engine/data/Description.h"
#include "engine/data/ObjectPlan.h"
#include "engine/data/Templates.h"
#include "engine/world/Errors.h"
#include "engine/world/World.h"

// One tree that is being made. References wait until everything in it exists.
class Builder::Draft : DataValue::Links {
 public:
  Object* Make(const ObjectPlan& plan, Object* parent) {
    auto* made = World::MakeObject();
    Place(*made, plan.settings, parent);
    for (auto& part : plan.components) {
      // Refer and the Connect for events read this while WriteTo runs below, so it must be set
      // first. The children, which set it anew, are made only after this loop.
      object = made;
      try {
        component = World::Make(*part.type, made);
        // The cast to void* gives the start of the whole component, from which its members'
        // offsets count; its Component part may begin elsewhere.
        part.members.WriteTo(dynamic_cast<void*>(component), this);
        if (MistakeCollector::IsThere())
          checks.push_back({part.members.At(),
                            [one = component] { CallHooks(typeid(*one), dynamic_cast<void*>(one), "CheckData"); }});
      } catch (...) {
        Log::Error("{0} on {1}: {2}", ReadableName(*part.type->info), made->Name, CaughtError());
      }
    }
    made->children.reserve(plan.children.size());
    for (auto& child : plan.children) Make(*child, made);
    return made;
  }
  void Connect() {
    for (auto& wait : waiting) {
      // A path starts at the object whose component holds the reference. It may lead to a sibling
      // that the plan names later, which is why no reference is set while objects are still being
      // made.
      auto* to = ObjectAt(wait.from, *wait.path);
      auto* found = to ? PartOf(*to, *wait.type.info) : nullptr;
      if (found) wait.type.refer(wait.reference, found);
      else TellMistake(wait.position, "there is no " + ReadableName(*wait.type.info) + " at \"" + *wait.path + '"');
    }
    // These come after the references, because a CheckData may follow them.
    for (auto& check : checks) {
      try {
        check.run();
      } catch (...) {
        TellMistake(check.position, CaughtError());
      }
    }
  }

 private:
  // Points into the made components and at the path text inside the plan, so the plan has to live
  // until Connect is done.
  struct Waiting {
    const TypeData& type;
    void* reference;
    const std::string* path;
    FilePosition position;
    Object* from;
  };
  struct Check {  // when content is checked: what would else be found out in play
    FilePosition position;
    Function<void()> run;
  };

  static void Place(Object& made, const ObjectSettings& settings, Object* parent) {
    made.Name = settings.name;
    made.Tag = settings.tag;
    made.Layer = settings.layer;
    made.position = settings.at;
    made.rotation = settings.turn;
    made.scale = settings.scale;
    made.isActive = settings.active;
    made.parent = parent;
    if (parent) parent->children.push_back(&made);
  }
  // The wanted type is known only at run time. The first component that can be cast to it is
  // taken.
  static Entity* PartOf(Object& object, const std::type_info& wanted) {
    if (wanted == typeid(Object)) return &object;
    for (auto* one : object.RawComponents())
      if (CastTo(one, wanted)) return one;
    return nullptr;
  }

  void Refer(const TypeData& type, void* reference, const std::string& path, FilePosition position) override {
    if (!path.empty()) waiting.push_back({type, reference, &path, position, object});
  }
  void Connect(const TypeData& type, void* event, const std::string& call, FilePosition position) override {
    if (MistakeCollector::IsThere())
      checks.push_back({position, [call, from = object] { BoundCall::Check(call, *from); }});
    // The call stays a text until the event fires and is looked up anew each time, so it needs no
    // place among the waiting. A failure ends here as a message and doesn't reach whoever fired
    // the event.
    type.connect(event, component, [call, position, from = Ref<Object>(object)] {
      try {
        BoundCall(call, from.Get()).Call();
      } catch (...) {
        TellMistake(position, call + ": " + CaughtError());
      }
    });
  }

  std::vector<Waiting> waiting;
  std::vector<Check> checks;
  Object* object = nullptr;
  Component* component = nullptr;
};

Object* Builder::Build(const ObjectPlan& plan) {
  Draft draft;
  Object* made = draft.Make(plan, nullptr);
  draft.Connect();
  return made;
}
Object* Builder::Build(std::string_view json, std::string_view file) {
  ObjectPlan plan;
  plan.Read(JsonNode::Parse(json, file));
  return Build(plan);
}
Object* Builder::BuildScene(std::string_view address) {
  auto path = ScenePath(address);
  if (path.empty()) throw std::runtime_error("there is no scene " + std::string(address));
  Object* scene = Build(*PlanOf(path));
  scene->Name = address;
  // Not before Build is done, whose waiting references point into the plan's texts.
  ForgetSinglePlans();
  return scene;
}
