#include "social/screens/reports/BattleReportEquipmentItemUI.h"

#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "tables/ships/PartSettings.h"
#include "ui/images/ImageLoader.h"
#include "ui/switches/ColorSwitcher.h"

ENGINE_COMPONENT(BattleReportEquipmentItemUI);

void BattleReportEquipmentItemUI::Init(int partID, int quality, int level) {
    HOTFIX(Init, partID, quality, level);
    if (const auto* const part = TableManager::PartBaseSettings::Get(partID))
        ImageLoader::LoadByIconResourceId(part->IconResource, EquipmentIcon);
    EquipmentQuality->Switch(quality);
    EquipmentLevel->SetText(Core::Format("+{0}", level));
}
