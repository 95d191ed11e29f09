/*
 * Checks that the label of an alien shows its health and its remaining time in turn, fading
 * between them, and that two labels do so in step. A label with keepHp set stays with its health
 * while the other goes on. The tests read which of the two graphics is enabled and whether its
 * alpha is 1.
 */
#include "world/scene/labels/AlienInfoUi.h"

#include "engine/assets/Assets.h"
#include "engine/template/Template.h"
#include "engine/ui/Graphic.h"
#include "ui/numbers/AmountText.h"
#include "ui/time/TimeText.h"
#include "ui/windows/WindowWorld.h"

namespace {

class AlienInfoUiTest : public testing::Test {
protected:
    AlienInfoUi& Make() {
        const auto label = world.Service<Engine::Assets>().LoadNow<Engine::Template>(
            "Assets/PublicAssets/Templates/WorldScene/AlienInfo.template");
        return *label->Instantiate().Get<AlienInfoUi>();
    }
    static const Engine::Graphic& Health(const AlienInfoUi& label) {
        return *label.persentageText->Get<Engine::Graphic>();
    }
    static const Engine::Graphic& Time(const AlienInfoUi& label) { return *label.timeText->Get<Engine::Graphic>(); }
    /// "hp", "time", or "both" and "none", which are faults; with a small letter at less than full strength.
    static std::string Shown(const AlienInfoUi& label) {
        const bool hp = Health(label).IsEnabled(), time = Time(label).IsEnabled();
        if (hp == time) return hp ? "both" : "none";
        const bool isFull = (hp ? Health(label) : Time(label)).GetColor().a == 1;
        return hp ? (isFull ? "Hp" : "hp") : isFull ? "Time" : "time";
    }

    Utility::UI::WindowWorld world;
};

TEST_F(AlienInfoUiTest, HealthAndTimeTakeTurnsOnAllLabelsAtOnce) {
    const AlienInfoUi& first = Make();
    AlienInfoUi& other = Make();
    double passed = 0;
    const auto goTo = [&](double seconds) {
        // The time passed is kept between calls, so moments are counted from the start and must be
        // given in rising order: going to 4.8 after 1 steps only about 3.8 seconds.
        for (; passed < seconds; passed += 0.05) world.Step(0.05);
    };
    struct Moment {
        double seconds;
        const char* shown;
    };
    // Small letters mark the fading at the end and the beginning of a turn: at 10.9 the time is
    // going, and at 11.6 health has its place but not yet its full strength.
    for (const Moment& moment : {Moment{1, "Hp"}, Moment{4.8, "Hp"}, Moment{5.4, "hp"}, Moment{7, "Time"},
                                 Moment{10.3, "Time"}, Moment{10.9, "time"}, Moment{11.6, "hp"}, Moment{13, "Hp"}}) {
        goTo(moment.seconds);
        EXPECT_EQ(Shown(first), moment.shown) << moment.seconds;
        EXPECT_EQ(Shown(other), moment.shown) << moment.seconds;
    }
    // Waits for a turn of the time, since keepHp would change nothing visible on a label that
    // shows health anyway.
    goTo(18);
    EXPECT_EQ(Shown(other), "Time");
    other.keepHp = true;
    world.Step(0.05);
    EXPECT_EQ(Shown(other), "Hp");
    EXPECT_EQ(Shown(first), "Time");
    other.persentageText->SetAmount(0.5f);
    EXPECT_EQ(other.persentageText->Text().Text(), "50 %");
}

}  // namespace
