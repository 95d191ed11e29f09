/*
 * Shows battle reports in a small window built from text, without sending a mail. ShowReport logs
 * in, builds the window, joins the report to its detail and equipment panels and returns it, so a
 * sample can go on to press its buttons.
 */
#include "samples/Sample.h"
#include "social/screens/reports/BattleReportDetailUI.h"
#include "social/screens/reports/BattleReportEquipmentUI.h"
#include "social/screens/reports/BattleReportMailUI.h"
#include "social/screens/reports/BattleReportPlayerInfoUI.h"
#include "social/screens/reports/SampleReports.h"

namespace Samples {

namespace {

enum class Told { All, Some };

/// In a window like that of the mails.
BattleReportMailUI& ShowReport(Stage& stage, const std::string& fields, Told told = Told::All) {
    stage.LogIn();
    // The indented lines name the classes that are looked up below, so each must stay in the
    // layout for its lookup to find something.
    Engine::SceneObject& window = stage.OpenLines(R"(Window "{UI_Mail_Title_4}" icon=mail close=none
  Scroll grow
    BattleReportMailUI
  BattleReportDetailUI in=over
  BattleReportEquipmentUI in=over)");
    auto& report = *window.GetInChildren<BattleReportMailUI>();
    // The two panels are searched for among inactive objects as well, while the report itself is
    // found without this and so has to be active.
    constexpr auto Hidden = Engine::Inactive::Include;
    // The last argument is true only for Told::Some, as used by the hidden sample.
    report.Init(81, Social::ReportOf(fields), window.GetInChildren<BattleReportDetailUI>(Hidden),
                window.GetInChildren<BattleReportEquipmentUI>(Hidden), false, false, told == Told::Some);
    return report;
}

}  // namespace

WINDOW_SAMPLE(BattleReportMailUI, victory) {
    ShowReport(stage, Social::AttackOnPort(GameLogic::CampType::Attacker));
}

WINDOW_SAMPLE(BattleReportMailUI, defeat) {
    ShowReport(stage, Social::AttackOnPort(GameLogic::CampType::Defender));
}

WINDOW_SAMPLE(BattleReportMailUI, hidden) {
    ShowReport(stage, Social::AttackOnPort(GameLogic::CampType::Defender), Told::Some);
}

WINDOW_SAMPLE(BattleReportDetailUI, players) {
    ShowReport(stage, Social::AttackOnPort(GameLogic::CampType::Attacker)).OnClickDetail();
}

WINDOW_SAMPLE(BattleReportEquipmentUI, parts) {
    ShowReport(stage, Social::AttackOnPort(GameLogic::CampType::Attacker)).OnClickDetail();
    // The player panels are looked up next, without counting inactive ones, so the detail view
    // must have come up first.
    stage.Settle();
    stage.Window().GetInChildren<BattleReportPlayerInfoUI>()->OnEquipmentDetail();
}

}  // namespace Samples
