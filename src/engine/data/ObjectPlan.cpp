/*
 * Lays JSON nodes over a plan. Read first copies the used template, then takes the items in their
 * order: settings are written directly, components go to ReadComponent, and children to
 * ReadChildren, which calls Read for each of them. Whatever can't be read is told with its
 * position and skipped, so the rest still counts.
 */
#include "engine/data/ObjectPlan.h"

#include "engine/Component.h"
#include "engine/data/Description.h"
#include "engine/data/Templates.h"

DESCRIBE(ObjectSettings, name, tag, layer, at, scale, turn, active)

void ObjectPlan::Read(const JsonNode& node) {
  if (node.kind != JsonNode::Record) return TellMistake(node.position, "an object needs { }");
  if (auto* used = node.Find("use")) {
    // Replaces the whole plan, so it has to happen before any other item is read, wherever "use"
    // stands.
    if (auto* plan = PlanOf(used->text)) *this = *plan;
    else TellMistake(used->position, "there is no template " + used->text + ", or it uses itself");
  }
  int ahead = 0;  // components named before "use" come before those of the template
  bool isAhead = node.Find("use");
  for (auto& item : node.items) {
    if (item.name == "use") {
      isAhead = false;
      continue;
    }
    auto* setting = InfoOf(typeid(ObjectSettings)).FindMember(item.name);
    if (item.name == "children") ReadChildren(item);
    else if (!setting) {
      int at = ReadComponent(item);
      auto first = components.begin();
      // With A and B from the template, a new C is added at 2 and turned to the front: C, A, B.
      // The next one goes to place 1, behind C. One already in front stays, and -1 never gets
      // here.
      if (isAhead && at >= ahead) std::rotate(first + ahead++, first + at, first + at + 1);
    } else if (auto value = DataValue::Read(*setting->type, item, DataValue::Source::Content))
      value->WriteTo(setting->In(&settings));
  }
}

// "CircleCollider" is the first one, "CircleCollider 2" the second one of the object.
int ObjectPlan::ReadComponent(const JsonNode& node) {
  auto space = std::min(node.name.find(' '), node.name.size());
  int number = std::max(1, std::atoi(node.name.c_str() + space));
  auto* type = FindType(std::string_view(node.name).substr(0, space));
  if (!type || !type->create || !IsKindOf(*type->info, typeid(Component))) {
    TellMistake(node.position, "no component " + node.name);
    return -1;
  }

  // Counts down only at parts of this type, so "CircleCollider 2" passes the first and stops at
  // the second.
  auto part = std::ranges::find_if(components, [&](const Part& p) { return p.type == type && !--number; });
  if (node.kind == JsonNode::Null) {  // it does without that of the template
    if (part == components.end()) TellMistake(node.position, "there is no " + node.name + " to take away");
    else components.erase(part);
    return -1;
  }
  auto members = DataValue::Read(*type, node, DataValue::Source::Content);
  if (!members) return -1;
  // A number beyond those that are there just adds one at the end.
  if (part == components.end()) part = components.insert(part, {type, std::move(*members)});
  else part->members.Override(std::move(*members));
  return int(part - components.begin());
}

// Those that a used template has are matched by name, each at most once.
void ObjectPlan::ReadChildren(const JsonNode& list) {
  if (list.kind != JsonNode::List) return TellMistake(list.position, "children need [ ]");
  // Covers only the children from before this list, so two new ones of the same name both stay.
  std::vector<bool> isMatched(children.size());
  for (auto& node : list.items) {
    auto* name = node.Find("name");
    std::size_t match = 0;
    while (match < isMatched.size() && (isMatched[match] || !name || children[match]->settings.name != name->text))
      ++match;
    if (match < isMatched.size()) isMatched[match] = true;
    else match = children.size(), children.push_back(std::make_shared<ObjectPlan>());
    auto& child = children[match];
    // Others hold this child too, so it is copied before it changes. Its own children stay shared
    // until their turn comes.
    if (child.use_count() > 1) child = std::make_shared<ObjectPlan>(*child);
    child->Read(node);
  }
}
