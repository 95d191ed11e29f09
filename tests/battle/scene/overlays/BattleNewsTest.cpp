/*
 * Battle announcements are checked at two levels. The first two tests open the HUD by itself, send
 * events over the shared event bus and step the window world, so that what they read is what a
 * player would see. The last test plays a fight with reinforcements and listens on the same bus,
 * which shows that the battle sends those events itself, in the expected order.
 */
#include <gmock/gmock.h>

#include "battle/samples/PVPBattleArmyCreater.h"
#include "battle/scene/BattleClient.h"
#include "battle/scene/BattleUnitEvents.h"
#include "battle/scene/overlays/BattleAlertMessageScript.h"
#include "battle/screens/hud/BattleUI.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Text.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/BattleSceneEvents.h"
#include "ui/hints/HintItem.h"
#include "ui/windows/WindowWorld.h"

namespace {

using GameLogic::CampType;
using testing::ElementsAre;

class BattleNewsTest : public testing::Test {
protected:
    // Three frames follow the event, so that the HUD has had time to react before the caller looks
    // at it.
    void Tell(Utility::MemoryManagement::Counted<CommonUtility::EventSystem::IEvent> event) {
        CommonUtility::EventSystem::EventSystem::Instance().SendEvent(std::move(event), true);
        for (int frame = 0; frame < 3; ++frame) world.Step();
    }
    /// From the newest on.
    std::vector<std::string> Names() {
        std::vector<std::string> names;
        for (const HintItem* const hint : world.GetScenes().FindAll<HintItem>())
            names.push_back(hint->HintText().Text());
        return names;
    }

    Utility::UI::WindowWorld world;
    BattleUI& hud = world.OpenFromContent<BattleUI>(UIName::BattleUI);
};

TEST_F(BattleNewsTest, TheFallOfAnArmyIsToldAfterACloseup) {
    const auto& alert = *hud.GetObject().GetInChildren<BattleAlertMessageScript>();
    // An empty string means that the frame is not in its "Show" state. Only then is the active
    // text worth reading, because the text objects alone don't tell whether the banner can be
    // seen.
    const auto banner = [&alert]() -> std::string {
        if (!alert.messageFrame->IsIn("Show")) return "";
        return alert.attackText->IsActive() ? "defender fell" : "attacker fell";
    };
    // Both falls arrive while the closeup plays, so nothing may show yet. Its end releases one
    // banner, for the defender, as that fall came later; the attacker's is dropped and not queued.
    Tell(BattleField::CinematicsPlayEvent::Allocate());
    Tell(ArmyDestroyEvent::Allocate(CampType::Attacker));
    Tell(ArmyDestroyEvent::Allocate(CampType::Defender));
    EXPECT_EQ(banner(), "");
    Tell(BattleField::CinematicsEndEvent::Allocate(1));
    EXPECT_EQ(banner(), "defender fell") << "the last one counts";
    // Five seconds are enough for the banner to leave. The next fall then shows at once, which
    // proves that the end of the closeup also ended the waiting.
    world.Skip(5);
    EXPECT_EQ(banner(), "");
    Tell(ArmyDestroyEvent::Allocate(CampType::Attacker));
    EXPECT_EQ(banner(), "attacker fell");
}

TEST_F(BattleNewsTest, NamesThoseWhoJoinAndLeaveOnceWhileTheyCanBeRead) {
    const auto join = [this](std::initializer_list<const char*> names) {
        std::vector<GameLogic::BattleModule::ModifyData> players;
        for (const char* const name : names)
            players.push_back({name, CampType::Attacker, GameLogic::BattleModule::ModifyData::ModifyType::AddPlayer});
        Tell(BattleField::FightPlayerChangeEvent::Allocate(players));
    };
    // An empty name gets no hint, and the repeated one gets no second hint: three entries leave
    // one line.
    join({"Anne", "", "Anne"});
    EXPECT_THAT(Names(), ElementsAre("Anne"));
    // Anne is still on show when three more come. Three hints remain, so she, the oldest, is
    // pushed out, and the newest stands first.
    join({"Bart", "Calico", "Drake"});
    EXPECT_THAT(Names(), ElementsAre("Drake", "Calico", "Bart")) << "the oldest gives way";
    join({"Drake"});
    // After the skip the list is empty. Drake's name must be forgotten along with his hint, or the
    // last join would be taken for a repeat and show nothing.
    world.Skip(7);
    EXPECT_THAT(Names(), ElementsAre());
    join({"Drake"});
    EXPECT_THAT(Names(), ElementsAre("Drake"));
}

using ReinforcedBattleTest = BattleClient;

TEST_F(ReinforcedBattleTest, TheSceneTellsWhoFellAndWhoCame) {
    PVPBattleArmyCreater creator(3, false);
    BattleSceneEntry::Armies armies{creator.CreateFakeAllArmy(12, 12)};
    for (const int round : {1, 2}) {
        armies.push_back(creator.CreateFakeAllArmyRound(round, 4, 4));
        // The defenders of one reinforcement share a name, so round 1 is told as "Vane 1" and
        // round 2 as "Vane 2", and the news can be matched to its round.
        for (const auto& army : armies.back()->defender) army->playerName = Core::Format("Vane {0}", round);
    }
    GoTo(SceneType::BattleScene, Utility::Scene::MakeSceneBundle({{"AllArmyList", Engine::MakeData(armies)}}));
    ASSERT_TRUE(PlayUntil([this] { return Battle().IsBattling(); }));
    Send(SwitchCutsceneEvent::Allocate(false));

    std::vector<std::string> news;
    auto& bus = CommonUtility::EventSystem::EventSystem::Instance();
    bus.RegisterListenerWithObject<ArmyDestroyEvent>(
        [&news](const ArmyDestroyEvent& event) {
            news.push_back(event.Camp == CampType::Defender ? "defender fell" : "attacker fell");
        },
        &Battle());
    bus.RegisterListenerWithObject<BattleField::FightPlayerChangeEvent>(
        [&news](const BattleField::FightPlayerChangeEvent& event) {
            using enum GameLogic::BattleModule::ModifyData::ModifyType;
            for (const auto& change : event.modifys)
                news.push_back(change.playerName + (change.modifyType == AddPlayer ? " joined" : " left"));
        },
        &Battle());
    FightUntil([&news] { return news.size() == 4; }, 300, 0.15);
    // The order is part of the check: the first reinforcement comes and goes, then the fall of a
    // defending army is told, and only then does the second reinforcement arrive.
    EXPECT_THAT(news, ElementsAre("Vane 1 joined", "Vane 1 left", "defender fell", "Vane 2 joined"));
}

}  // namespace
