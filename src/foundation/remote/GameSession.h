// The game has been started once more: counts it, and loads the balance before anybody needs it. The first scene has it
// after the FireEventAndRemoteManager, which throws away what an older version of the game has downloaded.
#pragma once
#include "engine/Component.h"

class GameSession : public LastingSingleton<GameSession> {
  void OnAwake() override;
};
