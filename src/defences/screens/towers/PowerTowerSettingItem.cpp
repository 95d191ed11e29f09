/*
 * Presents one producible tower with its material cost and starts its production. SetTowerSetting
 * stores the table row, fills the texts and looks up the player's stock of the material; ShowStock
 * then shows whether it suffices. OnFrame repeats ShowStock when the stock changes. Both clicks
 * start again from the stored row through Material, and OnProduceClick checks the tower limit and
 * the stock itself before it sends the request.
 */
#include "defences/screens/towers/PowerTowerSettingItem.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "defences/screens/towers/PowerTowerLevelText.h"
#include "defences/screens/towers/PowerTowerSubPanel.h"
#include "defences/screens/towers/PowerTowerViews.h"
#include "defences/towers/PowerTowerSystem.h"
#include "defences/towers/PowerTowerUtility.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/ItemSystem.h"
#include "items/WorkingFormula.h"
#include "player/system/AttributeType.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/base/ManufactureSettings.h"
#include "tables/base/PowerTowerSettings.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/items/ItemSettings.h"
#include "ui/hints/HintManager.h"
#include "ui/switches/SceneObjectExtensionMethods.h"
#include "ui/text/UITextHandler.h"
#include "ui/time/TimeText.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(PowerTowerSettingItem);

void PowerTowerSettingItem::SetTowerSetting(const TableManager::PowerTowerSetting& row) {
    HOTFIX(SetTowerSetting, row);
    // Only the address is kept, so the row must outlive its use by this card.
    _towerSetting = &row;
    // Cleared before the early returns below, so that OnFrame does not go on showing the stock of
    // the previous tower's material.
    _itemInfo = nullptr;
    towerNameText->SetStringKey(row.Name);
    PowerTowerViews::ShowIcon(*towerIcon, towerIconCollection, row.IconResources);
    levelText->SetLevel(row.Level, PowerTowerType(row.Type));
    if (powerText) powerText->SetText(Core::Format("{0:#,0}-{1:#,0}", row.MinPower(), row.MaxPower()));
    const auto* const requirement = row.RequirementSetting();
    // The duration comes from WorkingFormula, not straight from the requirement, and is worked out
    // only when the card is filled.
    if (timeText && requirement)
        timeText->SetSeconds(WorkingFormula::RemainingWorkTime(AttributeType::WorkBonusPowerTowerProducing,
                                                               requirement->RequirementTime));

    const auto* const material = Material();
    if (!material) return Debug::LogErrorFormat("no materail !! tower id: {0}", row.PowerTowerID, LogTag::Designer);
    const auto* const stone = material->ItemSetting();
    if (!stone) return Debug::LogErrorFormat("no stone {0} for tower {1}", material->ItemID, row.PowerTowerID);
    if (mineIcon) PowerTowerViews::ShowIcon(*mineIcon, mineIconCollection, stone->IconResources);
    if (mineLevelText) mineLevelText->SetText(PowerTowerUtility::LevelToString(stone->Quality));
    const auto* const items = GetSubsystem<ItemSystem>();
    _itemInfo = items ? items->GetItem(stone->ItemID) : nullptr;
    if (_itemInfo) ShowStock(*material);
}

const TableManager::ManufactureMaterialSetting* PowerTowerSettingItem::Material() const {
    HOTFIX(Material);
    const auto* const requirement = _towerSetting ? _towerSetting->RequirementSetting() : nullptr;
    const auto* const materials = requirement ? requirement->GetMeterialList() : nullptr;
    // Only the first material counts. A missing row, requirement or list gives null, which callers
    // must handle.
    return materials && !materials->empty() ? materials->front() : nullptr;
}

void PowerTowerSettingItem::ShowStock(const TableManager::ManufactureMaterialSetting& material) {
    HOTFIX(ShowStock, material);
    // Needs a non-null _itemInfo. Remembering the amount here lets OnFrame skip frames without a
    // change.
    const int owned = _lastItemAmount = _itemInfo->Amount, needed = material.ItemAmount;
    const bool isEnough = owned >= needed;
    // A shortage colours the owned part alone: 1200 of 1500 reads 1,200/1,500 with the 1,200
    // tinted.
    if (costText)
        costText->SetText(isEnough ? Core::Format("{0:#,0}/{1:#,0}", owned, needed)
                                   : Core::Format("<color=#F47C7CFF>{0:#,0}</color>/{1:#,0}", owned, needed));
    if (produceBtn) produceBtn->SetInteractable(isEnough);
    SceneObjectExtensionMethods::SetActiveSafe(VFXObj, isEnough);
    // A different threshold from the cost: the hint depends on PowerMineUpgrade, not on what this
    // tower needs.
    SceneObjectExtensionMethods::SetActiveSafe(
        canTranformHint, owned >= TableManager::ParameterSettings::SingleSetting().PowerMineUpgrade);
}

void PowerTowerSettingItem::OnFrame() {
    HOTFIX(OnFrame);
    if (!_itemInfo || !costText || _itemInfo->Amount == _lastItemAmount) return;
    if (const auto* const material = Material()) ShowStock(*material);
}

void PowerTowerSettingItem::OnProduceClick() {
    HOTFIX(OnProduceClick);
    auto* const towers = GetSubsystem<PowerTowerSystem>();
    const auto* const items = GetSubsystem<ItemSystem>();
    const auto* const material = Material();
    if (!towers || !items || !_towerSetting) return;
    // The limit comes first, so a player who has reached it gets this hint even when the material
    // is short as well.
    if (towers->TotalTowerCount() >= TableManager::ParameterSettings::SingleSetting().MaxPowerTowerCount)
        return HintManager::PushHintMessage("{PowerTower_Info30}");
    if (!material || !material->ItemSetting()) return;
    // Asked of ItemSystem anew rather than taken from the amount last shown.
    if (items->GetItemAmount(material->ItemID) < material->ItemAmount)
        return HintManager::PushHintMessage("{PowerTower_Produce_Info}", {material->ItemSetting()->Name});
    // The window closes only if the request returns true; otherwise it stays open.
    if (towers->RequestProduceTower(_towerSetting->PowerTowerID))
        UIManager::Instance()->DestroyUI(UIName::PowerTowerProduceUI);
}

void PowerTowerSettingItem::OnMaterialClick() {
    HOTFIX(OnMaterialClick);
    const auto* const material = Material();
    // Without an item row or a panel the tap does nothing.
    if (const auto* const stone = material ? material->ItemSetting() : nullptr; stone && subPanel)
        subPanel->ShowTransform(*stone);
}
