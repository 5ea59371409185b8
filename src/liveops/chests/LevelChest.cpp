/*
 * Runs one chest from its fall to the flight of its gift. ShowGifts starts the fall, which ends by
 * showing the open button; opening draws a gift into InOutGifts and ends by showing the claim
 * button. Earn then books the gift as a debt, and LetFly pays that debt out under the same name.
 * GiveRewardsSequence goes the same way without buttons, booking before it animates. InOutGifts
 * keeps its content until the claim popup closes.
 */
#include "liveops/chests/LevelChest.h"

#include "analytics/LevelAnalytics.h"
#include "app/audio/AudioManager.h"
#include "app/buttons/ButtonListenerManager.h"
#include "app/flyins/InOutPrefs.h"
#include "app/goods/GiftLabels.h"
#include "app/goods/Goods.h"
#include "app/popups/WindowManager.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/remote/EditorClassInitializer.h"
#include "foundation/rewards/AwardExtensions.h"
#include "foundation/rewards/GiftTypeExtensions.h"
#include "map/MapCamera.h"

DESCRIBE(LevelChest, chest, levelChestOpenButton, levelChestClaimButton, gift, giftPicture, giftAmountText, InOutGifts,
         SetIsLevelChestOpenPressed, SetIsLevelChestClaimPressed)

static constexpr auto debt = "LevelChest";

// --- what is in it
std::vector<GiftAmount> LevelChest::Candidates() {
  std::vector<GiftAmount> all;
  for (auto& award : EditorClassInitializer::Instance->CurrentSource().chest)
    for (auto& gift : GetGiftAmounts(&award)) all.push_back(gift);
  // Crops ripen with levels: half the harvest time would be no gift.
  std::erase_if(all, [](auto& gift) { return gift.type == GiftType::HarvestHalfTime; });
  return all;
}

// Gives one gift or none, each candidate being as likely as the next.
static std::vector<GiftAmount> Draw() {
  auto all = LevelChest::Candidates();
  if (all.empty()) return {};
  return {all[std::size_t(Random::Range(0, int(all.size())))]};
}

void LevelChest::ShowReward(GiftAmount reward) {
  giftPicture->Sprite = ToIcon(reward.type);
  giftAmountText->Text = (IsUnlimited(reward.type) ? "" : "+ ") + AmountOf(reward);
}

// --- it comes
void LevelChest::ShowGifts() {
  levelChestOpenButton->SetActive(false);
  levelChestClaimButton->SetActive(false);
  gift->SetActive(false);
  Run(EnterLevelChestCor());
}
// The idle sound loops, so it must also end when the window goes before the chest was opened.
void LevelChest::OnDisabled() {
  AudioManager::Instance->StopSound(MapAudioNames::LevelChestIdle);
  PopupEnums::OnDisabled();
}
static auto forget = Closed(Popups::Popup_LevelChestClaim).Always([](Ref<Object>, WindowEnd) {
  if (auto chest = LevelChest::Instance) chest->ForgetRewards();
});

// The open button appears after the length of the clip, and SetIsLevelChestOpenPressed refuses
// until then: the chest can't be opened while it falls.
Routine LevelChest::EnterLevelChestCor() {
  AudioManager::Instance->PlaySoundOneShot(MapAudioNames::LevelChestFall);
  co_await Seconds(chest->ClipLength());
  levelChestOpenButton->SetActive(true);
  AudioManager::Instance->PlaySound(MapAudioNames::LevelChestIdle, {.loop = true});
}

// --- it opens
static auto openPressed =
    Pressed(Buttons::Button_ChestOpen).Always([](Ref<Object>) { LevelChest::Instance->SetIsLevelChestOpenPressed(); });
void LevelChest::SetIsLevelChestOpenPressed() {
  // The button's own state is the lock: a second press finds it inactive and starts no second
  // opening.
  if (!levelChestOpenButton->IsActive()) return;
  levelChestOpenButton->SetActive(false);
  Run(OpenLevelChestCor());
}

Routine LevelChest::OpenLevelChestCor() {
  // Draws only into an empty chest, so opening again before ForgetRewards shows the same gift.
  // With nothing drawn, at(0) throws.
  if (InOutGifts.empty()) InOutGifts = Draw();
  ShowReward(InOutGifts.at(0));
  chest->Trigger("Chest_Open");
  AudioManager::Instance->StopSound(MapAudioNames::LevelChestIdle);
  AudioManager::Instance->PlaySoundOneShot(MapAudioNames::LevelChestOpenSound);
  co_await Seconds(chest->ClipLength());
  levelChestClaimButton->SetActive(true);
}

// --- and gives
void LevelChest::Earn() {
  levelChestClaimButton->SetActive(false);
  // This takes the chest off the map: with 9 as the last opened level it stores 10, and
  // LevelChestMap::IsThere turns false for the chest at 10. It must be stored before the map shows
  // its buttons again.
  PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::chestClaimLevel, StaticPlayerPref::LastOpenedLevel() + 1);
  Goods::OweWithProgress(debt, InOutGifts);
  if (auto map = MapCamera::Instance) map->ShowLevelButtons();
}

Running LevelChest::LetRewardsFly() {
  Giving how(&InOutRules::levelChestPlayGiftInOutRule, giftPicture->object);
  // The flight can outlast the chest, so the callbacks hold a copy of the reference and test it
  // before hiding the gift.
  how.leaving = [gift = gift](GiftType, InOutPrefs& flight) {
    flight.AfterParticleSpawnActions.Always([gift] {
      if (gift) gift->SetActive(false);
    });
    flight.FinishActions.Always(
        [] { AudioManager::Instance->PlaySoundOneShot(GameAudioNames::CollectObjectsExplosionSound); });
  };
  return Goods::Give(debt, std::move(how));
}

Routine LevelChest::LetFly() {
  chest->Trigger("Chest_Close");
  // The gift leaves while the lid is still closing: after 1 second of a clip of 1.5.
  co_await Seconds(chest->ClipLength() * 2 / 3);
  co_await LetRewardsFly();
}

// --- without buttons
Running LevelChest::GiveRewardsSequence() { return GiveRewardsSequence(Draw()); }
Running LevelChest::GiveRewardsSequence(std::vector<GiftAmount> rewards) {
  if (rewards.empty()) return {};
  // Ends a fall still under way, which would otherwise bring back the open button hidden here.
  // InOutGifts must be set before Earn, which books what it holds.
  StopRoutines();
  levelChestOpenButton->SetActive(false);
  InOutGifts = std::move(rewards);
  Earn();
  return Run(GiveWithoutButtons());
}

Routine LevelChest::GiveWithoutButtons() {
  chest->Play("Chest_Come");
  co_await Seconds(0.5f);
  ShowReward(InOutGifts[0]);
  chest->Trigger("Chest_Open");
  AudioManager::Instance->PlaySound(MapAudioNames::LevelChestOpenSound);
  co_await Seconds(1);
  // Every reward is reported and flies, though ShowReward has shown the first alone.
  for (auto& reward : InOutGifts) LevelAnalytics::GiftEarned.Raise("LevelChest", reward);
  co_await LetRewardsFly();
  co_await Seconds(0.5f);
  chest->Trigger("Chest_Close");
  co_await Seconds(0.5f);
}
