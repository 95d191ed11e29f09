/*
 * Fills one card with a tower and turns its taps into requests. SetPowerTowerInfo stores the tower
 * and the space, and both click handlers work from these stored values. Placing goes straight to
 * PowerTowerSystem, while demolishing only opens the sub-panel.
 */
#include "defences/screens/towers/PowerTowerInfoItem.h"

#include "app/subsystems/SystemManagerExtension.h"
#include "defences/screens/towers/PowerTowerLevelText.h"
#include "defences/screens/towers/PowerTowerSubPanel.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "protocol/messages/WorldMap.h"
#include "services/audio/AudioManagerSoundEngine.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/base/PowerTowerSettings.h"
#include "ui/hints/HintManager.h"
#include "ui/numbers/AmountText.h"

ENGINE_COMPONENT(PowerTowerInfoItem);
ENGINE_COMPONENT(PowerTowerInfoRow);

void PowerTowerInfoItem::SetPowerTowerInfo(PowerTowerSystem::Tower tower, int spaceId) {
    HOTFIX(SetPowerTowerInfo, tower, spaceId);
    _powerTowerInfo = std::move(tower);
    _spaceId = spaceId;
    const TableManager::PowerTowerSetting& row = *_powerTowerInfo->Setting();
    const TableManager::PowerTowerEffectSetting& effect = *_powerTowerInfo->EffectSetting();
    PowerTowerViews::ShowIcon(*towerIcon, powertowerIconCollection, row.IconResources);
    levelText->SetLevel(row.Level, PowerTowerType(row.Type));
    towerNameText->SetStringKey(row.Name);
    buffName->SetStringKey(effect.Name);
    PowerTowerViews::ShowEffect(*buffValue, effect, _powerTowerInfo->EffectValue());
    powerText->SetAmount(_powerTowerInfo->Power());

    const bool isPlaced = _powerTowerInfo->Status() == EPowerTowerStatus::ePLACED;
    // A card can be filled again with another tower, so each mark is switched off as well as on.
    placedIcon->GetObject().SetActive(isPlaced);
    buffUpEffect->SetActive(!isPlaced && _powerTowerInfo->IsBuffUp());
    newText->SetActive(_powerTowerInfo->IsNew());
    demolishBtn->SetInteractable(!isPlaced);
}

void PowerTowerInfoItem::OnItemClick() {
    HOTFIX(OnItemClick);
    auto* const towers = GetSubsystem<PowerTowerSystem>();
    // NoSpace is -1, so in a list without a space a tap ends here, with no hint.
    if (_spaceId <= 0 || !_powerTowerInfo || !towers) return;
    // The sound plays only when the request returns true; otherwise the hint appears instead.
    if (!towers->RequestPlaceTower(*_powerTowerInfo, _spaceId))
        return HintManager::PushHintMessage("{PowerTower_Info12}");
    if (auto* const audio = Utility::Audio::AudioManagerSoundEngine::Instance())
        audio->PlayUISound(placeAudio->AudioId());
}

void PowerTowerInfoItem::OnDemolishClick() {
    HOTFIX(OnDemolishClick);
    if (!_powerTowerInfo) return;
    // Only eNONE may be demolished. The button is disabled just for placed towers, so a tower in
    // any other status still gets here and is answered with the hint.
    if (_powerTowerInfo->Status() != EPowerTowerStatus::eNONE)
        HintManager::PushHintMessage("{PowerTower_CantDivide_Info}");
    else if (subPanel)
        subPanel->ShowDemolish(_powerTowerInfo);
}
