// Going on after the last move. Each time in a level costs more and gives more: five moves, then a rocket with them,
// then a bomb and a rocket. GameRelevantDatas::FailCount says which time it is, from 1 to 3.
#pragma once
#include "engine/Component.h"

class PlayOn {
 public:
  static constexpr int Moves = 5;
  static bool IsVideoOffered();                                                // a few times a day
  static int MovesForVideo();                                                  // by the player's segment
  static int PriceOf(int stage);                                               // in coins, for the current level
  static bool IsFree();                                                        // the first one ever: moves alone
  static bool TakeFreeOne();                                                   // false if it is used up
  static void ShowReward(const std::vector<Ref<Object>>& rewards, int stage);  // one of three

  static bool IsNeeded();  // the level is lost; with moves it goes on as soon as the offers have closed

  // The moves, the balls of this time and the way back into the level. The price is the caller's affair.
  static void PlayOnFunc(int playOnMoves, bool fromRewarded);
  static void GiveBalls(int stage);
  static Running CloseLoseLevelPlayOnAgain();  // only the way back
  static void CloseOffers();
  static void TakeLossBack();  // music, camera, bars and lamb are as before it
  static Ref<Object> Popup();  // says what giving up costs, and offers it once more
  static void OpenStore();     // for who hasn't got the coins
};
