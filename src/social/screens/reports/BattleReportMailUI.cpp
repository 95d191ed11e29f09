#include "social/screens/reports/BattleReportMailUI.h"

#include "ui/hints/HintManager.h"

ENGINE_COMPONENT(BattleReportMailUI);

void BattleReportMailUI::Init(std::uint64_t, std::shared_ptr<const MailExtraData::BattleReportData>,
                              BattleReportDetailUI*, BattleReportEquipmentUI*, bool, bool, bool) {
    // There is no view of it yet.
    HintManager::PushHintMessage("MainUI_NoWindow");
}
