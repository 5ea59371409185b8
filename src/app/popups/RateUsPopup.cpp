#include "app/popups/RateUsPopup.h"

DESCRIBE(RateUsPopup)
