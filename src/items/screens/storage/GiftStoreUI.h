#pragma once

#include <string>

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "items/screens/storage/ItemCatalogue.h"

class CommonToggleView;
class ItemListView;
class LanguageSwitcher;
namespace Engine {
class RectTransform;
}
namespace TableManager {
class StoreSetting;
}
namespace Utility::UI {
class UIRootHandler;
}

/// Sells items for gold, to be sent to another player. It stands beside the window's root, whose events call it. Takes
/// the name of that player.
class GiftStoreUI : public BaseComponent {
public:
    void OnShow();
    void OnHide();
    void OnBackButton();
    void OnClickGold();

    void SetStorageSubType(int subType);
    /// Sends one.
    void OnItemSendGiftClick(int goodsId);
    void OnItemSendGiftClick(const TableManager::StoreSetting& goods, int amount);
    /// Lists what a package holds.
    void OnItemDetialClick(int itemId, Engine::RectTransform* target);

private:
    void RefreshContent();

    Engine::Field<Utility::UI::UIRootHandler> root{this, "root"};
    Engine::Field<ItemListView> targetList{this, "targetList"};
    Engine::Field<StorageSubType> nowStorageSubType{this, "nowStorageSubType"};
    Engine::Field<CommonToggleView> storageSubTypeToggles{this, "storageSubTypeToggles"};
    Engine::Field<LanguageSwitcher> displayNameText{this, "displayNameText", Engine::Unset::StaysEmpty};

    ItemCatalogue _normalStores;
    ItemCatalogue::Entries _selectedItems;
    std::string targetPlayerName;
};
