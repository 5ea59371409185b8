// JSON as the game's level files are laid out: as much on a line as fits there.
#pragma once
#include <nlohmann/json.hpp>

using OrderedJson = nlohmann::ordered_json;

std::string WriteInLine(const OrderedJson& value);
std::string WriteLevelFile(const OrderedJson& value);
