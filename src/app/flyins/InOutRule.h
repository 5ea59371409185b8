// How the rewards of one kind fly: how many, along which path, how fast, and with what sound and sparkle.
#pragma once
#include "engine/Drawing.h"

enum class AudioType;
enum class MenuAudioNames;
enum class MapAudioNames;
enum class GameAudioNames;

enum class MovementType {
  Blank,
  Linear,
  Curve,
  DropToGroundAndLinear,
  DropToGroundAndCurve,
  Scale,  // grows or shrinks in its place
};

// What designers set for a kind of flight, and a feature may change for a single one. Times are in seconds, lengths in
// metres, angles in degrees.
struct InOutTuning {
  Sprite InOutSprite;  // none: as in the item's template
  float BeforeSpawnWaitTime = 0;
  SortingLayer InOutSpriteSortingLayer;
  int InOutSpriteOrderInLayer = 0;
  int LayerChange = 0;  // 1: each item lies over the one before

  int MaxAmount = 10;
  float SpawnDelay = 1;  // between two items; 0: all at once
  ::MovementType MovementType = MovementType::Linear;

  // On a straight path metres a second, and what is gained in a second. On the others a factor on the time of the path,
  // and what is gained in a frame.
  float StartSpeed = 1, SpeedChangeAmount = 0;
  float SpeedChangeFirstWaitTime = 0;  // before an item sets off

  float StartScale = 1, MidPointScale = 1, EndScale = 1;  // on curved paths
  float RotateAmountMin = 0, RotateAmountMax = 0;         // a second
  float CurveMaxTime = 0;
  float CurveRandomizerMin = 0.2f, CurveRandomizerMax = 0.2f;  // how far a path bends

  float DropMaxTime = 1;
  float DropXChange = 0;  // a frame; each item draws its own
  float DropXChangeRandomMax = 1, DropXChangeRandomMin = -1;
  float DropStartScale = 1, DropEndScale = 1;
  float DropYMultiplier = 0;  // height of the drop
  float DropAfterWaitTime = 0;

  Template MovementParticle;  // flies with the item
  Template EndParticle;       // plays where it lands

  bool PerformAlphaTransition = false;
  float AlphaTransitionStart = 0, AlphaTransitionEnd = 0;

  bool HasSound = false;  // when items land
  ::AudioType AudioType{};
  MenuAudioNames MenuAudioName{};
  MapAudioNames MapAudioName{};
  GameAudioNames GameAudioName{};
  Curve SoundPitchCurve;  // by the item's number, as a part of all
};

struct InOutRule : InOutTuning {
  InOutRule();
  std::string Name;
  std::string description;
};
