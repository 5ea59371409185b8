// Where the game's files lie.
#pragma once
#include <filesystem>

std::filesystem::path ContentFolder();  // content/, beside the program or above it
std::filesystem::path BuiltFolder();    // what the build made of it: the program's own folder
