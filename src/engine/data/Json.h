// Described values as JSON. The library itself, for the few who need it without a description.
#pragma once
#include <nlohmann/json.hpp>

#include "engine/Describe.h"

using Json = nlohmann::ordered_json;

// What a reference shows: the name of its object, "" for none.
std::string NameOf(const Entity* entity);
