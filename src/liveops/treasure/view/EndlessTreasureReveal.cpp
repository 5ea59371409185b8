/*
 * Plays the claiming of a package as one coroutine: a chest may fall and be tapped open, the
 * rewards grow in their places, a tap on the claim button gives the goods, and everything is
 * cleared away once they have flown. ShowClaimableRewards awaits the other routines one after
 * another, so their order in the code is the order on the screen. They share shown, which links a
 * kind of gift to its place, and isTapped, which Tap sets and WaitForTap waits for.
 */
#include "liveops/treasure/view/EndlessTreasureReveal.h"

#include "app/audio/AudioManager.h"
#include "app/flyins/InOutManager.h"
#include "app/flyins/InOutPrefs.h"
#include "engine/Tween.h"
#include "liveops/gifts/GiftSounds.h"

DESCRIBE(EndlessTreasureReveal, chest, closedChest, openChest, rewards, places, openButton, claimButton,
         chestGiftDistance, Tap)

static void PlaySound(MapAudioNames name) { AudioManager::Instance->PlaySoundOneShot(name); }

static constexpr float fading = 0.2f, chestOpening = 1, leaving = 0.2f, rising = 0.2f, shrinking = 0.15f,
                       betweenRewards = 0.5f, afterRewards = 0.6f;

void EndlessTreasureReveal::OnEnabled() {
  for (auto& part : {chest->object, openButton, claimButton}) part->SetActive(false);
  HideRewards();
  Get<Group>()->Alpha = 0;
  Tween::Fade(object, 1, fading);
}
void EndlessTreasureReveal::HideRewards() {
  for (auto& place : places) place->object->SetActive(false);
}

Routine EndlessTreasureReveal::ShowClaimableRewards(std::string what, bool isChest, EndlessTreasureLook look) {
  chest->object->SetActive(false);
  if (isChest) co_await ThrowTheChest(look);
  // Filled while the goods are still owed, because Owed runs empty once they are given; HowToGive
  // needs these places later.
  shown = ShowEach(Goods::Owed(what), places);
  co_await BringOut(isChest);
  co_await WaitForTap(claimButton);
  PlaySound(MapAudioNames::EndlessTreasureTapToClaim);
  // Kept rather than awaited here, so that the chest can close while the gifts are on their way.
  // It is awaited before HideRewards switches off their places.
  auto flying = Goods::Give(what, HowToGive());
  co_await Until([&what] { return Goods::Owed(what).empty(); });
  co_await Seconds(betweenRewards);
  if (isChest) co_await CloseTheChest();
  co_await Seconds(afterRewards);
  co_await flying;
  HideRewards();
}

// --- the chest
Routine EndlessTreasureReveal::ThrowTheChest(EndlessTreasureLook look) {
  closedChest->Sprite = look.closed;
  openChest->Sprite = look.open;
  // CloseTheChest has shrunk the chest to nothing, so without this a second chest would stay
  // invisible.
  chest->object->SetLocalScale({1, 1});
  chest->object->SetActive(true);
  PlaySound(MapAudioNames::LevelChestFall);
  co_await Seconds(chest->ClipLength());
  PlaySound(MapAudioNames::EndlessTreasureChestIdle);
  co_await WaitForTap(openButton);
  chest->Trigger("Chest_Open");
  PlaySound(MapAudioNames::EndlessTreasureChestOpen);
  co_await Seconds(chestOpening);
}

Routine EndlessTreasureReveal::CloseTheChest() {
  chest->Trigger("Chest_Close");
  co_await Seconds(chest->ClipLength());
  co_await Tween::Scale(chest->object, {}, leaving).Ease(Ease::InBack);
}

// --- the rewards
Routine EndlessTreasureReveal::BringOut(bool isChest) {
  auto& flights = *InOutManager::Instance;
  auto& rule = isChest ? flights.endlessTreasureChestGiftInOutRule : flights.endlessTreasureScaleGiftInOutRule;
  rewards->Offset.y = isChest ? chestGiftDistance : 0;
  rewards->Get<Group>()->Alpha = 0;
  for (auto& place : places) place->object->SetLocalScale({});
  co_await NextFrame();  // they have found their places
  // With a chest the rewards start where it stands and rise to their own place.
  if (isChest) rewards->object->SetLocalPosition(chest->object->LocalPosition());
  Tween::MoveLocal(rewards->object, rewards->Home(), rising).Ease(Ease::OutQuad);
  Tween::Fade(rewards->object, rule.AlphaTransitionEnd, rule.CurveMaxTime);
  for (auto& place : places)
    Tween::Scale(place->object, Vector2(1, 1) * rule.EndScale, rule.CurveMaxTime).Ease(Ease::OutBack);
  // The tweens above aren't awaited. This covers the fade and the growing, which both last
  // CurveMaxTime.
  co_await Seconds(rule.CurveMaxTime);
}

Giving EndlessTreasureReveal::HowToGive() const {
  Giving how(&InOutRules::endlessTreasureMovingGiftInOutRule);
  for (auto& [kind, place] : shown) how.places[kind] = place->object;
  how.pause = betweenRewards;
  // The closure holds its own copy of shown and not this component, so a later reveal that refills
  // shown doesn't change flights under way.
  how.leaving = [shown = shown](GiftType kind, InOutPrefs& flight) {
    SoundOnItsWay(kind, flight);
    if (auto* place = shown.Find(kind))
      flight.AfterParticleSpawnActions.Always([place = *place] {
        if (place) InOutManager::Instance->Shrink(place->object, shrinking);
      });
  };
  return how;
}

// --- taps
Routine EndlessTreasureReveal::WaitForTap(Ref<Object> button) {
  // Cleared before the button appears. The tap that opened the chest leaves this true, and the
  // claim would otherwise go through at once.
  isTapped = false;
  button->SetActive(true);
  co_await Until([this] { return isTapped; });
  button->SetActive(false);
}
void EndlessTreasureReveal::Tap() { isTapped = true; }
