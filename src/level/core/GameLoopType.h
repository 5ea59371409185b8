#pragma once

enum class GameLoopType { Default, Champion, MiniGame };  // which lists of steps a level runs
