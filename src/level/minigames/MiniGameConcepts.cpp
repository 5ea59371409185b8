/*
 * Finds by name, in a table from a JSON file, what a mini game shows and says for its character.
 */
#include "level/minigames/MiniGameConcepts.h"

#include "engine/Describe.h"
#include "engine/Log.h"

DESCRIBE(MiniGameConceptMapSceneReferences, MiniGameMenuPlayConceptLocalizationKey,
         MiniGameConceptMapIconLocalizationKey, MiniGameConceptMenuPlayTemplate, MiniGameConceptMapIconTemplate)
DESCRIBE(MiniGameConceptInGameReferences, MiniGameConceptTutorialLocalizationKey, MiniGameConceptIconLocalizationKey,
         MiniGameConceptQuitGameLocalizationKey, MiniGameConceptLevelFailedPopupLocalizationKey,
         MiniGameConceptGameplayAnimationTemplate, MiniGameConceptPreWinAnimationPlaceHolderTemplate,
         MiniGameConceptLevelCompleteAnimationTemplate, MiniGameConceptInoutButtonTemplate,
         MiniGameConceptQuitGameAnimationSprite, MiniGameConceptLevelFailedPopupTemplate)
DESCRIBE(MiniGameConceptSO, Map, InGame)

static const Table<OrderedMap<std::string, MiniGameConceptSO>> concepts{"level/minigames/Concepts.json"};

bool MiniGameConceptSO::Has(const std::string& name) { return concepts->Find(name); }
// A reference must outlive the call, so an unknown name yields one static empty record and not a
// temporary. Each such call logs an error; Has asks the same without logging, which lets the list
// of games be sifted beforehand.
const MiniGameConceptSO& MiniGameConceptSO::Of(const std::string& name) {
  static const MiniGameConceptSO nobody;
  if (auto* found = concepts->Find(name)) return *found;
  Log::Error("No mini game is about {0}!", name);
  return nobody;
}
