// Every entry of the HUD, by taps, on screens of several shapes.

#include "base/screens/hud/PortScreen.h"
#include "engine/device/Device.h"
#include "engine/kit/Checks.h"

namespace {

struct HudTourTest : PortScreen {};

TEST_F(HudTourTest, EveryEntryCanBeReachedOnAnyScreenAndLeadsToItsWindow) {
    struct Entry {
        const char* name;
        UIName window;
    };
    // Pairs the name of an object in the main window with the window that a tap on it must open.
    // Two entries may share a window, as Gold and Store do.
    constexpr Entry Entries[] = {
        {"Profile", UIName::PlayerInfoUI},
        {"Vip", UIName::VipWelfareUI},
        {"Uranium", UIName::ResourceUseUI},
        {"Gold", UIName::StoreUI},
        {"Events", UIName::ActivityUI},
        {"SignIn", UIName::SignInUI},
        {"Chat", UIName::ChatUI},
        {"Chapter", UIName::NewbieQuestUI},
        {"Quests", UIName::GovermentUI},
        {"Buffs", UIName::CapitalBuffMenuUI},
        {"Captains", UIName::HeadquarterUI},
        {"Items", UIName::StorageUI},
        {"Mail", UIName::SystemMailBoxUI},
        {"Alliance", UIName::CreateAndJoinGuildUI},
        {"Store", UIName::StoreUI},
    };
    Enter();
    SetLevel(1, 3);  // brings a limited package and a new area
    PlayFor(3);
    // Closes what the new level has opened, so that nothing lies over the entries.
    LeaveWindows();
    // The height stays the same and the width shrinks: 21:9, 16:9 and 4:3.
    for (const auto& [width, height] : {std::pair(1680, 720), {1280, 720}, {960, 720}}) {
        SCOPED_TRACE(width);
        world.Service<Engine::Device>().screen.Resize(width, height);
        PlayFor(0.5);
        for (const auto& finding : Engine::Kit::Check(Window(UIName::MainUI))) ADD_FAILURE() << finding.text;
        for (const Entry& entry : Entries) EXPECT_TRUE(IsInReach(Named(UIName::MainUI, entry.name))) << entry.name;
    }
    // The taps are made on the last and narrowest screen, 960 by 720.
    for (const auto& [name, window] : Entries) {
        Tap(UIName::MainUI, name);
        EXPECT_TRUE(PlayUntil([window = window] { return IsShown(window); }, 3)) << name;
        // The window must be gone before the next tap, which it could otherwise catch.
        LeaveWindows();
    }
    // Stands apart from the table because this button depends on the package that the new level
    // brought.
    Tap(UIName::MainUI, "ButtonObj");
    EXPECT_TRUE(IsShown(UIName::StorePopUI)) << "the limited package";
}

}  // namespace
