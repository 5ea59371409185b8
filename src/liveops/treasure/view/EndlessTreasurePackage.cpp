/*
 * Fills a card with a package's chests, rewards and price, and plays what happens to it once it is
 * taken or unlocked. The window decides which package a card shows and when each animation runs;
 * the card remembers only the index. A tap is passed on to the manager, whose OnDataChanged then
 * brings the window to act.
 */
#include "liveops/treasure/view/EndlessTreasurePackage.h"

#include "app/audio/AudioManager.h"
#include "app/goods/GiftLabels.h"
#include "engine/Tween.h"
#include "liveops/treasure/EndlessTreasureManager.h"
#include "liveops/treasure/view/EndlessTreasurePopup.h"

DESCRIBE(EndlessTreasurePackage, PackageIndex, chests, packageRewards, claimButton, lockedButton, prices, lock, tick,
         sparks, notAbleToClaimNow, ClaimEndlessReward)

static void PlaySound(MapAudioNames name) { AudioManager::Instance->PlaySoundOneShot(name); }

// --- what it shows
void EndlessTreasurePackage::BuildPackageContent(int package, bool isLocked) {
  PackageIndex = package;
  auto& treasure = *EndlessTreasureManager::Instance;
  EndlessTreasurePackageInfo info(treasure.Data().at(std::size_t(package)));
  for (std::size_t i = 0; i < chests.size(); ++i) {
    chests[i]->object->SetActive(i < info.chests.size());
    // The look comes from the window, which remembers it, so that the chest that is opened later
    // matches the closed one on the card.
    if (i < info.chests.size())
      chests[i]->FillChestData(EndlessTreasurePopup::Instance->LookOf(package, int(i)).closed, info.chests[i]);
  }
  ShowEach(info.singleRewards, packageRewards);
  auto price = treasure.PriceOfPackage(package);
  // An empty price is the manager's sign for a free package.
  for (auto& label : prices) label->Text = price.empty() ? Texts::Get("free") : price;
  tick->SetActive(false);
  // Cards are used again for other packages, and UnlockAnimation leaves the lock hidden, so it is
  // set each time.
  lock->object->SetActive(isLocked);
  SetLocked(isLocked);
}

void EndlessTreasurePackage::SetLocked(bool isLocked) {
  claimButton->SetActive(!isLocked);
  lockedButton->SetActive(isLocked);
}

// --- taps
void EndlessTreasurePackage::ClaimEndlessReward() {
  auto& treasure = *EndlessTreasureManager::Instance;
  // The place is asked at the tap. A card with package 6 while 5 is the current one gets only the
  // floating text, which is destroyed when its flight is over.
  if (PackageIndex == treasure.CurrentEndlessPackageId()) return treasure.ClaimEndlessReward(PackageIndex);
  static constexpr float flyTime = 1, height = 110;
  auto text = notAbleToClaimNow.Create(object->Position(), object);
  Tween::MoveLocal(text, text->LocalPosition() + Vector2(0, height), flyTime).Ease(Ease::OutQuad);
  Tween::Fade(text, 0, flyTime).Ease(Ease::InCubic);
  text->Destroy(flyTime);
}

// --- once it is taken
Routine EndlessTreasurePackage::AnimateTickSign() {
  claimButton->SetActive(false);
  co_await Seconds(1);
  PlaySound(MapAudioNames::EndlessTreasureTickSound);
  sparks->SetActive(false);
  tick->SetActive(true);
  // Invisible before the fade begins, otherwise the tick would show at full strength for a moment.
  tick->Get<Group>()->Alpha = 0;
  co_await Tween::Fade(tick, 1, 0.25f);
  sparks->SetActive(true);
  PlaySound(MapAudioNames::EndlessTreasureTickParticle);
  co_await Seconds(1);
}

Routine EndlessTreasurePackage::UnlockAnimation() {
  PlaySound(MapAudioNames::EndlessTreasureLockOpen);
  lock->Trigger("Unlock");
  // The claim button comes before the wait, so the package can be taken while the lock is still
  // opening.
  SetLocked(false);
  co_await Seconds(lock->ClipLength());
  lock->object->SetActive(false);
}
