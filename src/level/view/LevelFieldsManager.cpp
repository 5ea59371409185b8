/*
 * Keeps the centres of a level's fields and the index of the one in play. OnLevelDataLoaded fills
 * the list and starts at the highest field; DecreaseCurrentFieldIndexByOne then steps down and
 * tells the listeners, which move the view. While the list is empty MaxFieldIndex is -1, and
 * position lookups give their default.
 */
#include "level/view/LevelFieldsManager.h"

#include "analytics/LevelAnalytics.h"
#include "app/audio/AudioManager.h"
#include "app/goods/Goods.h"
#include "level/balls/BallManager.h"
#include "level/core/InteractionManager.h"
#include "level/core/LevelInitializer.h"

DESCRIBE(LevelFieldsManager, FieldPositionsByIndex, CurrentFieldIndex, DecreaseCurrentFieldIndexByOne, MaxFieldIndex,
         GetFieldPositionByIndex, GetCurrentFieldPosition, IsMovingOn)

void LevelFieldsManager::OnEnabled() {
  if (auto level = LevelInitializer::Instance)
    level->OnLevelDataLoaded.Add(this, &LevelFieldsManager::OnLevelDataLoaded);
}
void LevelFieldsManager::OnLevelDataLoaded(std::shared_ptr<LevelInfo> levelInfo) {
  FieldPositionsByIndex = levelInfo->FieldPositions;
  // An empty list would give -1; the index stays at 0 or above.
  CurrentFieldIndex = std::max(0, MaxFieldIndex());
}

void LevelFieldsManager::DecreaseCurrentFieldIndexByOne() {
  if (CurrentFieldIndex <= 0) return;
  // Lowered before the event, as listeners read CurrentFieldIndex themselves.
  int previous = CurrentFieldIndex--;
  OnCurrentFieldChange.Raise(previous, CurrentFieldIndex, MaxFieldIndex());
}

const FieldIndexPosition* LevelFieldsManager::GetFieldDataByIndex(int index) const {
  return index >= 0 && index <= MaxFieldIndex() ? &FieldPositionsByIndex.IndexPositions[index] : nullptr;
}
Vector3 LevelFieldsManager::GetFieldPositionByIndex(int index) const {
  auto* field = GetFieldDataByIndex(index);
  return field ? field->FieldCenterPosition() : Vector3(0, 0, -10);
}

float LevelFieldsManager::BorderAbove(int index) const {
  // Without this the missing field's default position, with its y of 0, would be averaged in.
  if (index >= MaxFieldIndex()) return std::numeric_limits<float>::max();
  return (GetFieldPositionByIndex(index).y + GetFieldPositionByIndex(index + 1).y) / 2;
}

bool LevelFieldsManager::IsMovingOn() const {
  if (InteractionManager::IsAnyInteractionRunning("GameScreenChange")) return true;
  if (CurrentFieldIndex == 0) return false;
  static constexpr float fall = -1;  // metres a second: what waits in the field below lies still
  // With centres at 0 and 20 and field 1 in play, the border is 10: a ball at 8 with a speed of -3
  // counts, one at -0.5 doesn't.
  float border = BorderAbove(CurrentFieldIndex - 1);
  for (auto& [index, ball] : BallManager::Instance->BallsByIndex)
    if (ball && ball->Rigidbody && ball->Rigidbody->Velocity.y < fall && ball->object->Position().y < border)
      return true;
  return false;
}

static auto highestField = AudioManager::HighestFieldIndex.Always(
    [] { return LevelFieldsManager::Instance ? std::max(0, LevelFieldsManager::Instance->MaxFieldIndex()) : 0; });

// Analytics also hears where in a level coins are spent.
static auto coinsSpent = Goods::CoinsSpent.Always([](std::string item, int coins) {
  auto fields = LevelFieldsManager::Instance;
  // -1 means that there are no fields at all, as 0 is the lowest one.
  LevelAnalytics::CoinsSpent.Raise(item, coins, fields ? fields->CurrentFieldIndex : -1);
});
