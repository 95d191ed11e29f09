/*
 * Stages the package offers and the pages of the store. OpenStore opens it on a package, and
 * OpenStoreOn goes on to switch to a tab found by its label. Whatever the page should reflect,
 * such as purchases or recharge steps, is set up before opening.
 */
#include "app/subsystems/SystemManagerExtension.h"
#include "samples/Sample.h"
#include "store/StoreGroup.h"
#include "store/StoreSystem.h"
#include "store/screens/packages/StoreRecommandUI.h"
#include "store/screens/shop/StoreLabelUI.h"
#include "store/screens/shop/StoreUI.h"
#include "tools/standin/Player.h"

namespace {

std::shared_ptr<StoreInfo> Recommended() {
    // Read from the running StoreSystem, so call it only after login.
    return GetSubsystem<StoreSystem>()->StoreGroupInfo->RecommandPackage();
}

/// On the page of this package.
StoreUI& OpenStore(Samples::Stage& stage, int packageId) {
    // Raises the building in space 1 to level 3 before the store opens.
    stage.Command("pm setcitybuildinglevel 1 3");
    auto& store = stage.Open<StoreUI>(UIName::StoreUI, Engine::MakeData(packageId));
    stage.Settle();
    return store;
}
void OpenStoreOn(Samples::Stage& stage, const std::string& tab) {
    // Package id 0 opens the store without asking for a particular package. The index belongs to
    // the store's labels, so the label objects must be found in the same order. A negative index
    // would turn into a huge std::size_t and miss every label.
    const int index = OpenStore(stage, 0).GetIndexByLabel(tab);
    stage.Window().GetAllInChildren<StoreLabelUI>().at(std::size_t(index))->ChangeToggleState(true);
}

}  // namespace

WINDOW_SAMPLE(StorePopUI, offer) {
    stage.LogIn();
    stage.Open(UIName::StorePopUI, Engine::MakeData(Recommended()));
}

WINDOW_SAMPLE(StoreRecommandUI, package) {
    stage.LogIn();
    stage.Open(UIName::StoreRecommandUI);
}

WINDOW_SAMPLE(StoreRecommandUI, detail) {
    stage.LogIn();
    stage.Open<StoreRecommandUI>(UIName::StoreRecommandUI).ShowDetail(Recommended());
}

WINDOW_SAMPLE(StoreUI, bonus) {
    stage.LogIn();
    OpenStoreOn(stage, StoreUI::s_CHARGE_LABEL);
}

WINDOW_SAMPLE(StoreUI, packages) {
    stage.LogIn();
    OpenStore(stage, 10005);
}

WINDOW_SAMPLE(StoreUI, detail) {
    stage.LogIn();
    OpenStore(stage, 10005).ShowDetail(Recommended());
}

WINDOW_SAMPLE(StoreUI, month) {
    stage.LogIn();
    OpenStoreOn(stage, StoreUI::s_MONTH_LABEL);
}

WINDOW_SAMPLE(StoreUI, runningMonth) {
    stage.LogIn();
    // Both purchases go through before the store opens, so the month page starts with them already
    // running.
    stage.Command("pm buypackage 10006");
    stage.Command("pm buypackage 10010");
    OpenStoreOn(stage, StoreUI::s_MONTH_LABEL);
}

WINDOW_SAMPLE(StoreUI, milestones) {
    // The counter is found by its text, which must match exactly. It is set to 1 during login,
    // ahead of the purchase.
    stage.LogIn([](Standin::Player& player) { player.Number("recharge step 1") = 1; });
    stage.Command("pm buypackage 10005");
    OpenStoreOn(stage, StoreUI::s_RECHARGE_LABEL);
}

WINDOW_SAMPLE(StoreUI, reachedMilestone) {
    stage.LogIn();
    stage.Command("pm buypackage 10001");
    OpenStoreOn(stage, StoreUI::s_RECHARGE_LABEL);
}
