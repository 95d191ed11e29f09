/*
 * Fills the view of one ship part: Init looks the part up in the table, starts loading its icon
 * and sets quality and level, while OnIconLoaded shows or hides the image as the sprite comes in.
 */
#include "social/screens/reports/BattleReportEquipmentItemUI.h"

#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "tables/ships/PartSettings.h"
#include "ui/switches/ColorSwitcher.h"

ENGINE_COMPONENT(BattleReportEquipmentItemUI);

void BattleReportEquipmentItemUI::Init(int partID, int quality, int level) {
    HOTFIX(Init, partID, quality, level);
    const auto* const part = TableManager::PartBaseSettings::Get(partID);
    // An unknown ID is logged, and quality and level are still shown.
    if (!part) Debug::LogErrorFormat("there is no ship part {0} to show", partID);
    _icon.Load(part ? part->IconResourcesPath() : "", {this, &BattleReportEquipmentItemUI::OnIconLoaded});
    EquipmentQuality->Switch(quality);
    EquipmentLevel->SetText(Core::Format("+{0}", level));
}

void BattleReportEquipmentItemUI::OnIconLoaded(std::shared_ptr<Engine::Sprite> sprite) {
    HOTFIX(OnIconLoaded, sprite);
    // Hiding the image on null keeps the icon of an earlier part from staying on view.
    EquipmentIcon->SetEnabled(sprite != nullptr);
    if (sprite) EquipmentIcon->SetSprite(std::move(sprite));
}
