#include "social/screens/reports/BattleReportEquipmentUI.h"

#include "app/CommonNames.h"
#include "engine/script/Hotfix.h"
#include "ui/hints/HintManager.h"

ENGINE_COMPONENT(BattleReportEquipmentUI);

void BattleReportEquipmentUI::Init(const std::vector<std::shared_ptr<Wire::ArmyEquipmentUnit>>& units) {
    HOTFIX(Init, units);
    // There is no view of them yet.
    GetObject().SetActive(false);
    HintManager::PushHintMessage("MainUI_NoWindow");
}
