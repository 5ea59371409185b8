// The device's sound. Whoever opens the game's window opens it too; where nobody does, as in tests and scenarios, or
// where there is no device, the game is silent and its sounds take their time all the same.
#pragma once

class MixingDesk;

class Speaker {
 public:
  static bool Open();
  static void Close();
  static bool IsOpen();
  static void SetPaused(bool isPaused);   // all sounds stand still, too
  static void Connect(MixingDesk* desk);  // the one to be heard; none: silence
};
