// What the no-internet popup says.
#pragma once
#include "app/popups/UiGroup.h"

enum class NoInternetOptions { PurchaseFailed, Failed };

class UiGroupNoInternet : public UiGroup<NoInternetOptions> {};
class UiMemberNoInternet : public UiMember<NoInternetOptions> {};
