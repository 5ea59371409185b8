// Keeps the number of moves on the screen right.
#include "engine/Scenes.h"
#include "level/core/GameRelevantDatas.h"
#include "level/hud/MoveCountReferencer.h"

class GameRelevantDatasUIManager : public SceneSingleton<GameRelevantDatasUIManager> {
  void OnEnabled() override {
    GameRelevantDatas::Instance->OnMoveAmountChanged.Add(this, &GameRelevantDatasUIManager::UpdateMoveAmountUIText);
  }
  void OnStart() override { Run(FindText()); }

  Routine FindText() {  // which may come with the scene's interface, or be hidden still
    co_await EndOfFrame();
    UpdateMoveAmountUIText(GameRelevantDatas::Instance->MoveAmount);
  }

  void UpdateMoveAmountUIText(int moves) {
    if (auto place = Scenes::Find<MoveCountReferencer>()) place->MoveCountText->Text = Format("{0}", moves);
  }
};
DESCRIBE(GameRelevantDatasUIManager)
