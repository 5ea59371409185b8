/*
 * Taps and scrolls in the running game, finding the place by an object's name or a text. Find
 * gives either a place that can be hit or the problem; PlaceOf throws that problem, while
 * TryTapAny goes on to the next name and taps the first that works.
 */
#include "engine/Hand.h"

#include "engine/interface/Aim.h"
#include "engine/interface/Fingers.h"
#include "engine/scenario/Named.h"
#include "engine/text/Readable.h"
#include "engine/world/World.h"

struct FoundPlace {
  Vector2 at;
  std::string problem;  // none: it can be hit there
};

static FoundPlace Find(std::string_view nameOrText, std::vector<Ref<Object>> all) {
  // Texts are looked through only if no object was found by name.
  if (all.empty()) all = ObjectsToRead(nameOrText);
  if (all.empty()) return {{}, Format("there is no object or text \"{0}\"", nameOrText)};
  std::string problem = Format("\"{0}\" can't be seen", nameOrText);
  for (auto& object : all) {
    auto aim = AimAt(object);
    if (aim.Hits()) return {aim.at, ""};
    // Being covered says more than not being seen, so it replaces that; with several covered
    // objects the last one is named.
    if (aim.isSeen) problem = Format("\"{0}\" is covered by \"{1}\"", nameOrText, aim.coveredBy->Name);
  }
  return {{}, problem};
}

void Hand::Tap(Vector2 screen) {
  auto& fingers = *World::Now().fingers;
  fingers.Press(0, screen);
  fingers.Release(0, screen);
}
void Hand::Scroll(float pixels) { World::Now().fingers->TurnWheel(pixels); }
Vector2 Hand::PlaceOf(std::string_view nameOrText) {
  auto found = Find(nameOrText, ObjectsNamed(nameOrText));
  if (!found.problem.empty()) throw std::runtime_error(found.problem);
  return found.at;
}
bool Hand::TryTap(std::string_view nameOrText) { return TryTapAny({&nameOrText, 1}); }
bool Hand::TryTapAny(std::span<const std::string_view> namesOrTexts) {
  // All names are looked up together, which takes a single walk through the tree.
  auto named = ObjectsNamed(namesOrTexts);
  for (std::size_t i = 0; i < named.size(); ++i) {
    auto found = Find(namesOrTexts[i], std::move(named[i]));
    if (!found.problem.empty()) continue;
    Tap(found.at);
    return true;
  }
  return false;
}
