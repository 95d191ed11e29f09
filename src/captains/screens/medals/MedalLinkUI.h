/*
 * Declares the window that links an item to the stages dropping it. Callers open it with
 * MedalLinkInitData; the stage rows then use the public methods to switch between item and drops
 * or to offer stamina, while the private listeners react to changed medals, items and stages.
 */
#pragma once

#include <memory>

#include "ui/lists/RecordRows.h"
#include "ui/windows/UIRootHandler.h"

class BattleSceneEvent;
class ItemInfoBindView;
class ItemUseOrBuyView;
class MedalDropListUI;
class MedalNotifyEvent;
class MedalStageItemUI;
namespace Engine {
class RectTransform;
class Text;
}  // namespace Engine
namespace TableManager {
class ItemSetting;
class PVEStageSetting;
}  // namespace TableManager

/// Shows which stages drop an item, a captain's medal or any other, and sweeps them.
class MedalLinkUI : public Utility::UI::UIRootHandler {
public:
    struct MedalLinkInitData : Engine::Data {
        // Takes a reference but stores a pointer, so the setting has to live as long as this data
        // is used.
        MedalLinkInitData(const TableManager::ItemSetting& itemSetting, int needAmount, int amount)
            : ItemSetting(&itemSetting), NeedAmount(needAmount), Amount(amount) {}

        const TableManager::ItemSetting* ItemSetting;
        int NeedAmount;
        int Amount;  ///< what the player has
    };

    void OnCreated() override;
    void OnShow() override;
    void OnReloaded() override;

    /// Shows what a stage drops in place of the item.
    void ShowDetails(MedalStageItemUI& row, const TableManager::PVEStageSetting& stageSetting);
    // Brings the item back and turns off the toggle of every row.
    void HideDetails();
    /// Offers stamina.
    void ShowItemUseOrBuy();

private:
    void Init(const TableManager::ItemSetting& itemSetting, int needAmount, int amount);
    void RefreshAmount();
    void RefreshStamina();
    void ShowItemHint(int itemID, Engine::RectTransform* target);
    void OnMedalNotify(const MedalNotifyEvent& event);
    void OnItemsChanged();
    void OnStageNews(const BattleSceneEvent& event);

    Engine::Field<ItemInfoBindView> ItemIcon{this, "ItemIcon"};
    Engine::Field<Engine::Text> StaminaText{this, "StaminaText"};
    Engine::Field<MedalStageItemUI> StageUI{this, "StageUI"};
    Engine::Field<MedalDropListUI> DropListUI{this, "DropListUI"};
    Engine::Field<ItemUseOrBuyView> StaminaItem{this, "StaminaItem"};

    RecordRows _stageList;
    // Null until the first Init; the listeners check it because they are registered earlier, in
    // OnCreated.
    const TableManager::ItemSetting* _itemSetting = nullptr;
    int _needAmount = 0, _amount = 0;
};
