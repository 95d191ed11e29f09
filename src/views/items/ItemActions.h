#pragma once

#include <memory>

class ItemContinueUseOrBuyView;
class StorageItemBind;
namespace Engine {
class RectTransform;
}
namespace TableManager {
class ItemSetting;
}

/// What the buttons of several item windows do alike.
namespace ItemActions {

/// Explains the item in a bubble beside the target, or lists what it holds.
void ShowHint(int itemId, Engine::RectTransform* target);
/// Of an item that needs no target. False when the client refuses it.
bool Use(int itemId, int amount);
/// The same, and a refusal is logged.
void UseOrComplain(int itemId, int amount);
/// Opens the dialog in the form that suits the kind of item. The owner has set its callback for uses.
void AskHowManyToUse(ItemContinueUseOrBuyView& dialog, const std::shared_ptr<StorageItemBind>& entry);
/// What one such item adds or saves. One that gives a ship or a bonus counts as 1, and so does one without an effect.
int UnitEffect(const TableManager::ItemSetting& item);

}  // namespace ItemActions
