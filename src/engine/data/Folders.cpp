#include "engine/data/Folders.h"

std::filesystem::path BuiltFolder() { return std::filesystem::read_symlink("/proc/self/exe").parent_path(); }
std::filesystem::path ContentFolder() { return BuiltFolder() / "content"; }
