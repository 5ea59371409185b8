/*
 * Registers the fields of the small flight components with DESCRIBE; the carrier has none.
 */
#include "app/flyins/InOutObject.h"

DESCRIBE(InOutObject, RuleRef)
DESCRIBE(InOut, target)
DESCRIBE(InOutRuleCarrier)
