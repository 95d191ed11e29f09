/*
 * Instantiates the battle bar's template and checks the two numbers, the share of the bar and the
 * flags or portraits of both sides. InitView has two forms, one for the numbers and one for names
 * and flags. Pass moves time on, and Shown reads the numbers from the text objects, found by name.
 */
#include "world/scene/entry/WorldMapBattleInfoView.h"

#include <gmock/gmock.h>

#include "engine/ObjectNamed.h"
#include "engine/ui/Text.h"
#include "protocol/messages/Records.h"
#include "ui/windows/WindowWorld.h"

namespace {

class BattleBar : public testing::Test {
protected:
    BattleBar() {
        WorldMapBattleInfoView::MAX_BATTLE_TIME = 5;
        const std::string path = "Assets/PublicAssets/Templates/WorldScene/BattleInfo.template";
        bar = world.Service<Engine::Assets>()
                  .LoadNow<Engine::Template>(path)
                  ->Instantiate()
                  .Get<WorldMapBattleInfoView>();
    }
    void Pass(double seconds) {
        // 0.125 is exact in binary, so the sum has no rounding error and 1.25 seconds are just 10
        // steps.
        for (double passed = 0; passed < seconds; passed += 0.125) world.Step(0.125);
    }
    std::string Shown() const {
        const auto text = [this](const char* name) {
            return Engine::ObjectNamed(bar->GetObject(), name).Get<Engine::TextGraphic>()->GetText();
        };
        return text("ours") + " " + text("theirs");
    }

    Utility::UI::StartedWorld world;
    Engine::Ref<WorldMapBattleInfoView> bar;
};

TEST_F(BattleBar, TheFirstNumbersAreSeenAtOnceAndLaterOnesRun) {
    Pass(5);
    bar->InitView(100, 0);
    EXPECT_EQ(Shown(), "100 0");
    Pass(5);
    EXPECT_EQ(Shown(), "100 0");

    bar->InitView(50, 200);
    EXPECT_EQ(Shown(), "100 0");
    // A run lasts 2.5 seconds, so this is its middle: 100 to 50 gives 75, and 0 to 200 gives 100.
    Pass(1.25);
    EXPECT_EQ(Shown(), "75 100");
    EXPECT_FLOAT_EQ(Engine::ObjectNamed(bar->GetObject(), "RedForce").GetTransform().AsRect()->AnchorMax().x,
                    75 / 175.f);
    bar->InitView(0, 0);  // they begin again from the last that were reached
    Pass(1.25);
    // The start is 100 and 0, the last pair that a run completed, not the 75 and 100 on screen.
    // Halfway from 100 to 0 is 50.
    EXPECT_EQ(Shown(), "50 0");
    Pass(1.5);
    EXPECT_EQ(Shown(), "0 0");
    bar->InitView(80, 40);
    Pass(1.25);
    EXPECT_EQ(Shown(), "40 20");
    EXPECT_THAT(world.complaints, testing::IsEmpty());
}

TEST_F(BattleBar, EachSideHasItsFlagOrElseAPortrait) {
    const auto isSeen = [this](const char* name) { return Engine::ObjectNamed(bar->GetObject(), name).IsActiveSelf(); };
    const auto flag = std::make_shared<Wire::GuildFlag>();
    for (const bool isAttackerInAlliance : {true, false}) {
        // A null flag stands for a side without an alliance. The same bar serves both rounds, so
        // the second must also undo the first.
        bar->InitView("Ann", "Bob", isAttackerInAlliance ? flag : nullptr, isAttackerInAlliance ? nullptr : flag);
        EXPECT_EQ(isSeen("AttackerFlag"), isAttackerInAlliance);
        EXPECT_EQ(isSeen("AttackerIcon"), !isAttackerInAlliance);
        EXPECT_EQ(isSeen("DefenderFlag"), !isAttackerInAlliance);
        EXPECT_EQ(isSeen("DefenderIcon"), isAttackerInAlliance);
    }
}

}  // namespace
