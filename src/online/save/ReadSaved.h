// Reads what is saved elsewhere of the player. An answer can be damaged on its way: whoever took that for the file
// would soon write over a good one. So only what comes twice counts as damaged there, and as none.
#pragma once
#include "engine/Task.h"

using SavedText = std::optional<std::string>;  // none: nothing is saved

template <class Data> Task<std::optional<Data>> ReadSaved(Function<Task<SavedText>()> load) {
  constexpr int mostAnswers = 5;
  SavedText before;
  for (int answers = 0; answers < mostAnswers; ++answers) {
    auto text = co_await load();
    auto data = text ? Data::Read(*text) : std::nullopt;
    if (!text || data || text == before) co_return data;
    before = text;
  }
  throw std::runtime_error("what is saved of the player comes otherwise each time");
}
