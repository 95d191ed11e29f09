/*
 * Builds rally and timed battles by hand and shows them in the battle views, the battle list, the
 * alliance window and the detail window. A sample composes two sides with Between, adds fleets
 * with WithTroops, then either hands the battle straight to a view or loads it into the RallySet
 * of RallySystem before a window opens. Login has to come before OwnPort, which reads the id and
 * name from PlayerSystem. A Battle is held by pointer, so WithTroops changes the very battle it is
 * given and returns it.
 */
#include "alliance/GuildInitData.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/ui/Button.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Session.h"
#include "samples/Sample.h"
#include "tools/standin/Server.h"
#include "tools/standin/rules/alliance/Alliances.h"
#include "tools/standin/rules/player/Profile.h"
#include "world/rallies/BattleRecords.h"
#include "world/rallies/RallySystem.h"
#include "world/screens/rallies/BuzzerAttackView.h"
#include "world/screens/rallies/RallyAndBuzzerDefenseView.h"
#include "world/screens/rallies/RallyAttacklView.h"
#include "world/screens/rallies/RallyListContentFiller.h"
#include "world/screens/rallies/SimpleTroopListView.h"
#include "world/screens/rallies/TroopListView.h"

namespace Samples {

namespace {

using namespace BattleRecords;
using enum EGuildBattleType;
using enum EGuildRallyStatus;

// These ids belong to the battle records. The alliance mate called Wilhelmina on the server is
// player 78, not 901.
constexpr std::uint64_t Wilhelmina = 901, Tern = 902, Bram = 903, Kestrel = 904;

/// The player leads an alliance with Wilhelmina.
void LogInAsLeader(Stage& stage) {
    stage.LogIn([](Standin::Player& player) {
        Standin::Player& mate = player.GetServer().PlayerOf(78);
        Standin::ProfileOf(mate).Name = "Wilhelmina";
        Standin::AdmitToAlliance(Standin::FoundAlliance(player, "Gulls", "GUL"), mate);
    });
}

std::shared_ptr<Wire::RallyObjectInfo> OwnPort() {
    const auto& player = *GetSubsystem<PlayerSystem>();
    return PortOf(player.PlayerId().Value(), player.PlayerName().Value());
}

std::shared_ptr<Wire::RallyObjectInfo> EnemyPort() {
    auto port = PortOf(Kestrel, "Kestrel");
    port->guildName = "NOR";
    return port;
}

std::shared_ptr<Wire::RallyObjectInfo> Fort() {
    auto fort = Side(EBattleTargetType::eGuildBuilding, 77, "", 512, 718);
    fort->worldBuildingId = 100001;
    fort->worldBuildingLevel = 1;
    return fort;
}

/// The leader has gathered two others, one of whom is still at sea.
Battle WithTroops(Battle battle) {
    // A port leads its own troops, so the first troop takes the id and name of our side. A fort or
    // a resource tile is not a port, so Wilhelmina's port supplies the leader: with Fort() on our
    // side the first troop belongs to 901.
    const bool isPort = battle->ourside->type == EBattleTargetType::eCapital;
    const auto leader = isPort ? battle->ourside : PortOf(Wilhelmina, "Wilhelmina");
    // The third argument is -1 for a troop that has arrived and positive for one still sailing,
    // which makes Tern, with 24, the one at sea. The leader brings 1200 + 880 + 1250 + 1500 + 1100
    // = 5930 ships, Tern 6200 and Bram 7300.
    battle->oursideTroop = {
        TroopOf(leader->id, leader->name, -1, {{405, 1200}, {303, 880}, {201, 1250}, {102, 1500}, {204, 1100}}),
        TroopOf(Tern, "Tern", 24, {{201, 4000}, {102, 2200}}), TroopOf(Bram, "Bram of Gullhaven", -1, {{303, 7300}})};
    battle->enemysideTroop = {TroopOf(Kestrel, "Kestrel", 41, {{405, 12'000}}), TroopOf(905, "Skua", -1, {{102, 800}})};
    return battle;
}

std::vector<RallySet::Rally> SeveralBattles() {
    auto field = Side(EBattleTargetType::eResourceTile, 78, "Wilhelmina", 1034, 96);
    field->resourceTileID = 2103;
    // The order matters to the GuildUI defences sample, which drops the first two entries. Those
    // are the attacks; the three after them are defences.
    std::vector<RallySet::Rally> battles = {
        WithTroops(Between(OwnPort(), EnemyPort(), eRallyAttack, eRALLY_PREPARE, 233)),
        WithTroops(Between(PortOf(Wilhelmina, "Wilhelmina"), Fort(), eRallyAttack, eRALLY_PREPARE, 412)),
        WithTroops(Between(PortOf(Wilhelmina, "Wilhelmina"), EnemyPort(), eTimeDefence, eRALLY_TROOP, 55)),
        WithTroops(Between(Fort(), EnemyPort(), eRallyDefence, eRALLY_BATTLE, -1)),
        WithTroops(Between(field, EnemyPort(), eTimeDefence, eRALLY_TROOP, 90))};
    // The ids run from 31 to 35 in list order, so no two battles share one.
    for (int id = 31; const auto& battle : battles) battle->id = id++;
    return battles;
}

/// In the window that a tap on the battle opens.
void OpenDetails(Stage& stage, const Battle& battle) {
    // The window is handed just the id, so the battle has to be in the RallySet before the window
    // opens.
    GetSubsystem<RallySystem>()->RallySet().Load({battle});
    stage.Open(UIName::GuildBattleDetailUI, Engine::MakeData(int(battle->id)));
}

// The part is the name of the layout element and View the component looked up beneath it, so the
// two must be changed together. The line break and two spaces in the text nest the part inside the
// window.
template <class View>
void OpenBattle(Stage& stage, const std::string& part, const Battle& battle) {
    stage.OpenLines("Window \"{UI_Guild_Tab_Battles}\" icon=local_fire_department close=none\n  " + part + " grow")
        .template GetInChildren<View>()
        ->Show(RallyItemInfo(battle));
}

void Unfold(Stage& stage) {
    // The stage settles first so that the view has taken in its battle before the button is
    // pressed.
    stage.Settle();
    stage.Object("CollapseButton").Get<Engine::Button>()->Press();
}

}  // namespace

WINDOW_SAMPLE(RallyAttacklView, leader) {
    LogInAsLeader(stage);
    OpenBattle<RallyAttacklView>(stage, "RallyAttacklView",
                                 WithTroops(Between(OwnPort(), EnemyPort(), eRallyAttack, eRALLY_PREPARE, 412)));
    Unfold(stage);
}

// The target is a fort instead of a port, and the time is -5 where the leader sample has 412.
WINDOW_SAMPLE(RallyAttacklView, gathered) {
    LogInAsLeader(stage);
    OpenBattle<RallyAttacklView>(stage, "RallyAttacklView",
                                 WithTroops(Between(OwnPort(), Fort(), eRallyAttack, eRALLY_PREPARE, -5)));
}

// Our side is Wilhelmina's port, so the logged-in player is neither the leader nor among the
// gathered troops.
WINDOW_SAMPLE(RallyAttacklView, member) {
    LogInAsLeader(stage);
    OpenBattle<RallyAttacklView>(
        stage, "RallyAttacklView",
        WithTroops(Between(PortOf(Wilhelmina, "Wilhelmina"), EnemyPort(), eRallyAttack, eRALLY_PREPARE, 412)));
}

WINDOW_SAMPLE(BuzzerAttackView, coming) {
    LogInAsLeader(stage);
    const Battle battle = WithTroops(Between(PortOf(Wilhelmina, "Wilhelmina"), Fort(), eTimeAttack, eRALLY_TROOP, 55));
    // Drops Tern and Bram and keeps the leader's troop, the first in the list. The const applies
    // to the pointer, not to the battle behind it.
    battle->oursideTroop.resize(1);
    OpenBattle<BuzzerAttackView>(stage, "BuzzerAttackView", battle);
}

WINDOW_SAMPLE(RallyAndBuzzerDefenseView, port) {
    LogInAsLeader(stage);
    OpenBattle<RallyAndBuzzerDefenseView>(
        stage, "RallyAndBuzzerDefenseView",
        WithTroops(Between(OwnPort(), EnemyPort(), eRallyDefence, eRALLY_PREPARE, 233)));
}

WINDOW_SAMPLE(RallyAndBuzzerDefenseView, building) {
    LogInAsLeader(stage);
    OpenBattle<RallyAndBuzzerDefenseView>(stage, "RallyAndBuzzerDefenseView",
                                          WithTroops(Between(Fort(), EnemyPort(), eRallyDefence, eRALLY_TROOP, 233)));
}

WINDOW_SAMPLE(RallyList, several) {
    LogInAsLeader(stage);
    stage.OpenLines("Window \"{UI_Guild_Tab_Battles}\" icon=local_fire_department close=none\n  RallyList grow")
        .GetInChildren<RallyListContentFiller>()
        ->SetData(SeveralBattles());
}

// Needs no login, because an empty list takes nothing from PlayerSystem.
WINDOW_SAMPLE(RallyList, none) {
    stage.OpenLines("Window \"{UI_Guild_Tab_Battles}\" icon=local_fire_department close=none\n  RallyList grow")
        .GetInChildren<RallyListContentFiller>()
        ->SetData({});
}

WINDOW_SAMPLE(GuildUI, attacks) {
    LogInAsLeader(stage);
    GetSubsystem<RallySystem>()->RallySet().Load(SeveralBattles());
    const auto data = std::make_shared<GuildUIInitData>();
    data->UiType = GuildUIType::BattleInfo;
    stage.Open(UIName::GuildUI, data);
}

WINDOW_SAMPLE(GuildUI, defences) {
    LogInAsLeader(stage);
    auto battles = SeveralBattles();
    // Leaves the battles with ids 33, 34 and 35, the ones where our side defends.
    battles.erase(battles.begin(), battles.begin() + 2);
    GetSubsystem<RallySystem>()->RallySet().Load(battles);
    const auto data = std::make_shared<GuildUIInitData>();
    data->UiType = GuildUIType::BattleInfo;
    stage.Open(UIName::GuildUI, data);
}

WINDOW_SAMPLE(GuildBattleDetailUI, rally) {
    LogInAsLeader(stage);
    OpenDetails(stage, WithTroops(Between(OwnPort(), EnemyPort(), eRallyAttack, eRALLY_PREPARE, 412)));
}

WINDOW_SAMPLE(GuildBattleDetailUI, attack) {
    LogInAsLeader(stage);
    OpenDetails(stage, WithTroops(Between(OwnPort(), Fort(), eTimeAttack, eRALLY_TROOP, 55)));
}

WINDOW_SAMPLE(GuildBattleDetailUI, defence) {
    LogInAsLeader(stage);
    OpenDetails(stage, WithTroops(Between(OwnPort(), EnemyPort(), eRallyDefence, eRALLY_TROOP, 233)));
}

WINDOW_SAMPLE(TroopScroll, own) {
    LogInAsLeader(stage);
    auto& list = *stage.OpenLines("Screen\n  TroopScroll +TroopListView at=center").GetInChildren<TroopListView>();
    const Battle battle = WithTroops(Between(OwnPort(), EnemyPort(), eRallyAttack, eRALLY_PREPARE, 412));
    // Names the troop to expand before Init fills the list. Index 1 is Tern, and the same battle
    // object goes to both calls, so the troop marked here is the one that is listed.
    list.SetItemExpand(*battle->oursideTroop[1], true);
    list.Init(RallyItemInfo(battle));
}

WINDOW_SAMPLE(TroopScroll, other) {
    LogInAsLeader(stage);
    stage.OpenLines("Screen\n  TroopScroll +SimpleTroopListView at=center")
        .GetInChildren<SimpleTroopListView>()
        ->Init(RallyItemInfo(WithTroops(Between(OwnPort(), EnemyPort(), eRallyAttack, eRALLY_PREPARE, 412))));
}

}  // namespace Samples
