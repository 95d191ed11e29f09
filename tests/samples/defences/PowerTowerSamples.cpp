/*
 * Shows the power tower windows at different stages of a tower's life: produced, placed, charged
 * and broken down. LogInWithTowers gives the stones and produces the towers asked for; the small
 * helpers then send one request each and wait for its answer with Settle. They build on each
 * other's results, so a tower must exist before PlaceFirst or Charge, and the window is opened
 * last. The mail report stands apart, as it gets its figures directly and needs no player.
 */
#include "app/subsystems/SystemManagerExtension.h"
#include "base/model/BuildingSystem.h"
#include "core/config/ConstantDefine.h"
#include "defences/screens/towers/PowerTowerEquipUI.h"
#include "defences/screens/towers/PowerTowerMailUI.h"
#include "defences/screens/towers/PowerTowerSubPanel.h"
#include "defences/towers/PowerTowerEquipUiInitData.h"
#include "defences/towers/PowerTowerSystem.h"
#include "samples/Sample.h"
#include "social/mail/MailExtraData.h"
#include "tables/items/ItemSettings.h"
#include "tools/standin/rules/items/Stock.h"
#include "ui/hints/HintManager.h"

namespace {

constexpr int MainSpace = ConstantDefine::MainPowerTowerSpaceId;

PowerTowerSystem& Towers() {
    return *GetSubsystem<PowerTowerSystem>();
}

/// With stones of all kinds and these towers.
void LogInWithTowers(Samples::Stage& stage, std::initializer_list<int> towers) {
    stage.LogIn([](Standin::Player& player) {
        Standin::Give(player, {{Standin::GoldItem, 100'000}, {ConstantDefine::PowerEssenceId, 35}});
        // Item ids are built from the kind and a grade. Kind 281 gives 26 of 28101, 13 of 28102
        // and one of 28103, and so on up to 28403.
        for (int kind = 281; kind <= 284; ++kind)
            Standin::Give(player, {{kind * 100 + 1, 26}, {kind * 100 + 2, 13}, {kind * 100 + 3, 1}});
    });
    HintManager::Instance()->lockShow = true;  // each answer brings one
    for (const int tower : towers) {
        // Each request is answered before the next goes out. When the loop ends, the system knows
        // all the towers and the helpers can pick from them.
        Towers().RequestProduceTowerInstant(tower);
        stage.Settle();
    }
}

void PlaceFirst(Samples::Stage& stage) {
    // Needs at least one tower, so a login with an empty list is not enough. The space is the same
    // one that OpenMainSpace shows.
    Towers().RequestPlaceTower(*Towers().GetAllPowerTower().at(0), MainSpace);
    stage.Settle();
}

void StartProduction(Samples::Stage& stage) {
    // Uses the ordinary request and not the instant one of the login, so that production is still
    // running when the window opens.
    Towers().RequestProduceTower(302);
    stage.Settle();
}

void Charge(Samples::Stage& stage) {
    // Takes entry 0 just as PlaceFirst does, which is how the samples mean to charge the tower
    // they have placed.
    Towers().RequestChargeTower(*Towers().GetAllPowerTower().at(0));
    stage.Settle();
}

PowerTowerEquipUI& OpenMainSpace(Samples::Stage& stage) {
    return stage.Open<PowerTowerEquipUI>(UIName::PowerTowerEquipUI,
                                         std::make_shared<PowerTowerEquipUiInitData>(MainSpace, "{PowerTower_Area_9}"));
}

PowerTowerSubPanel& OpenStonePanel(Samples::Stage& stage) {
    // Inactive children are included in the search because the panel may not be showing when the
    // storage window opens.
    return *stage.Open(UIName::PowerTowerStorageUI).GetInChildren<PowerTowerSubPanel>(Engine::Inactive::Include);
}

}  // namespace

WINDOW_SAMPLE(PowerTowerMainUI, empty) {
    stage.LogIn();
    stage.Open(UIName::PowerTowerMainUI);
}

WINDOW_SAMPLE(PowerTowerMainUI, working) {
    LogInWithTowers(stage, {102});
    PlaceFirst(stage);
    Charge(stage);
    StartProduction(stage);
    stage.Open(UIName::PowerTowerMainUI);
}

WINDOW_SAMPLE(PowerTowerProduceUI, choosing) {
    LogInWithTowers(stage, {});
    stage.Open(UIName::PowerTowerProduceUI);
}

WINDOW_SAMPLE(PowerTowerProduceUI, working) {
    LogInWithTowers(stage, {101});
    StartProduction(stage);
    stage.Open(UIName::PowerTowerProduceUI);
}

WINDOW_SAMPLE(PowerTowerEquipUI, empty) {
    stage.LogIn();
    OpenMainSpace(stage);
}

WINDOW_SAMPLE(PowerTowerEquipUI, placed) {
    // Five towers are made and one is placed, which leaves four to choose from.
    LogInWithTowers(stage, {102, 201, 302, 401, 101});
    PlaceFirst(stage);
    OpenMainSpace(stage);
}

WINDOW_SAMPLE(PowerTowerEquipUI, charged) {
    LogInWithTowers(stage, {302, 201});
    PlaceFirst(stage);
    Charge(stage);
    OpenMainSpace(stage);
}

WINDOW_SAMPLE(PowerTowerStorageUI, towers) {
    // Repeats are intended: three of 101 and two of 102 show how the storage deals with several
    // towers of a kind.
    LogInWithTowers(stage, {101, 102, 101, 101, 102, 201});
    PlaceFirst(stage);
    stage.Open(UIName::PowerTowerStorageUI);
}

WINDOW_SAMPLE(PowerTowerStorageUI, combining) {
    LogInWithTowers(stage, {});
    OpenStonePanel(stage).ShowTransform(*TableManager::ItemSettings::Get(28102));
}

WINDOW_SAMPLE(PowerTowerStorageUI, splitting) {
    LogInWithTowers(stage, {});
    // The call is the same as for combining, and the item alone makes the difference. The login
    // adds none of 28104, only grades 1 to 3.
    OpenStonePanel(stage).ShowTransform(*TableManager::ItemSettings::Get(28104));
}

WINDOW_SAMPLE(PowerTowerStorageUI, breakingDown) {
    LogInWithTowers(stage, {102});
    OpenStonePanel(stage).ShowDemolish(Towers().GetAllPowerTower().at(0));
}

WINDOW_SAMPLE(PowerTowerMailUI, report) {
    stage.OpenLines("Dialog \"{PowerTower_Title}\" close=none\n  TowerReport")
        .GetInChildren<PowerTowerMailUI>()
        ->Init(MailExtraData::PowerTowerData(302, 5, 0.08f));
}
