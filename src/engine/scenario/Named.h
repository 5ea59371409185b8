// Objects as scenarios name them.
#pragma once
#include "engine/Object.h"

// "Popup/Close": every Close on a Popup anywhere, in the order of the tree. A name may have slashes of its own.
// If none is called that: what such a member refers to, else all with a component of such a class.
std::vector<Ref<Object>> ObjectsNamed(std::string_view path);
std::vector<std::vector<Ref<Object>>> ObjectsNamed(std::span<const std::string_view> paths);  // those of each
