// When the champions league begins for the player, goes on and ends. The map shows what these events tell.
#pragma once
#include "engine/Event.h"

class ChampionController {
 public:
  static inline Event<> OnChampionBegins;          // he can join
  static inline Event<> OnChampionEnters;          // he wants to
  static inline Event<> OnChampionProgress;        // he plays
  static inline Event<> OnChampionEnd;             // the round is over, or new levels have come for who plays
  static inline Event<> OnChampionIsNotAvailable;  // there are levels to win, or there is no server

  static void CheckLeagueCase();  // raises the one that fits; OnChampionEnd once while the game runs
  static void JoinChampionsLeague();
  static void StageUp();                  // the player has won a stage
  static int SetStageUp(int levelIndex);  // stages won; returns them
  static void EndChampionsLeague();       // raises one of the last two

  static bool IsNetConnected();
  static bool IsOpen();  // the player has joined, has a name, and can go on there
};
