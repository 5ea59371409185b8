/*
 * Shows the crowns held in SceneManagement in two ways, as a row and as the single highest one.
 * Both components read the count when they are enabled and don't follow later changes. The single
 * crown also uses a flag in BoosterAndCrownManager, which outlasts the component, to tell a new
 * top crown from one already seen.
 */
#include "level/boosters/CrownStreak.h"

#include "app/audio/AudioManager.h"
#include "app/scenes/SceneManagement.h"
#include "foundation/prefs/StaticGameVariables.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "level/boosters/BoosterAndCrownManager.h"

DESCRIBE(CrownStreak, Crowns, Missing)
DESCRIBE(CrownAnimationController, CrownAnimator, Crown, CrownAnimationPlay, DeActiveCrownAnimator)

static int CrownCount() { return SceneManagement::Instance ? SceneManagement::Instance->CrownControl : 0; }
// Numbers start at 1, so callers with an index from 0 add one.
static Sprite CrownSprite(int number) { return Sprite(Format("icon_crown_{0}", number)); }

bool CrownStreak::IsOpen() { return StaticPlayerPref::LastOpenedLevel() >= StaticGameVariables::CrownOpeningLevel(); }

void CrownStreak::OnEnabled() {
  static constexpr float pale = 0.38f;
  // With two crowns, the entries 0 and 1 get icon_crown_1 and icon_crown_2, and entry 2 gets
  // Missing and a pale ball.
  for (int i = 0; i < int(Crowns.size()); ++i) {
    bool isWon = i < CrownCount();
    Crowns[i]->Child("Crown")->Get<Picture>()->Sprite = isWon ? CrownSprite(i + 1) : Missing;
    Crowns[i]->Child("Glow")->SetActive(isWon);
    Crowns[i]->Child("Ball")->Get<Group>()->Alpha = isWon ? 1 : pale;
  }
}

void CrownAnimationController::OnEnabled() {
  // Hidden first, so that with no crowns nothing is left showing.
  DeActiveCrownAnimator();
  Run(CheckCrownImage());
}

Routine CrownAnimationController::CheckCrownImage() {
  co_await EndOfFrame();
  int crowns = CrownCount();
  bool& isThirdKnown = BoosterAndCrownManager::Instance->crownLevelThree;
  // isThirdKnown is a reference and already holds the new state here. On first reaching mostCrowns
  // the flag goes from false to true and the crown falls; the next time both are true and it nods.
  // Below mostCrowns it falls each time, and the flag is cleared for the next streak.
  bool wasKnown = std::exchange(isThirdKnown, crowns == SceneManagement::mostCrowns);
  if (crowns > 0) CrownAnimationPlay(crowns, !wasKnown || !isThirdKnown);
}

void CrownAnimationController::CrownAnimationPlay(int crownLevel, bool isNew) {
  Crown->Sprite = CrownSprite(crownLevel);
  CrownAnimator->object->SetActive(true);
  CrownAnimator->Trigger(isNew ? "Fall" : "Nod");
  AudioManager::Instance->PlaySoundOneShot(MapAudioNames::CrownSound);
}
void CrownAnimationController::DeActiveCrownAnimator() { CrownAnimator->object->SetActive(false); }
