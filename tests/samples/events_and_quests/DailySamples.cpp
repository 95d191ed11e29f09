/*
 * Each sample brings the stage into one state, by login, server command or prepared init data, and
 * leaves a window open to be drawn; the first three share a window and differ in the tab passed to
 * ShowTab.
 */
#include "app/subsystems/SystemManagerExtension.h"
#include "events_and_quests/screens/daily/SignInUIIniData.h"
#include "samples/Sample.h"
#include "store/PiggyPopUiInitData.h"
#include "tools/standin/rules/store/Offers.h"

namespace {

void ShowTab(Samples::Stage& stage, SignInUIType tab) {
    stage.Open(UIName::SignInUI, std::make_shared<SignInUIIniData>(tab));
    stage.Settle();
    stage.Skip(1);
}

}  // namespace

WINDOW_SAMPLE(SignInUI, calendar) {
    stage.LogIn();
    stage.Command("pm setattendanceday 9");
    ShowTab(stage, SignInUIType::SignIn);
}

WINDOW_SAMPLE(SignInUI, piggy) {
    // The bank is filled in the login callback, before the window opens.
    stage.LogIn([](Standin::Player& player) { Standin::FillPiggyBank(player, 1000); });
    ShowTab(stage, SignInUIType::PiggyBank);
}

WINDOW_SAMPLE(SignInUI, pass) {
    stage.LogIn();
    stage.Command("pm buypackage 10006");
    ShowTab(stage, SignInUIType::MonthReward);
}

WINDOW_SAMPLE(PiggyPopUI, counting) {
    stage.LogIn();
    stage.Open(UIName::PiggyPopUI, std::make_shared<PiggyPopUiInitData>(480, 300));
    stage.Skip(0.9);
}
