#include "level/tools/ToolButton.h"

#include "engine/Tween.h"
#include "level/tools/BoosterManager.h"

DESCRIBE(ToolButton, Tool, Shown, Slot, PlainSlot, ChosenSlot, Glow, Cover, Count, Buy, Tick, Press)

void ToolButton::Show(int amount, Look now) {
  bool isChosen = now == Look::Chosen;
  Count->Text = amount > 0 && !isChosen ? Format("{0}", amount) : "";
  Count->object->Parent()->SetActive(amount > 0 && !isChosen);
  Buy->SetActive(amount == 0 && !isChosen);
  Tick->SetActive(isChosen);
  Slot->Sprite = isChosen ? ChosenSlot : PlainSlot;
  Glow->SetActive(isChosen);
  Cover->SetActive(now == Look::Covered);
  if (std::exchange(look, now) == now) return;
  float size = isChosen ? 1.2f : 1;
  Tween::StopAll(Shown);
  Tween::Scale(Shown, {size, size}, 0.2f).Ease(Ease::OutBack);
}

void ToolButton::Press() {
  auto state = GameStateManager::Instance;
  auto tools = BoosterManager::Instance;
  if (state && tools && !state->IsOver()) tools->SetSelection(Tool, false);
}

void ToolButton::SetLifted(bool isLifted) { Get<Group>()->IsSorted = isLifted; }
