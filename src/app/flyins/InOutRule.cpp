/*
 * Registers the fields of tunings, rules and the rule collection with DESCRIBE, and gives each new
 * rule a pitch curve to start from. InOutRule lists just its own two fields, because those it
 * inherits are described with InOutTuning. A field added to one of these types has to be named
 * here as well to be described.
 */
#include "app/audio/SoundNames.h"
#include "app/flyins/InOutRules.h"

DESCRIBE(InOutTuning, InOutSprite, BeforeSpawnWaitTime, InOutSpriteSortingLayer, InOutSpriteOrderInLayer, LayerChange,
         MaxAmount, SpawnDelay, MovementType, StartSpeed, SpeedChangeAmount, SpeedChangeFirstWaitTime, StartScale,
         MidPointScale, EndScale, RotateAmountMin, RotateAmountMax, CurveMaxTime, CurveRandomizerMin,
         CurveRandomizerMax, DropMaxTime, DropXChange, DropXChangeRandomMax, DropXChangeRandomMin, DropStartScale,
         DropEndScale, DropYMultiplier, DropAfterWaitTime, MovementParticle, EndParticle, PerformAlphaTransition,
         AlphaTransitionStart, AlphaTransitionEnd, HasSound, AudioType, MenuAudioName, MapAudioName, GameAudioName,
         SoundPitchCurve)
DESCRIBE(InOutRule, Name, description)
DESCRIBE(InOutRules, campaignInOutRule, dailyRewardInOutRule, eventClaimInOutRule, firstSessionGiftInOutRule,
         harvestFreeTimerInOutRule, harvestFromFieldScreenInOutRule, levelChestPlayGiftInOutRule,
         levelWinMapCoinsInOutRule, luckyWheelFirstSpinGiftInOutRule, rewardedVideoInOutRule, goldenKeyFlyToMenuPlay,
         coinFlyToMenuPlay, gameInAppInOutRule, gameStarInOutRule, updateGiftInOutRule, welcomeGiftBackInOutRule,
         inAppCoinInOutRule, piggyClaimScreen, piggyGameWin, piggyMapButton, endlessTreasureMovingGiftInOutRule,
         endlessTreasureScaleGiftInOutRule, endlessTreasureChestGiftInOutRule, battlePassChestGiftSpawnInOutRule,
         battlePassChestGiftFlyInOutRule, battlePassAcornInOutRule, battlePassMapButtonInOutRule,
         lifeShopSingleLifeInOutRule, permanentConceptGiftInOutRule)

static const Table<InOutTuning> commonTunings{"app/flyins/rules/"};  // that rules use

// Both keys hold 1, so the pitch is the same for the first and the last item until a rule brings
// other keys. A bare InOutTuning doesn't get them.
InOutRule::InOutRule() { SoundPitchCurve.Keys = {{0, 1}, {1, 1}}; }
