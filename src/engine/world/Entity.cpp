/*
 * Gives entities lifetimes by which others can tell that they have ended, and puts errors and type
 * names into words. A lifetime is a slot with the number it had at Begin; End raises that number
 * and frees the slot for reuse.
 */
#include <cxxabi.h>

#include "engine/Ref.h"
#include "engine/world/Errors.h"

// Everybody's numbers stay until the process ends: references in static objects ask for them before main and after it.
static constinit const std::uint32_t endless[] = {0};
constinit const std::uint32_t* Lifetime::numbers = endless;

struct Slots {
  // Begin never hands out slot 0, so its 0 agrees with the constant array used before the first
  // Begin.
  std::vector<std::uint32_t> numbers{0};
  std::vector<std::uint32_t> unused;
};
static Slots& AllSlots() {
  static auto* slots = new Slots;
  return *slots;
}

Lifetime Lifetime::Begin() {
  auto& [all, unused] = AllSlots();
  if (unused.empty()) {
    unused.push_back(std::uint32_t(all.size()));
    all.push_back(1);
    // Growing may have moved the array.
    numbers = all.data();
  }
  std::uint32_t slot = unused.back();
  unused.pop_back();
  return {slot, all[slot]};
}

void Lifetime::End() {
  if (IsOver()) return;
  auto& [all, unused] = AllSlots();
  // A first user of slot 1 holds 1; after its end the next gets 2, so the old pair doesn't match
  // the new one.
  ++all[slot];
  unused.push_back(slot);
}

static int lastId = 0;
Entity::Entity() : id(--lastId) {}
Entity::~Entity() {
  shown.End();
  life.End();
}

std::string ReadableName(const std::type_info& type) {
  int status = 0;
  std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, &status), std::free);
  return name ? name.get() : type.name();
}

void ThrowGone(const std::type_info& type) { throw Gone("used a " + ReadableName(type) + " that isn't there"); }

std::string CaughtError() {
  try {
    throw;
  } catch (const std::exception& e) {
    return e.what();
  } catch (...) {
    return "unknown error";
  }
}
