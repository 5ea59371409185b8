/*
 * Keeps the count of users on the sign itself, so all Busy objects for one sign share it: with two
 * of them users goes from 2 to 1 to 0, and only the 0 hides it.
 */
#include "app/popups/Busy.h"

struct BusySign : Component {  // on what is shown
  int users = 0;
};
DESCRIBE(BusySign, users)

Busy::Busy(Ref<Object> sign) : sign(sign) {
  if (!sign) return;
  auto counter = sign->Get<BusySign>();
  if (!counter) counter = sign->Add<BusySign>();
  ++counter->users;
  sign->SetActive(true);
}
Busy::~Busy() {
  if (sign && --sign->Get<BusySign>()->users == 0) sign->SetActive(false);
}
