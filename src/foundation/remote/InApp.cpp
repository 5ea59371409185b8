/*
 * Starts each TotalInApps with one InApp per kind, BLANK included.
 */
#include "foundation/remote/InApp.h"

DESCRIBE(InApp, inApp)
DESCRIBE(TotalInApps, concept_, inApps)

TotalInApps::TotalInApps() {
  for (auto& kind : AllOf<InAppEnum>()) inApps.emplace_back().inApp = InAppEnum(kind.value);
}
