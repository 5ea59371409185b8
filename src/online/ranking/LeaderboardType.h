// Which of the boards a list shows.
#pragma once

enum class LeaderboardType { Players, Teams, Friends, TeamPlayers };  // the last: the members of the player's team
enum class LeaderboardLocality { Global, Local };                     // the world, the player's region
