#pragma once

#include <memory>

#include "engine/object/Callback.h"

class ItemContinueUseOrBuyView;
class StorageItemBind;
namespace TableManager {
class StoreSetting;
}

/// How the stores of single items use and sell.
namespace StoreItems {

using Entry = std::shared_ptr<StorageItemBind>;

/// At once, after a question, or as many as the player chooses in the dialog, which `open` opens. Nothing happens where
/// one lacks. What cannot be used is explained.
void Use(const Entry& entry, ItemContinueUseOrBuyView* dialog,
         void (*open)(ItemContinueUseOrBuyView& dialog, const Entry& entry));

/// Lets the player choose how many to buy, up to what he can pay and keep. Where that is none, he is told why.
void AskHowManyToBuy(const Entry& entry, ItemContinueUseOrBuyView* dialog,
                     const Engine::Callback<void(const TableManager::StoreSetting&, int amount)>& buy);

/// Where his gold does not reach, he is asked whether he wants more.
bool CanPay(const TableManager::StoreSetting& goods, int amount);

}  // namespace StoreItems
