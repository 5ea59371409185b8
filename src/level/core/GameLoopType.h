// Which lists of steps a level runs.
#pragma once

enum class GameLoopType { Default, Champion, MiniGame, Classic };  // the last: of the older kind
