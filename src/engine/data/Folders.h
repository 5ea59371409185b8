// Where the game's files lie.
#pragma once
#include <filesystem>

const std::filesystem::path& ContentFolder();  // content/, beside the program or above it
const std::filesystem::path& BuiltFolder();    // what the build made of it: the program's own folder
