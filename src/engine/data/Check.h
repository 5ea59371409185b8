// Finds what is wrong in content/ before a player does.
#pragma once
#include <string>
#include <vector>

// Reads every file of content/ and makes an object of every template and scene, without waking it. Lists unknown types,
// members, values, assets, operations, references and keys of texts, rows that tables lack and texts that aren't
// translated, each as "content/level/Lock.json:12: what". Needs a world.
//
// A component whose data says more than its types do describes an operation CheckData, which fails on what is wrong.
// The record of a table in a folder can describe a static CheckName, which does so for the name of each file.
std::vector<std::string> CheckContent();
