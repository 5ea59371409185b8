/*
 * Looks up a gift's name and description in a table read from content. A kind without a row gets
 * empty keys, not an error.
 */
#include "foundation/rewards/GiftText.h"

#include "engine/Complete.h"
#include "engine/Content.h"

DESCRIBE(GiftText, Name, Description)

using GiftTexts = Complete<OrderedMap<GiftType, GiftText>, EachThat<&IsInStock>>;
static const Table<GiftTexts> texts{"foundation/rewards/Texts.json"};

GiftText GiftText::Of(GiftType kind) {
  auto* text = texts->Find(kind);
  return text ? *text : GiftText();
}
