/*
 * Finds a living service of a wanted type, or makes one from the described classes. A class of
 * exactly that type wins, then the only one that is a kind of it; between several, settings.json
 * decides.
 */
#include "engine/Content.h"
#include "engine/Service.h"
#include "engine/data/Description.h"
#include "engine/world/World.h"

Entity* LivingService(const std::type_info& wanted) {
  auto& all = World::Now().services;
  for (auto at = all.rbegin(); at != all.rend(); ++at)  // a later one has taken the place of those before it
    if (CastTo(at->get(), wanted)) return at->get();
  return nullptr;
}

struct ClassName {
  std::string name;
  static ClassName FromText(std::string_view text) { return {std::string(text)}; }
  std::string ToText() const { return name; }
  bool IsMissing() const { return !FindType(name); }
};
static const Table<OrderedMap<std::string, ClassName>> chosenServices{"settings.json", "services"};

static const TypeData* ChosenInSettings(const std::string& service) {
  auto* chosen = chosenServices->Find(service);
  // Null for a service without an entry as well as for an unknown class; MakeService throws for
  // both.
  return chosen ? FindType(chosen->name) : nullptr;
}

// Only makes the service: the caller owns it and has to put it among the living ones.
std::unique_ptr<Entity> MakeService(const std::type_info& wanted) {
  std::vector<const TypeData*> fitting;
  for (auto* type : AllTypes()) {
    if (!type->create || !IsKindOf(*type->info, wanted)) continue;
    if (*type->info == wanted) return std::unique_ptr<Entity>(type->create());
    fitting.push_back(type);
  }
  auto name = ReadableName(wanted);
  if (fitting.empty()) throw std::runtime_error("no described class implements " + name);
  auto* type = fitting[0];
  if (fitting.size() > 1) {
    type = ChosenInSettings(name);
    // The settings may name any class, so the choice has to pass the same test as the candidates.
    if (!type || !type->create || !IsKindOf(*type->info, wanted))
      throw std::runtime_error("several classes implement " + name + ": settings.json has to choose among services");
  }
  return std::unique_ptr<Entity>(type->create());
}
