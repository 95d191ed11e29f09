/*
 * Shows battles of an alliance in their list and in the window for a single one, and ends or
 * changes them while they are on the screen. Some battles are real rallies called by a client,
 * others are records made by hand and loaded into the player's rally set. Notices passed to Hear
 * play the part of the server. Buttons that send troops home are tried against the server,
 * including a refusal.
 */
#include "alliance/GuildInitData.h"
#include "alliance/screens/battles/GuildBattleKickLogic.h"
#include "alliance/screens/battles/GuildBattlePanel.h"
#include "engine/ui/Toggle.h"
#include "world/screens/rallies/BuzzerAttackView.h"
#include "world/screens/rallies/RallyAndBuzzerDefenseView.h"
#include "world/screens/rallies/RallyAttacklView.h"
#include "world/screens/rallies/RallyListItem.h"
#include "world/screens/rallies/RallyScreen.h"

namespace Standin {
namespace {

using namespace BattleRecords;
using enum EGuildBattleType;
using enum EGuildRallyStatus;

class AllianceBattles : public RallyScreen {
protected:
    /// Anew, also when it is shown.
    Engine::SceneObject& Open(UIName name, Engine::DataPtr data) {
        // An open window would keep the view and tab of its earlier battle, so it is destroyed
        // first. Both clients settle before the object is handed out.
        if (AllWindows().IsSettingExist(name)) AllWindows().DestroyUI(name);
        AllWindows().Show(name, std::move(data));
        EXPECT_TRUE(world.PumpUntil([&] { return AllWindows().IsSettingExist(name); }));
        SettleBoth();
        return AllWindows().GetUI(name)->GetObject();
    }
    Engine::SceneObject& OpenBattle(int id) { return Open(UIName::GuildBattleDetailUI, Engine::MakeData(id)); }
    static bool IsOpen() { return AllWindows().IsShow(UIName::GuildBattleDetailUI); }
    /// The tab of the alliance's window.
    const GuildBattlePanel& OpenList() {
        const auto data = std::make_shared<GuildUIInitData>();
        data->UiType = GuildUIType::BattleInfo;
        return *Open(UIName::GuildUI, data).GetInChildren<GuildBattlePanel>();
    }
    std::size_t Listed(const Engine::Component& list) {
        // The rows follow a change of the battles with a short delay, so a step of time comes
        // before they are counted.
        world.Step(0.1);
        return list.GetObject().GetAllInChildren<RallyListItem>().size();
    }
    /// The buttons that send a troop home.
    static std::vector<Engine::Button*> WaysHome(const Engine::SceneObject& window) {
        std::vector<Engine::Button*> buttons;
        // Such a button is recognised by the component beside it, not by its name. The pointers
        // belong to rows that a refresh may replace, so the tests collect them again after each
        // press.
        for (const auto* const way : window.GetAllInChildren<GuildBattleKickLogic>())
            buttons.push_back(way->GetObject().Get<Engine::Button>());
        return buttons;
    }
    void Press(Engine::Button& button) {
        button.Press();
        SettleBoth();
    }
    Battle Made(int id, EGuildBattleType type, EGuildRallyStatus status = eRALLY_PREPARE) {
        // Ann's port and Cid's are the two sides in every record; the tests vary the id, the type
        // and the status.
        const Battle battle = Between(PortOf(Ann().Id(), "Ann"), PortOf(Cid().Id(), "Cid"), type, status, 60);
        battle->id = id;
        return battle;
    }
};

TEST_F(AllianceBattles, TheListKeepsItsTabUnlessOnlyTheOtherHasBattles) {
    const auto& list = OpenList();
    const auto isOn = [&](const char* tab) { return Find<Engine::Toggle>(list, tab).IsOn(); };
    EXPECT_TRUE(isOn("AttackToggle"));
    EXPECT_EQ(Listed(list), 0);
    // Bob calls the rally, so the player's open list can learn of it just from the server.
    const int id = Call(bob.Get<RallySystem>());
    EXPECT_EQ(Listed(list), 1) << "it hears of a new one";
    Press(Find<Engine::Button>(list, "ListItemButton"));
    EXPECT_TRUE(IsOpen());
    Wire::MSG_GS2CL_GUILD_DELETE_RALLY_NOTIFY end;
    end.rallyId = id;
    Hear(end);
    SettleBoth();
    EXPECT_EQ(Listed(list), 0) << "it is over";
    // Both battles are defences. The list stood on the attacks, which would now be empty, so it
    // has to change its tab by itself.
    Rallies().RallySet().Load({Made(7, eTimeDefence), Made(8, eRallyDefence)});
    OpenList();
    EXPECT_TRUE(isOn("DefenseToggle"));
    EXPECT_EQ(Listed(list), 2);
    // Now both tabs have something. The list must stay with the defences instead of returning to
    // the attacks, which are opened by hand below.
    Rallies().RallySet().Load({Made(7, eTimeDefence), Made(id, eRallyAttack)});
    OpenList();
    EXPECT_TRUE(isOn("DefenseToggle"));
    Find<Engine::Toggle>(list, "AttackToggle").SetOn(true);
    EXPECT_EQ(Listed(list), 1);

    const auto& window = AllWindows().GetUI(UIName::GuildUI)->GetObject();
    EXPECT_EQ(Find<Engine::Text>(window, "title").GetText(), "Battles of the alliance");
    Find<Engine::Toggle>(window, "TechnologyToggle").SetOn(true);
    EXPECT_EQ(Find<Engine::Text>(window, "title").GetText(), "Research");
    Find<Engine::Toggle>(window, "GuildInfoToggle").SetOn(true);
    EXPECT_EQ(Find<Engine::Text>(window, "title").GetText(), "Your alliance");
}

TEST_F(AllianceBattles, EachKindHasItsViewAndClosesWithItsBattle) {
    Rallies().RallySet().Load(
        {Made(1, eTimeAttack), Made(2, eTimeDefence), Made(3, eRallyAttack), Made(4, eRallyDefence)});
    // One flag for each of the three views, so a comparison also finds a second view that was left
    // on. Both defences, by time and by rally, share the middle one.
    const auto shown = [](const Engine::SceneObject& window) {
        return std::tuple(window.GetInChildren<BuzzerAttackView>() != nullptr,
                          window.GetInChildren<RallyAndBuzzerDefenseView>() != nullptr,
                          window.GetInChildren<RallyAttacklView>() != nullptr);
    };
    EXPECT_EQ(shown(OpenBattle(1)), std::tuple(true, false, false));
    EXPECT_EQ(shown(OpenBattle(2)), std::tuple(false, true, false));
    EXPECT_EQ(shown(OpenBattle(4)), std::tuple(false, true, false));
    // Battle 3 is opened last on purpose: it is the one on the screen when the notices below
    // arrive.
    EXPECT_EQ(shown(OpenBattle(3)), std::tuple(false, false, true));

    Wire::MSG_GS2CL_GUILD_DELETE_RALLY_NOTIFY end;
    // Takes away older hints, so that the next call returns just what the notices have caused.
    NewHint();
    // The end of battle 4 must not touch the window, which shows battle 3. The end of 3 closes it
    // and gives the hint.
    for (const auto& [id, isOpen] : {std::pair(4, true), {3, false}}) {
        end.rallyId = id;
        Hear(end);
        SettleBoth();
        EXPECT_EQ(IsOpen(), isOpen);
    }
    EXPECT_EQ(NewHint(), "This battle is over.");
    end.rallyId = 3;
    Hear(end);
    SettleBoth();
    EXPECT_EQ(NewHint(), "") << "the player has closed it";
    // The battle is gone before its window opens, so the window closes at once and tells the
    // player why.
    OpenBattle(3);
    EXPECT_FALSE(IsOpen());
    EXPECT_EQ(NewHint(), "This battle is over.");
}

TEST_F(AllianceBattles, ABattleThatEndedDuringAReconnectionCloses) {
    Rallies().RallySet().Load({Made(3, eRallyAttack), Made(4, eRallyDefence)});
    OpenBattle(3);
    Wire::MSG_GS2CL_GUILD_GET_RALLY_LIST_RESPONSE list;
    list.nResult = EErrorCode::eEC_Success;
    // After a reconnection no notice of the end comes, just a new list. The first still contains
    // battle 3; the second holds 4 alone, from which the window must conclude that 3 is over.
    for (const auto& [id, isOpen] : {std::pair(3, true), {4, false}}) {
        list.rally = {Made(id, eRallyAttack)};
        Hear(list);
        SettleBoth();
        EXPECT_EQ(IsOpen(), isOpen);
    }
}

TEST_F(AllianceBattles, TheLeaderSendsAMemberHomeFromHisRally) {
    const int id = Call(Rallies());
    // Bob joins the player's rally with five destroyers. It now has two troops but one button,
    // because the leader cannot send himself home.
    Order(bob.Get<FleetSystem>(), ETroopType::eRALLY, Target(), FleetOf({{Destroyer, 5}}), id);
    const auto& window = OpenBattle(id);
    ASSERT_EQ(WaysHome(window).size(), 1) << "his own troop stays";

    Spoil<Wire::MSG_CL2GS_GUILD_RECALL_RALLY_REQUEST>(Fault::Refuse);
    Press(*WaysHome(window)[0]);
    ASSERT_EQ(WaysHome(window).size(), 1);
    // After the refusal both troops are still there, and so is the button. The second press gets
    // through and leaves the leader's troop alone.
    EXPECT_EQ(Rallies().RallySet().GetRallyData(id)->oursideTroop.size(), 2);
    Press(*WaysHome(window)[0]);
    EXPECT_EQ(Rallies().RallySet().GetRallyData(id)->oursideTroop.size(), 1);
    EXPECT_THAT(WaysHome(window), testing::IsEmpty());
}

TEST_F(AllianceBattles, TheDefenderSendsReinforcementsHomeOnceTheyAreThere) {
    // The battles below are made by hand, but Bob's troop is real and has arrived. Without it the
    // press at the end would have nothing to send back.
    Order(bob.Get<FleetSystem>(), ETroopType::eREINFORCE, CapitalOf(Ann()), FleetOf({{Destroyer, 5}}));
    FinishLeg();
    // A row that was about somebody else before acts on the one that it shows.
    const Battle first = Made(5, eRallyDefence), second = Made(6, eRallyDefence, eRALLY_TROOP);
    first->oursideTroop = {TroopOf(Cid().Id(), "Cid", 30, {{Destroyer, 1}})};
    second->oursideTroop = {TroopOf(Bob().Id(), "Bob", 30, {{Destroyer, 5}})};
    Rallies().RallySet().Load({first, second});
    EXPECT_EQ(WaysHome(OpenBattle(5)).size(), 1);
    const auto& window = OpenBattle(6);
    EXPECT_THAT(WaysHome(window), testing::IsEmpty()) << "it is still at sea";
    // A copy, so that the loaded record stays as it is and the notice alone brings the change. The
    // time of 30 becomes -1, which marks the troop as arrived and makes its button appear.
    const auto arrived = std::make_shared<Wire::RallyInfo>(*second);
    arrived->oursideTroop = {TroopOf(Bob().Id(), "Bob", -1, {{Destroyer, 5}})};
    Wire::MSG_GS2CL_GUILD_UPDATE_RALLY_MEMBER_NOTIFY notice;
    notice.rally = arrived;
    Hear(notice);
    SettleBoth();
    ASSERT_EQ(WaysHome(window).size(), 1);
    Press(*WaysHome(window)[0]);
    // Bob's fleet turning round shows that the button acted on his troop and not on Cid's, which
    // was shown in the battle opened before.
    EXPECT_EQ(FirstTroop(bob.Get<FleetSystem>())->Status, ETroopStatus::eRETURNING);
}

}  // namespace
}  // namespace Standin
