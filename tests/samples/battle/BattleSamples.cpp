/*
 * Shows the result window, the HUD for watching a battle and the input window of a stage, without
 * fighting a battle. What a window needs from the start goes into its init data, including units
 * made by SampleUnits. What would happen during the fight is sent over the shared EventSystem: new
 * forces, a destroyed army, players coming and going, the start of the battle. Those events follow
 * the opening of the window, which has to be there to receive them.
 */
#include "battle/scene/BattleUnitEvents.h"
#include "battle/screens/hud/BattleUI.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/BattleSceneEvents.h"
#include "events/catalogue/StageEvents.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/Records.h"
#include "samples/Sample.h"
#include "samples/battle/SampleUnits.h"

namespace {

// The result names the winning side. The samples treat Attacker as victory and Defender as defeat,
// so the player is the attacker here.
void ShowResult(Samples::Stage& stage, GameLogic::BattleResult result) {
    stage.LogIn();
    const auto data = std::make_shared<BattleVictoryUIData>();
    data->BattleResult = result;
    stage.Open(UIName::BattleVictoryUI, data);
}

/// Two fleets that have just met; the player's comes from the south.
std::vector<GameLogic::Handle<GameLogic::IUnit>> TwoFleets() {
    struct Squadron {
        int shipGroup;
        GameLogic::CampType camp;
        BattleField::Utility::Vector3 place;
    };
    using enum GameLogic::CampType;
    std::vector<GameLogic::Handle<GameLogic::IUnit>> units;
    // Five attacking squadrons face four defending ones along z. The foremost attacker is at 6 and
    // the nearest defender at 13, which leaves a gap of 7; one squadron of each side hangs back,
    // at -26 and 34. The groups must exist in the table and must not be carriers, which
    // SampleUnits can't make.
    for (const Squadron& squadron : {Squadron{4011, Attacker, {-6, 0, -4}}, Squadron{4011, Attacker, {4, 0, -6}},
                                     Squadron{2011, Attacker, {-14, 0, 2}}, Squadron{1011, Attacker, {9, 0, 6}},
                                     Squadron{4011, Attacker, {0, 0, -26}}, Squadron{4011, Defender, {-3, 0, 14}},
                                     Squadron{2011, Defender, {-12, 0, 13}}, Squadron{2011, Defender, {12, 0, 16}},
                                     Squadron{1011, Defender, {3, 0, 34}}}) {
        // This reference points into the vector and holds only until the next emplace_back, so a
        // unit is finished within its own turn of the loop.
        const auto& unit = units.emplace_back(
            Engine::Service<SampleUnits>().Ships(*TableManager::ShipGroupSettings::Get(squadron.shipGroup)));
        unit->UnitInfo()->CampType = squadron.camp;
        // The number of the camp doubles as player id, so squadrons of one side share an owner and
        // the two sides differ.
        unit->UnitInfo()->PlayerId = std::uint64_t(squadron.camp);
        unit->Transform().SetPosition(squadron.place);
    }
    return units;
}

BattleUI& WatchBattle(Samples::Stage& stage) {
    stage.LogIn();
    const auto data = std::make_shared<BattleUIInitData>();
    data->AttackerName = "Blackbeard";
    data->DefenderName = "Admiral Vane";
    data->AttackerFlag = std::make_shared<Wire::GuildFlag>();
    data->AttackerFlag->flagShape = 201;
    data->AttackerFlag->flagPattern = 301;
    data->AttackerFlag->flagColor = 55;
    data->UnitList = TwoFleets();
    auto& hud = stage.Open<BattleUI>(UIName::BattleUI, data);
    // The forces don't belong to the init data and are sent once the HUD is open. The attacker has
    // 84200 of 135500, about 62 %.
    GameLogic::BattleModule::FightingForce force;
    force.AttackerForce = 84200;
    force.DefenderForce = 51300;
    CommonUtility::EventSystem::EventSystem::Instance().SendEvent(BattleField::FightForceChangeEvent::Allocate(force));
    stage.Settle();
    return hud;
}

void OpenStage(Samples::Stage& stage) {
    stage.LogIn();
    const auto data = std::make_shared<BattleInputInitData>();
    data->stageId = 3;
    stage.Open(UIName::BattleInputUI, data);
}

}  // namespace

WINDOW_SAMPLE(BattleVictoryUI, victory) {
    ShowResult(stage, GameLogic::BattleResult::Attacker);
}

WINDOW_SAMPLE(BattleVictoryUI, defeat) {
    ShowResult(stage, GameLogic::BattleResult::Defender);
}

WINDOW_SAMPLE(BattleUI, watching) {
    WatchBattle(stage);
}

WINDOW_SAMPLE(BattleUI, map) {
    WatchBattle(stage).OnSwitchMap();
}

WINDOW_SAMPLE(BattleUI, news) {
    WatchBattle(stage);
    using enum GameLogic::CampType;
    using enum GameLogic::BattleModule::ModifyData::ModifyType;
    auto& bus = CommonUtility::EventSystem::EventSystem::Instance();
    // The defender loses an army, one player joins the attackers and one leaves the defenders, all
    // before the step, so the messages meet in the HUD.
    bus.SendEvent(ArmyDestroyEvent::Allocate(Defender));
    bus.SendEvent(BattleField::FightPlayerChangeEvent::Allocate(
        {{"Anne Bonny", Attacker, AddPlayer}, {"Admiral Vane", Defender, RemovePlayer}}));
    stage.Step(1);
}

WINDOW_SAMPLE(BattleInputUI, planning) {
    OpenStage(stage);
}

WINDOW_SAMPLE(BattleInputUI, fighting) {
    OpenStage(stage);
    // Lets the window finish opening before it is told that the battle has started.
    stage.Settle();
    const auto army = std::make_shared<Wire::Army>();
    // Four fleets of 20 ships each, 80 in all.
    for (const int shipId : {402, 203, 101, 302}) {
        auto& fleet = *army->fleets.emplace_back(std::make_shared<Wire::Fleet>());
        fleet.shipId = shipId;
        fleet.fleetSize = 20;
    }
    CommonUtility::EventSystem::EventSystem::Instance().SendEvent(OnStageBattleStart::Create(army), true);
}
