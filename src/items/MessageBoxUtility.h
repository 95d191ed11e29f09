#pragma once

#include <cstdint>

#include "engine/object/Callback.h"

namespace TableManager {
class ItemSetting;
}

/// The questions and refusals that many screens share.
class MessageBoxUtility {
public:
    using Action = Engine::Callback<void()>;

    /// Checks the player's gold, and asks before it is spent. The item chooses the sound and may be null.
    static void BuyAndUseItemConfirm(int totalPrice, const Action& doNext, const TableManager::ItemSetting* item);
    /// The same for gold that is known to be there.
    static void ConfirmPurchase(std::int64_t totalPrice, const Action& doNext, const TableManager::ItemSetting* item);
    /// Leads to the store. It takes the place of the box on the screen.
    static void GoldNotEnough();
    /// Only a hint.
    static void ShowUseWillOverLimitConfirm();
    /// A stage's attempts are used up. Leads to the VIP privileges.
    static void ShowPVEStageLimit();
};
