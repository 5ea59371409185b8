// What a scenario demands of the game, at once or within some time.
#pragma once
#include "engine/Function.h"
#include "engine/scenario/LogReader.h"
#include "engine/scenario/Words.h"

using Expectation = Function<std::string()>;  // "" if it is met, or what is there instead

// scene Map0 | [no] text "LEVEL 38" | object "PlayerIcon" active | no object "PlayerIcon" | pref coinTotal 25 |
// log "LEVEL WIN" | "PlayerIcon"/PlayerIconMove.IsMoving == false
Expectation ReadExpectation(Words& words, LogReader& log);
