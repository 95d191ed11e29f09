/*
 * Shows the player's finished towers one type at a time, with the stones of that type above them.
 * OnShow, Refresh and OnTabChanged all end in ShowTowerByType, which skips a type that is already
 * shown. Each type that has been shown is collected in a set, and OnHide asks the tower system to
 * modify the new flags of the towers of those types.
 */
#include "defences/screens/towers/PowerTowerStorageUI.h"

#include "app/subsystems/SystemManagerExtension.h"
#include "base/screens/hud/MineIconWithAmountText.h"
#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "tables/base/PowerTowerSettings.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/ItemTypes.h"
#include "ui/text/UITextHandler.h"

ENGINE_COMPONENT(PowerTowerStorageUI);

void PowerTowerStorageUI::OnShow() {
    HOTFIX(OnShow);
    PowerTowerListUI::OnShow();
    Refresh();
}

void PowerTowerStorageUI::OnHide() {
    HOTFIX(OnHide);
    PowerTowerListUI::OnHide();
    auto* const towers = GetSubsystem<PowerTowerSystem>();
    if (!towers) return;
    Towers seen;
    for (const PowerTowerType type : _modifyNewFlagTowerTypes) {
        towers->GetPowerTowerByType(int(type), seen);
        towers->RequestModifyNewFlag(seen);
    }
}

void PowerTowerStorageUI::Refresh() {
    HOTFIX(Refresh);
    // Max stands for no type, so setting it here gets past the early return in ShowTowerByType and
    // redraws the same tab. At the first call nothing is shown yet, and Fight is taken.
    const PowerTowerType shown = std::exchange(_currentPowerTowerType, PowerTowerType::Max);
    ShowTowerByType(shown == PowerTowerType::Max ? PowerTowerType::Fight : shown);
}

void PowerTowerStorageUI::OnTabChanged() {
    HOTFIX(OnTabChanged);
    if (const auto chosen = _tabs.Chosen()) ShowTowerByType(*chosen);
}

void PowerTowerStorageUI::ShowTowerByType(PowerTowerType type) {
    HOTFIX(ShowTowerByType, type);
    if (type == _currentPowerTowerType) return;
    _currentPowerTowerType = type;
    _modifyNewFlagTowerTypes.insert(type);
    Towers towers = FinishedTowers();
    // The total is written before the list is cut down to one type, so it counts the finished
    // towers of every type against the limit.
    totalTowerText->SetText(Core::Format("{0:#,0}/{1:#,0}", towers.size(),
                                         TableManager::ParameterSettings::SingleSetting().MaxPowerTowerCount));
    std::erase_if(towers, [type](const auto& tower) { return tower->Setting()->Type != int(type); });
    ShowStones(type);
    ShowTowers(std::move(towers));
}

void PowerTowerStorageUI::ShowStones(PowerTowerType type) {
    HOTFIX(ShowStones, type);
    // Relies on the item types and the tower types running in the same order. Fight gives
    // ePOWER_MINE_ATK itself, and a type two places after Fight gives the item type two places
    // after it.
    const int itemType = int(EItemType::ePOWER_MINE_ATK) + int(type) - int(PowerTowerType::Fight);
    const auto* const stones = TableManager::ItemSettings::GetItemsByItemType(itemType);
    if (!stones) return;
    MineIconWithAmountText* const icons[] = {chippedMine, commonMine, flawlessMine, perfectMine};
    // Stops at the shorter of the two lists, so a type with three stones fills three icons and
    // leaves the fourth untouched.
    for (std::size_t place = 0; place < std::min(std::size(icons), stones->size()); ++place) {
        icons[place]->GetObject().SetActive(true);
        icons[place]->SetItemSetting(*(*stones)[place]);
    }
}
