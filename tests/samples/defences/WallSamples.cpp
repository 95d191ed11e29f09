/*
 * Shows the windows of the city wall: its captains, its towers and ammunition, and its repair.
 * State is brought about in three ways: by editing the player's kept messages during login, by
 * sending console commands, and by handing the client a notice as if it had come from the server.
 * Each has to happen before the window opens, so that it opens on the finished state.
 */
#include "app/subsystems/SystemManager.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "defences/screens/wall/CityWallDefenceSettingUI.h"
#include "defences/screens/wall/CityWallRepairUI.h"
#include "defences/screens/wall/CityWallTowerEquipUI.h"
#include "defences/screens/wall/TowerInfoBindView.h"
#include "defences/wall/CityWallSystem.h"
#include "net/messages/GoogleProtocolBufMessage.h"
#include "protocol/codec/Schema.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/HomeBase.h"
#include "protocol/messages/WorldMap.h"
#include "samples/Sample.h"
#include "services/time/WireDate.h"
#include "tools/standin/Player.h"
#include "ui/toggles/CommonToggleView.h"
#include "world/screens/fleets/FleetCaptainIcon.h"

namespace {

/// Three of his six captains stand at the gate.
CityWallDefenceSettingUI& OpenDefence(Samples::Stage& stage) {
    stage.LogIn([](Standin::Player& player) {
        auto& captains = player.Kept<Wire::MSG_GS2CL_LOAD_CAPTAINS_RESPONSE>().captains;
        // Cleared first, so that exactly the six captains below exist, whatever the player starts
        // with.
        captains.clear();
        for (int id = 1; id <= 6; ++id) {
            Wire::CaptainInfo& captain = *captains.emplace_back(std::make_shared<Wire::CaptainInfo>());
            captain.id = id;
            // The formulas spread the values while keeping quality within 1 to 5 and rank within 1
            // to 4. Captain 4 gets level 24, quality 5 and rank 1; captain 6 gets level 38,
            // quality 2 and rank 3.
            captain.level = 7 * id - 4;
            captain.quality = 1 + id % 5;
            captain.rank = 1 + id % 4;
        }
    });
    // All three ids must be among the six created above. The answer is awaited so the window finds
    // them already at the gate.
    GetSubsystem<CityWallSystem>()->SendCaptainSetting({1, 3, 4});
    stage.Settle();
    return *stage.Open(UIName::CityWallDefenceSetting).Get<CityWallDefenceSettingUI>();
}

void OpenTowers(Samples::Stage& stage, CityWallTowerEquipUI::EViewType view) {
    constexpr int SecondLaser = 10020202, FirstCannon = 10020301;
    stage.LogIn([](Standin::Player& player) {
        // The assignment replaces the whole list, so these two are the only technologies the
        // player has.
        player.Kept<Wire::MSG_GS2CL_TECH_LOAD_RESPONSE>().techLevelId = {SecondLaser, FirstCannon};
    });
    stage.BeInPort();
    stage.Command("settower 1 2 0 2");
    stage.Command("pm setgateammo 120");
    stage.Open(UIName::CityWallEmmoUI, std::make_shared<CityWallTowerEquipUI::UIInitData>(view));
}

}  // namespace

WINDOW_SAMPLE(CityWallDefenceSetting, captains) {
    OpenDefence(stage);
}

WINDOW_SAMPLE(CityWallDefenceSetting, choosing) {
    OpenDefence(stage).OnEditClick();
}

WINDOW_SAMPLE(CityWallDefenceSetting, captain) {
    OpenDefence(stage).OnEditClick();
    // Returning from inside the loop clicks only the first icon. If there is none, the loop ends
    // and nothing is clicked, where taking front() would fail.
    for (auto* const icon : stage.Object("content").GetAllInChildren<FleetCaptainIcon>()) return icon->OnClickDetail();
}

WINDOW_SAMPLE(CityWallDefenceSetting, priorities) {
    OpenDefence(stage);
    stage.Object("pageToggle").Get<CommonToggleView>()->InitToggleData(1);
}

WINDOW_SAMPLE(CityWallRepair, full) {
    stage.LogIn();
    stage.BeInPort();
    stage.Open(UIName::CityWallRepair);
}

WINDOW_SAMPLE(CityWallRepair, recovering) {
    stage.LogIn();
    stage.BeInPort();
    // The lowered hit points are the only difference from the full sample.
    stage.Command("pm setgatehp 300");
    stage.Open(UIName::CityWallRepair);
}

WINDOW_SAMPLE(CityWallRepair, burning) {
    stage.LogIn();
    stage.BeInPort();
    // Built by hand, since no command is used to set the gate on fire. The inner gate info is a
    // shared pointer and must be created before its fields are filled.
    const auto notice = std::make_shared<Wire::MSG_GS2CL_GATE_INFO_NOTIFY>();
    Wire::GateInfo& gate = *(notice->gateInfo = std::make_shared<Wire::GateInfo>());
    gate.state = EGateState::eBurning;
    gate.hp = 640;
    // An absolute time, ten minutes from now, so the sample still has time left whenever it is
    // run.
    gate.switchTimeOffset = int(Utility::Time::WireTimeNow()) + 600;
    // The message id is taken from the notice's own schema, which keeps id and content matched.
    Subsystems::SystemManager::Instance()->OnReceiveMessage(
        *NetSystem::GoogleProtocolBufMessage::Allocate(notice->Schema.messageId, notice));
    stage.Open(UIName::CityWallRepair).Get<CityWallRepairUI>()->OnBtnClick();
}

WINDOW_SAMPLE(CityWallEmmoUI, ammunition) {
    OpenTowers(stage, CityWallTowerEquipUI::EViewType::AmmoStateView);
}

WINDOW_SAMPLE(CityWallEmmoUI, choosing) {
    OpenTowers(stage, CityWallTowerEquipUI::EViewType::AmmoStateView);
    // Index 1 is the second tower view, so the window must hold at least two.
    stage.Window().GetAllInChildren<TowerInfoBindView>()[1]->OnClick();
}
