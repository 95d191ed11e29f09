#pragma once

#include "core/types/EnumNames.h"

/// Words that many message boxes share.
NAMED_ENUM(MessageBoxText, Confirm = 0, Cancel, Close, GoTo, Yes, No, GotIt, NoMoreCheck, Powerless, NotImplement,
           Notify, SpendMoney, UseItem, PoorPeople, PurchaseFail, UseFail, RallyFail, RallyLimit, RallyTo, RequestRally,
           RallyTarget, PurchaseSuccessTitle, PurchaseSuccessContent, PurchaseFailTitle, PurchaseFailContent,
           SpendDiamondBuyGold);
