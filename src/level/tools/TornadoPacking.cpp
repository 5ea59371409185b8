/*
 * Gives things to places colour by colour, in rounds, until no place is free. Each Fill grows a
 * patch from the next free place and settles part or all of it.
 */
#include "level/tools/TornadoPacking.h"

#include <algorithm>

#include "engine/Time.h"

TornadoPacking::TornadoPacking(const std::vector<Place>& places, int randomAmount)
    : places(places), randomAmount(randomAmount), isTaken(places.size()), result(places.size(), -1) {}

std::vector<int> TornadoPacking::SharedOut(const std::vector<Place>& places, int randomAmount) {
  std::vector<std::vector<int>> things;  // that have no place yet, by colour
  for (int i = 0; i < int(places.size()); ++i) {
    auto colour = std::size_t(places[i].colour);
    if (things.size() <= colour) things.resize(colour + 1);
    things[colour].push_back(i);
  }
  TornadoPacking packing(places, randomAmount);
  // This ends because there are as many things as places, and a Fill with things left settles at
  // least one.
  while (packing.FirstFree() >= 0)
    for (auto& ofOneColour : things) packing.Fill(ofOneColour);
  return packing.result;
}

// The next one after the last, and from the beginning again: patches are begun all over the field.
int TornadoPacking::FirstFree() {
  for (int passed = 0; passed < int(places.size()); ++passed) {
    if (!isTaken[cursor]) return cursor;
    cursor = (cursor + 1) % int(places.size());
  }
  return -1;
}

void TornadoPacking::GrowPatch(int place, std::size_t room) {
  // Room is the number of things left of the colour, so a patch never outgrows them.
  if (isTaken[place] || patch.size() == room) return;
  isTaken[place] = true;
  patch.push_back(place);
  for (int neighbour : places[place].neighbours) GrowPatch(neighbour, room);
}

void TornadoPacking::Fill(std::vector<int>& things) {
  int start = FirstFree();
  if (start < 0 || things.empty()) return;
  patch.clear();
  GrowPatch(start, things.size());
  while (!patch.empty()) {
    result[patch.back()] = things.back();
    things.pop_back();
    patch.pop_back();
    if (Random::Range(0, 100) < randomAmount) break;
  }
  // Places that got nothing are free again. If a patch of 5 ends after 2 things, 3 return, the
  // starting place among them.
  for (int place : patch) isTaken[place] = false;
}
