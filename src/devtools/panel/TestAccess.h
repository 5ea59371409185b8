// Who may open the testers' panel. Without an access code in the settings nobody may, whatever he taps or has stored.
// The panel itself is no part of a player's game: it is made when somebody gets in, and goes when he leaves.
#pragma once
#include "engine/Service.h"

class TestAccess : public Entity {
 public:
  static inline Service<TestAccess> Instance;
  TestAccess();

  std::string passwordTest;  // this build's code; "" opens nothing
  std::string taps;          // on the settings' last line: "LLR" is twice left, once right

  void LeftButton() { Follow('L'); }
  void RightButton() { Follow('R'); }

  bool Matches(std::string_view typed) const { return !passwordTest.empty() && typed == passwordTest; }
  void Remember() const;  // this device has typed the code: the panel opens by itself from now on
  void Forget() const;
  bool IsOpen() const;  // he is a tester, and this build's code has been typed here

 private:
  void Follow(char side);
  std::size_t followed = 0;  // taps, in their order; never begun anew
};
