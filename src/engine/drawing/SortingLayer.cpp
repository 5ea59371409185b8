/*
 * Turns the names of sorting layers into their places in the settings' list and back; an unknown
 * name is logged and counts as 0, while a number past the list's end has an empty name.
 */
#include "engine/Drawing.h"

DESCRIBE(Drawn, Layer, Order, Color)
DESCRIBE(Group, IsSorted, Layer, Order, Alpha, TakesTouches, IsDeaf)

static const std::vector<std::string>& LayerNames() {
  static const auto names = Settings<std::vector<std::string>>("sortingLayers");
  return names;
}

SortingLayer::SortingLayer(std::string_view name) : number(0) {
  auto& names = LayerNames();
  auto at = std::find(names.begin(), names.end(), name);
  if (at != names.end()) number = int(at - names.begin());
  else Log::Error("content/settings.json has no sorting layer {0}", name);
}
std::string SortingLayer::ToText() const {
  auto& names = LayerNames();
  return number < int(names.size()) ? names[number] : "";
}
