// What the popup that asks "Are you sure?" says, and what its green button does, for each kind of question.
#pragma once
#include "engine/Complete.h"
#include "engine/Text.h"

enum class ConfirmationType { Uninitialized, TeamLeave, TeamRemove1Of2, TeamPromote, TeamDemote, TeamRemove2Of2 };

struct ConfirmationLocalizationData {
  struct ConfirmationData {
    TextKey titleKey, contentKey;
    std::string confirmButtonType;  // the name of a button's action
  };
  static ConfirmationData GetKeys(ConfirmationType type);  // fails for a kind without a row

  Complete<OrderedMap<ConfirmationType, ConfirmationData>, Each<ConfirmationType, ConfirmationType::Uninitialized>>
      rules;
};
