// Keeps the number of moves on the screen right.
#include "engine/Scenes.h"
#include "foundation/common/TweenSequence.h"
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
    auto place = Scenes::Find<MoveCountReferencer>();
    if (!place) return;
    place->MoveCountText->Text = Format("{0}", moves);
    if (auto bump = place->MoveCountText->Get<TweenSequence>()) bump->StartSequence(0);
  }
};
DESCRIBE(GameRelevantDatasUIManager)
