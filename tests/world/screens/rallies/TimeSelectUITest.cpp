/*
 * Opens the time window for one target, picks a time and confirms, then reads what the fleet
 * window was given. The chosen toggle has to become seconds, while the target's id, place and size
 * pass through unchanged and the largest rally size comes from the attribute values.
 */
#include "world/screens/rallies/TimeSelectUI.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "services/localisation/TestTexts.h"
#include "tables/GameSources.h"
#include "ui/windows/WindowWorld.h"
#include "world/fleets/FleetInitData.h"

namespace {

TEST(TimeSelectUITest, LeadsToTheFleetWithTheChosenTime) {
    Utility::UI::WindowWorld world;
    Localization::AddTexts({{"UI_CommandCenter_Info_40", "{0} min"}, {"UI_CommandCenter_Info_41", "{0} h"}});
    world.Service<TableManager::GameSources>().attributeValue = [](int id) {
        return id == 4200 ? std::optional(9000) : std::nullopt;
    };
    auto& fleet = world.Open(UIName::FleetUI);
    // The first number is the toggle to switch on; -1 matches none, which has to give 0 seconds.
    // Toggle 3 reads 8 h, so 8 * 3600 = 28800.
    for (const auto& [chosen, seconds] : {std::pair(-1, 0), {0, 300}, {2, 3600}, {3, 28800}}) {
        fleet.DestroyUI();
        world.windows.Show(UIName::TimeSelectUI,
                           std::make_shared<TimeSelectUI::TimeInitData>(WorldMapPosition{3, 120, 250}, 77, 2));
        ASSERT_TRUE(world.PumpUntil([&] { return world.windows.IsShow(UIName::TimeSelectUI); }));
        auto& window = dynamic_cast<TimeSelectUI&>(*world.windows.GetUI(UIName::TimeSelectUI));
        EXPECT_EQ(window.TimeTexts[1]->Text() + ", " + window.TimeTexts[3]->Text(), "10 min, 8 h");
        EXPECT_EQ(window.Coordinate->LocationText->Text(), "K:3 X:120 Y:250");
        // Otherwise the group would keep one toggle on, and the round without a choice could not
        // be set up.
        window.Toggles[0]->Group()->allowSwitchOff = true;
        for (int i = 0; i < 4; ++i) window.Toggles[std::size_t(i)]->SetOn(i == chosen);
        window.OnConfirm();
        EXPECT_FALSE(window.IsVisible());
        ASSERT_TRUE(fleet.IsVisible());
        const auto& rally = Engine::TakeData<Utility::UI::FleetCreateRallyInitData>(fleet.InitData());
        EXPECT_EQ(rally.RallySeconds, seconds);
        EXPECT_EQ(std::tuple(rally.DestinationID, rally.X, rally.Y, rally.Size, rally.MaxRallySize),
                  std::tuple(77, 120, 250, 2, 9000));
    }
}

}  // namespace
