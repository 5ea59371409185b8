/*
 * Draws a tool's button from its amount and look, and hands taps to the BoosterManager. Taps on
 * the button itself and the three button values below all go through UseBooster, which drops them
 * outside a level or once it is over.
 */
#include "level/tools/ToolButton.h"

#include "app/buttons/ButtonListenerManager.h"
#include "engine/Tween.h"
#include "level/tools/BoosterManager.h"

DESCRIBE(ToolButton, Tool, Shown, Slot, PlainSlot, ChosenSlot, Glow, Cover, Count, Buy, Tick, Press)

void ToolButton::Show(int amount, Look now) {
  bool isChosen = now == Look::Chosen;
  // Exactly one badge shows for an amount from 0 up: the tick if chosen, else the count, or Buy at
  // 0.
  Count->Text = amount > 0 && !isChosen ? Format("{0}", amount) : "";
  Count->object->Parent()->SetActive(amount > 0 && !isChosen);
  Buy->SetActive(amount == 0 && !isChosen);
  Tick->SetActive(isChosen);
  Slot->Sprite = isChosen ? ChosenSlot : PlainSlot;
  Glow->SetActive(isChosen);
  Cover->SetActive(now == Look::Covered);
  // Stores the new look and compares the old one, so that repeated calls don't start the animation
  // again.
  if (std::exchange(look, now) == now) return;
  float size = isChosen ? 1.2f : 1;
  Tween::StopAll(Shown);
  Tween::Scale(Shown, {size, size}, 0.2f).Ease(Ease::OutBack);
}

static void UseBooster(Boosters tool) {
  auto state = GameStateManager::Instance;
  auto tools = BoosterManager::Instance;
  if (state && tools && !state->IsOver()) tools->SetSelection(tool, false);
}
void ToolButton::Press() { UseBooster(Tool); }

// Buttons for them elsewhere say so by their value.
static Connection Uses(Buttons button, Boosters tool) {
  return Pressed(button).Always([tool](Ref<Object>) { UseBooster(tool); });
}
static auto pickaxe = Uses(Buttons::Button_Booster_Pickaxe, Boosters::Pickaxe);
static auto bucket = Uses(Buttons::Button_Booster_PaintBucket, Boosters::Paintbucket);
static auto rake = Uses(Buttons::Button_Booster_Rake, Boosters::Rake);

void ToolButton::SetLifted(bool isLifted) { Get<Group>()->IsSorted = isLifted; }
