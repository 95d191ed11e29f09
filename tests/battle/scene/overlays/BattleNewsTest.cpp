#include <gmock/gmock.h>

#include "battle/scene/BattleUnitEvents.h"
#include "battle/scene/hud/BattleUI.h"
#include "battle/scene/overlays/BattleAlertMessageScript.h"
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
    const auto banner = [&alert]() -> std::string {
        if (!alert.messageFrame->IsIn("Show")) return "";
        return alert.attackText->IsActive() ? "defender fell" : "attacker fell";
    };
    Tell(BattleField::CinematicsPlayEvent::Allocate());
    Tell(ArmyDestroyEvent::Allocate(CampType::Attacker));
    Tell(ArmyDestroyEvent::Allocate(CampType::Defender));
    EXPECT_EQ(banner(), "");
    Tell(BattleField::CinematicsEndEvent::Allocate(1));
    EXPECT_EQ(banner(), "defender fell") << "the last one counts";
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
    join({"Anne", "Anne"});
    EXPECT_THAT(Names(), ElementsAre("Anne"));
    join({"Bart", "Calico", "Drake"});
    EXPECT_THAT(Names(), ElementsAre("Drake", "Calico", "Bart")) << "the oldest gives way";
    join({"Drake"});
    world.Skip(7);
    EXPECT_THAT(Names(), ElementsAre());
    join({"Drake"});
    EXPECT_THAT(Names(), ElementsAre("Drake"));
}

}  // namespace
