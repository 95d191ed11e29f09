#pragma once

#include <cstdint>
#include <memory>
#include <optional>

#include "engine/object/Data.h"
#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "items/screens/storage/ItemCatalogue.h"

class CommonToggleView;
class ItemContinueUseOrBuyView;
class ItemListView;
class NotifyItemRefresh;
class NotifyRewardListEvent;
namespace Engine {
class RectTransform;
}
namespace TableManager {
class ItemSetting;
class StoreSetting;
}  // namespace TableManager
namespace Utility::UI {
class UIRootHandler;
}

NAMED_ENUM(StorageType, Storage = 0, Shop = 1, Guild = 2);

/// The player's bag, the shop and his alliance's shop. It stands beside the window's root, whose events call it. Takes
/// a StorageInitData or nothing; shown again with the same data, it keeps the tabs that the player has chosen.
class StorageUI : public BaseComponent {
public:
    void OnShow();
    void OnHide();
    void OnUIDestroyFromBase();
    void OnBackButton();

    void SetStorageType(int type);
    void SetStorageSubType(int subType);

    void OnItemUseClick(int itemId);
    void OnItemBuyClick(int goodsId);
    /// Lists what a package holds.
    void OnItemDetialClick(int itemId, Engine::RectTransform* target);

    void OnGoToJoinGuild();
    void OnClickGold();
    /// Leads to the alliance's research, where coins are earned.
    void OnClickGuildCoin();

private:
    using Entry = std::shared_ptr<StorageItemBind>;

    void SetUp();
    void ChooseTabs();
    bool IsInGuild() const;
    void CheckGuild();
    void RefreshContent();
    void RefreshItem(const NotifyItemRefresh& event);
    void ShowRewardList(const NotifyRewardListEvent& event);

    // StorageUIActions.cpp
    /// True, with a hint, when what the item adds to is full.
    bool IsOverLimit(const TableManager::ItemSetting& item) const;
    void AskToTeleport(const Entry& entry);
    /// False for an item that renames nothing.
    bool OpenRenaming(const TableManager::ItemSetting& item);
    void UseItem(const Entry& entry);
    void AskHowManyToUse(const Entry& entry);
    /// What the player has of the offer's currency; nothing for one that this window does not take.
    std::optional<std::int64_t> FundsFor(const TableManager::StoreSetting& goods) const;
    void ShowLackOfFunds(const TableManager::StoreSetting& goods) const;
    void OnItemBuyClick(const TableManager::StoreSetting& goods, int amount);

    static constexpr auto Optional = Engine::Unset::StaysEmpty;
    Engine::Field<Utility::UI::UIRootHandler> root{this, "root"};
    Engine::Field<ItemListView> targetList{this, "targetList"};
    Engine::Field<CommonToggleView> storageTypeToggles{this, "storageTypeToggles"};
    Engine::Field<CommonToggleView> storageSubTypeToggles{this, "storageSubTypeToggles"};
    Engine::Field<Engine::SceneObject> guildCheckText{this, "guildCheckText", Optional};  ///< asks him to join one
    /// Where the dialog goes; without one, beside its template.
    Engine::Field<Engine::SceneObject> dialogParent{this, "dialogParent", Optional};
    Engine::Field<ItemContinueUseOrBuyView> buyOrUseItemTemplate{this, "buyOrUseItemTemplate", Optional};

    Engine::Ref<ItemContinueUseOrBuyView> buyOrUseItemRoot;
    StorageType nowStorageType = StorageType::Storage;
    StorageSubType nowStorageSubType = StorageSubType::Special;
    ItemCatalogue _items, _normalStores, _guildStores;
    ItemCatalogue::Entries _selectedItems;
    Engine::DataPtr _tabsChosenBy;
    bool _firstInit = true;
};
