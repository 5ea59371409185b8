/*
 * Finds the text keys and button action for a kind of question in a table read from content. A
 * kind without a row throws std::out_of_range, so callers have to pass one that has its texts.
 */
#include "foundation/text/ConfirmationLocalizationData.h"

using ConfirmationData = ConfirmationLocalizationData::ConfirmationData;
DESCRIBE(ConfirmationData, titleKey, contentKey, confirmButtonType)
DESCRIBE(ConfirmationLocalizationData, rules)

static const Table<ConfirmationLocalizationData> data{"foundation/text/confirmations.json"};

ConfirmationData ConfirmationLocalizationData::GetKeys(ConfirmationType type) {
  if (auto* row = data->rules.Find(type)) return *row;
  throw std::out_of_range(Format("no confirmation for {0}", type));
}
