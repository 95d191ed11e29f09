/*
 * Runs the window for one tower space. OnShow takes the space from the init data and calls
 * Refresh, which the base class also calls on a tower list update. Refresh looks for the tower
 * placed on the space, shows either its details or the empty-space text, and hands the whole list
 * to the base for its cards. OnFrame follows the charge and the essence stock in between. The
 * clicks only send requests; the tower shown changes with a later Refresh.
 */
#include "defences/screens/towers/PowerTowerEquipUI.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/config/ConstantDefine.h"
#include "defences/screens/towers/PowerTowerLevelText.h"
#include "defences/towers/PowerTowerEquipUiInitData.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "items/ItemSystem.h"
#include "protocol/messages/WorldMap.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/base/PowerTowerSettings.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "ui/hints/HintManager.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/numbers/AmountText.h"
#include "ui/text/UITextHandler.h"

ENGINE_COMPONENT(PowerTowerEquipUI);

void PowerTowerEquipUI::OnShow() {
    HOTFIX(OnShow);
    PowerTowerListUI::OnShow();
    // Refresh searches by this id, so it must be set before that call. Without data both fields
    // keep their last values, at first -1 and an empty string.
    if (const auto* const data = Engine::DataAs<PowerTowerEquipUiInitData>(InitData())) {
        _curSelectedSpaceId = data->spaceId;
        _curSpaceStr = data->spaceStr;
    }
    const auto* const items = GetSubsystem<ItemSystem>();
    _powerEssenceItem = items ? items->GetItem(ConstantDefine::PowerEssenceId) : nullptr;
    consumepowerEssenceAmount->SetAmount(TableManager::ParameterSettings::SingleSetting().ExpendPowerEssence);
    Refresh();
}

void PowerTowerEquipUI::OnHide() {
    HOTFIX(OnHide);
    PowerTowerListUI::OnHide();
    auto* const towers = GetSubsystem<PowerTowerSystem>();
    if (!towers) return;
    // The base has dropped its listeners by now. The loop walks the shown list in place, and a
    // Refresh in the middle of it would replace that list.
    for (const auto& tower : ShownTowers())
        if (tower->IsNew()) towers->RequestModifyNewFlag(*tower);
}

void PowerTowerEquipUI::Refresh() {
    HOTFIX(Refresh);
    Towers towers = FinishedTowers();
    const auto placed = std::ranges::find_if(towers, [this](const auto& tower) {
        return tower->Status() == EPowerTowerStatus::ePLACED && tower->SpaceId() == _curSelectedSpaceId;
    });
    // Kept for OnFrame and the clicks until the next Refresh; null replaces a tower that no longer
    // stands here.
    _curPlacedTowerInfo = placed == towers.end() ? nullptr : *placed;
    noTowerRoot->SetActive(!_curPlacedTowerInfo);
    hasTowerRoot->SetActive(_curPlacedTowerInfo != nullptr);
    if (_curPlacedTowerInfo)
        ShowPlacedTower();
    else
        areaText->SetStringKey(_curSpaceStr);
    totalTowerText->SetText(
        Core::Format("{0}/{1}", towers.size(), TableManager::ParameterSettings::SingleSetting().MaxPowerTowerCount));
    // Moved last, since the search result and the count above still need the list.
    ShowTowers(std::move(towers));
}

// Needs a non-null _curPlacedTowerInfo, which Refresh checks. Both table rows are dereferenced
// unchecked, relying on KeepKnown in FinishedTowers.
void PowerTowerEquipUI::ShowPlacedTower() {
    HOTFIX(ShowPlacedTower);
    const PowerTowerInfo& tower = *_curPlacedTowerInfo;
    const TableManager::PowerTowerSetting& row = *tower.Setting();
    const TableManager::PowerTowerEffectSetting& effect = *tower.EffectSetting();
    towerName->SetStringKey(row.Name);
    PowerTowerViews::ShowIcon(*towerIcon, powertowerIconCollection, row.IconResources);
    levelText->SetLevel(row.Level, PowerTowerType(row.Type));
    currentEffectName->SetStringKey(effect.Name);
    PowerTowerViews::ShowEffect(*currentEffectValue, effect, tower.EffectValue());
    buffUpEffect->SetActive(tower.IsBuffUp());
    _charge.Show(tower);
    buffUpEffectRoot->SetActive(!tower.IsBuffUp());
    if (tower.IsBuffUp()) return;
    buffUpEffectName->SetStringKey(effect.Name);
    const float rate = TableManager::ParameterSettings::SingleSetting().PowerTowerChargeEffectRate;
    // Shows the gain alone, not the new total: a value of 0.2 at a rate of 1.5 gives 0.2 * 0.5 =
    // 0.1.
    PowerTowerViews::ShowEffect(*buffUpEffectValue, effect, tower.EffectValue() * (rate - 1));
}

void PowerTowerEquipUI::OnFrame() {
    HOTFIX(OnFrame);
    if (_curPlacedTowerInfo && _curPlacedTowerInfo->IsBuffUp()) {
        _charge.FollowTime(*_curPlacedTowerInfo);
        _charge.FollowBar(*_curPlacedTowerInfo);
    }
    if (!_powerEssenceItem) return;
    powerEssenceAmount->SetAmount(_powerEssenceItem->Amount);
    const bool isEnough =
        _powerEssenceItem->Amount >= TableManager::ParameterSettings::SingleSetting().ExpendPowerEssence;
    consumepowerEssenceAmount->Text().SetColor(isEnough ? enoughColor : notEnoughColor);
}

void PowerTowerEquipUI::OnChargeClick() {
    HOTFIX(OnChargeClick);
    if (!_curPlacedTowerInfo) return;
    if (_powerEssenceItem && _powerEssenceItem->Amount == 0)
        return HintManager::PushHintMessage("{PowerTower_Charge_Info}");
    Utility::Question question{.content = "{PowerTower_Info27}"};
    if (!_curPlacedTowerInfo->IsBuffUp()) {
        constexpr int SecondsPerMinute = 60;
        const TableManager::PowerTowerEffectSetting& effect = *_curPlacedTowerInfo->EffectSetting();
        question.content = "{PowerTower_Info10}";
        // The value is a fraction and is scaled here, so 0.125 reads as 12.5 %; a time of 1800
        // becomes 30 minutes.
        question.parameters = {1, effect.Name, Core::Format("{0:0.## \\%}", _curPlacedTowerInfo->EffectValue() * 100),
                               effect.Time / SecondsPerMinute};
    }
    // The tower is captured by value: a Refresh while the question is open may replace the member,
    // and the answer must still concern the tower asked about.
    question.onYes = {this, [tower = _curPlacedTowerInfo] {
                          if (auto* const towers = GetSubsystem<PowerTowerSystem>()) towers->RequestChargeTower(*tower);
                      }};
    MessageBoxManager::Ask(question);
}

void PowerTowerEquipUI::OnRemoveClick() {
    HOTFIX(OnRemoveClick);
    if (auto* const towers = GetSubsystem<PowerTowerSystem>(); towers && _curPlacedTowerInfo)
        towers->RequestRemoveFromArea(*_curPlacedTowerInfo);
}
