/*
 * Puts out every star at each opening, so that no earlier choice still shows.
 */
#include "app/popups/RateUsPopup.h"

DESCRIBE(RateUsPopup, Stars)

void RateUsPopup::OnShown() {
  for (auto& star : Stars->Children()) star->Child("Lit")->SetActive(false);
}
