// Whom a mini game is about: all that looks or reads otherwise for a chick than for somebody else.
#pragma once
#include "engine/Content.h"

struct MiniGameConceptMapSceneReferences {
  std::string MiniGameMenuPlayConceptLocalizationKey;  // what is to be done
  std::string MiniGameConceptMapIconLocalizationKey;   // the call for help beside the level's button
  Template MiniGameConceptMenuPlayTemplate;            // the picture in the window that starts the game
  Template MiniGameConceptMapIconTemplate;             // the character on the level's button
};

struct MiniGameConceptInGameReferences {
  std::string MiniGameConceptTutorialLocalizationKey;  // the explanation
  std::string MiniGameConceptIconLocalizationKey;      // beside the goal
  std::string MiniGameConceptQuitGameLocalizationKey, MiniGameConceptLevelFailedPopupLocalizationKey;  // of windows
  Template MiniGameConceptGameplayAnimationTemplate;  // the character in the field, with all that threatens it
  Template MiniGameConceptPreWinAnimationPlaceHolderTemplate, MiniGameConceptLevelCompleteAnimationTemplate;  // windows
  Template MiniGameConceptInoutButtonTemplate;       // what flies from the goal into the first of these
  Sprite MiniGameConceptQuitGameAnimationSprite;     // in the window that asks before leaving
  Template MiniGameConceptLevelFailedPopupTemplate;  // the picture in "Try again"
};

struct MiniGameConceptSO {
  MiniGameConceptMapSceneReferences Map;
  MiniGameConceptInGameReferences InGame;

  static bool Has(const std::string& name);
  static const MiniGameConceptSO& Of(const std::string& name);  // an empty one if nobody is called so
};
