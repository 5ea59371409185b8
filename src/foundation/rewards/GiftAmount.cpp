/*
 * Describes gift amounts and their lists by field name, and writes one gift as text.
 */
#include "foundation/rewards/GiftAmount.h"

#include "engine/Log.h"

DESCRIBE(GiftAmount, type, amount)
DESCRIBE(GiftClass, giftType, amount, unlimitedLifeType)
DESCRIBE(GiftClassList, giftClasses)

std::string GiftAmount::ToText() const { return Format("GiftAmount(type={0}, amount={1})", type, amount); }
