/*
 * Weapon effects appear in two places, and both are tested here: as icons with a number on an
 * object's label, and as list rows that count down. The label tests push effects into the display
 * and read the widgets back from its object tree. Effects end relative to the server clock, which
 * the fixture sets before a test body runs.
 */
#include "world/scene/labels/WeaponBuffDisplayOnObject.h"

#include <gmock/gmock.h>

#include "engine/template/Template.h"
#include "engine/ui/Slider.h"
#include "protocol/messages/WorldMap.h"
#include "services/time/TimeManager.h"
#include "tables/ContentTables.h"
#include "ui/TestWidget.h"
#include "ui/numbers/AmountText.h"
#include "ui/time/TimeText.h"
#include "ui/windows/WindowWorld.h"
#include "world/map/MapNotices.h"
#include "world/screens/weapons/WroldMapWeaponBuffListItem.h"
#include "world/weapons/WeaponEffectClientInfo.h"

namespace {

using Engine::SceneObject;

// Rows of the table.
constexpr int JammedRadar = 1, EnergyDome = 2, BurningDocks = 3, IronDome = 4;

// The end is absolute, counted from the clock at the moment of the call, so effects must be made
// after the server time is set.
WeaponEffectClientInfo Effect(int id, int secondsLeft = 60) {
    Wire::WeaponEffectInfo info;
    info.effectId = id;
    info.endTimeOffset = MapNotices::Now() + secondsLeft;
    return WeaponEffectClientInfo(info);
}

class WeaponEffectWidgets : public testing::Test {
protected:
    WeaponEffectWidgets() { Utility::Time::TimeManager::Instance()->SetServerTime(1'800'000'000, 0, false); }

    /// The numbers beside the icons in sight; 1 where none is shown.
    std::vector<std::int64_t> Counts(std::initializer_list<WeaponEffectClientInfo> effects) {
        display.SetBuffInfos(effects);
        std::vector<std::int64_t> counts;
        // Hidden numbers are included because an icon without one still counts; the icon itself,
        // the parent, decides whether it is in sight.
        for (const auto* const count : display.GetObject().GetAllInChildren<AmountText>(Engine::Inactive::Include))
            if (count->GetObject().Parent()->IsActiveSelf())
                counts.push_back(count->GetObject().IsActiveSelf() ? count->Amount() : 1);
        return counts;
    }

    TableManager::ContentTables tables;
    Utility::UI::WindowWorld world;
    SceneObject& label = world.Service<Engine::Assets>()
                             .LoadNow<Engine::Template>("Assets/PublicAssets/Templates/WorldScene/CapitalInfo.template")
                             ->Instantiate();
    WeaponBuffDisplayOnObject& display = *label.GetInChildren<WeaponBuffDisplayOnObject>(Engine::Inactive::Include);
};

TEST_F(WeaponEffectWidgets, EffectsOfOneKindShareAnIcon) {
    using testing::ElementsAre;
    // Three radars make one icon with 3, while the single dome hides its number and so reads as 1.
    EXPECT_THAT(Counts({Effect(JammedRadar), Effect(JammedRadar), Effect(EnergyDome), Effect(JammedRadar)}),
                ElementsAre(1, 3))
        << "what helps comes first";
    EXPECT_THAT(Counts({Effect(JammedRadar), Effect(EnergyDome), Effect(BurningDocks), Effect(IronDome)}),
                ElementsAre(1, 1, 1))
        << "there are three icons";
    EXPECT_THAT(Counts({Effect(99)}), testing::IsEmpty());
    // Called for its effect on the display: an empty list must hide the whole object, not just its
    // icons.
    Counts({});
    EXPECT_FALSE(display.GetObject().IsActive());
}

TEST_F(WeaponEffectWidgets, ARowCountsDownToTheEnd) {
    auto& row = MakeWidget<WroldMapWeaponBuffListItem>();
    row.SetWeaponEffectInfo(Effect(JammedRadar, 300));
    EXPECT_NEAR(Part<Engine::Slider>(row, "timeSlider").Value(), 0.5, 0.01) << "it lasts 10 minutes";
    // One second past the end, so both values must stop at 0 and not run below it.
    world.Step(301);
    world.Step();
    EXPECT_EQ(Part<Engine::Slider>(row, "timeSlider").Value(), 0);
    EXPECT_EQ(Part<TimeText>(row, "timeText").Seconds(), 0);
}

}  // namespace
