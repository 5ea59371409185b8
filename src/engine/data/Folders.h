// Where the game's files lie.
#pragma once
#include <filesystem>
#include <optional>
#include <string>

const std::filesystem::path& ContentFolder();  // content/, beside the program or above it
const std::filesystem::path& BuiltFolder();    // what the build made of it: the program's own folder

std::optional<std::string> ReadFile(const std::filesystem::path& path);  // all of it; none: it can't be read
