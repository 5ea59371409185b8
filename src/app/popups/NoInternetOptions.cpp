/*
 * Only describes the two concrete types; their behaviour comes from the UiGroup and UiMember
 * templates.
 */
#include "app/popups/NoInternetOptions.h"

DESCRIBE(UiGroupNoInternet, ActiveMember)
DESCRIBE(UiMemberNoInternet, option)
