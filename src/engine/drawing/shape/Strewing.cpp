/*
 * Draws its chances from dice seeded with the outline's raw bytes, so the same points repeat the
 * same choices as long as the calls keep their order.
 */
#include "engine/drawing/shape/Strewing.h"

Strewing::Strewing(std::span<const Vector2> outline)
    : dice(HashOf({reinterpret_cast<const char*>(outline.data()), outline.size_bytes()})) {}

Strewing::Thing Strewing::Choose(const Strewn& from) {
  int count = int(from.Pictures.size());
  // With three pictures the step is 1 or 2, which can't lead back to `last`. A single one steps by
  // 1 and stays at 0. The list must not be empty.
  last = (last + dice.Range(1, std::max(count, 2))) % count;
  Thing thing{from.Pictures[last], Between(from.Smallest, from.Largest), Between(-from.Lean, from.Lean), {}};
  thing.scale = {dice.Range(0, 2) ? thing.size : -thing.size, thing.size};
  return thing;
}
