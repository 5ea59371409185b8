// Names for the players that testers make up on the test server.
#pragma once
#include <string>
#include <vector>

const std::vector<std::string>& StupidUsernames();  // those that the game allows; the log tells the others
