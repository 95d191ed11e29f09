// Opens every window that there is, by name, as the game does, and checks the layout of every sample.

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/screens/buildings/BuildingUnlockHintUI.h"
#include "engine/assets/Assets.h"
#include "engine/ui/Text.h"
#include "opengl/Offscreen.h"
#include "samples/Sample.h"
#include "services/audio/AudioManagerSoundEngine.h"
#include "services/time/TimeManager.h"
#include "services/time/WireTime.h"
#include "tables/TestTables.h"
#include "tables/items/RewardSettings.h"
#include "ui/windows/WindowWorld.h"

namespace Utility::UI {
namespace {

// Tells whether a name stands for a window that can be opened: a component class bears it, in
// upper or lower case alike, or there is a template for it in one of two asset folders. The two
// exceptions come first because the lookup might find something under their names.
bool IsMade(UIName name) {
    if (name == UIName::MainScheduleUI) return false;  // the class of this name is a part of the main HUD
    if (name == UIName::PiggyDetailUI) return false;   // a part of another window
    auto& assets = Engine::Service<Engine::Assets>();
    const std::string window(Core::EnumName(name));
    return Engine::ComponentClass::FindInAnyCase(window) || assets.Contains("UISceneTemplates/" + window) ||
           assets.Contains("PreloadTemplates/" + window);
}

/// They are nothing without the data that others open them with or without their subsystem, and say so.
constexpr UIName NeedData[] = {
    UIName::ActivityRankUI,
    UIName::ActivityRewardRankUI,
    UIName::ActivityWonderRankingUI,
    UIName::ActivityWonderUI,
    UIName::PeriodicActivityUI,
    UIName::ActivityDetailUI,
    UIName::ActivityPremotionUI,
    UIName::ActivityUI,
    UIName::AliensProfileUI,
    UIName::BattleInputUI,
    UIName::BattleStoryUI,
    UIName::BattleUI,
    UIName::BuildingFocusUI,
    UIName::CapitalBuffMenuUI,
    UIName::CaptainAbilityUI,
    UIName::CaptainExpUI,
    UIName::CaptainQualityUI,
    UIName::CaptainRandomSkillUI,
    UIName::CaptainRankUpUI,
    UIName::CaptainUI,
    UIName::CityWallDefenceSetting,
    UIName::CityWallEmmoUI,
    UIName::CityWallRepair,
    UIName::CommonBuildingUI,
    UIName::CreateAndJoinGuildUI,
    UIName::FleetUI,
    UIName::GovermentUI,
    UIName::GuildEditAuthorityUI,
    UIName::GuildManageUI,
    UIName::GuildMemberUI,
    UIName::GuildSettingUI,
    UIName::ItemHintUI,
    UIName::KingdomSelectUI,
    UIName::LanguageSelectionUI,
    UIName::MaintainanceMessageBoxUI,
    UIName::MedalLinkUI,
    UIName::MovieViewUI,
    UIName::NewbieQuestUI,
    UIName::NewbieRewardUI,
    UIName::PVEResultUI,
    UIName::PVESweepUI,
    UIName::PlayerChangeNameUI,
    UIName::PlayerInfoUI,
    UIName::RankingUI,
    UIName::ReinforceUI,
    UIName::SelectRoleUI,
    UIName::SevenDaysUI,
    UIName::ShipShareUI,
    UIName::SpeedUpItemUseUI,
    UIName::StageFleetUI,
    UIName::TimeSelectUI,
    UIName::WorldMapWeaponBuffUI,
};

/// Without something to use, a mail, a battle, a tile, a picture or an offer to show.
constexpr UIName CloseAtOnce[] = {
    UIName::AlertDisplayUI,
    UIName::CapitalProfileUI,
    UIName::CaptainExpItemUseUI,
    UIName::EmptyTileTapUI,
    UIName::GuildBattleDetailUI,
    UIName::GuildBuildingListUI,
    UIName::GuildUI,
    UIName::MineInfoUI,
    UIName::NestedActivityUI,
    UIName::PerformPictureUI,
    UIName::StorePopUI,
    UIName::SuperMineInfoUI,
    UIName::SystemMailBoxUI,
    UIName::SystemMailUI,
    UIName::TroopDetailUI,
    UIName::WorldBuildingTapUI,
};

/// These read constants or rows of the tables whatever they are opened with.
constexpr UIName NeedTables[] = {
    UIName::GuildRelationManageUI,
    UIName::PlayerLevelUpUI,
    UIName::PowerTowerEquipUI,
    UIName::PowerTowerStorageUI,
};

/// These show times that only the server knows.
constexpr UIName NeedTime[] = {
    UIName::ActivityDetailUI, UIName::ActivityRankUI,     UIName::ActivityRewardRankUI, UIName::ActivityWonderRankingUI,
    UIName::ActivityWonderUI, UIName::PeriodicActivityUI, UIName::GuildHelpUI,          UIName::SignInUI,
};

// Takes one name at a time through show, wait, check and destroy. The lists above steer it:
// CloseAtOnce skips a name, NeedTables and NeedTime prepare the world, and NeedData turns the
// expectation round. The lists may share names: ActivityRankUI gets the server's time and must
// still complain.
TEST(EveryWindow, OpensAndClosesWithoutComplaint) {
    int opened = 0;
    for (const Core::EnumEntry& entry : Core::EnumEntries<UIName>()) {
        SCOPED_TRACE(entry.name);
        const auto name = UIName(entry.value);
        // A new world for each name keeps the complaints and open windows of one from reaching the
        // next. The tables and the data are declared after it and so are destroyed before it.
        WindowWorld world;
        // The start-up's own windows belong to its tests: two start the game, the third waits out of sight.
        if (name == UIName::InitialUI || name == UIName::EnvironmentSetupUI || name == UIName::WebViewUI) continue;
        if (name == UIName::None || !IsMade(name)) continue;
        if (std::ranges::count(CloseAtOnce, name) != 0) continue;
        // Counted before the window is shown, so those that only complain count too.
        ++opened;
        std::optional<TableManager::TestTables> tables;
        if (name == UIName::AnimatedRewardUI)  // shows this reward when nobody says which one
            tables.emplace().Load<TableManager::RewardSettings>("RewardID", {"10001"});
        std::optional<TableManager::ContentTables> content;
        if (std::ranges::count(NeedTables, name) != 0) content.emplace();
        if (std::ranges::count(NeedTime, name) != 0)
            Utility::Time::TimeManager::Instance()->SetServerTime(Utility::Time::WireTimeStart + 1000, 0, false);
        if (name == UIName::NewbieChapterUI) {  // begins with a sound
            auto& sound = *Utility::Audio::AudioManagerSoundEngine::Instance();
            // The sound engine starts in a routine, which needs the world to be pumped before it
            // is done.
            const auto start = sound.StartRoutine(sound.InitSoundEngine());
            ASSERT_TRUE(world.PumpUntil([&] { return start.IsDone(); }));
        }
        // Stays null for all names but one, so the others are opened with nothing.
        Engine::DataPtr data;
        if (name == UIName::BuildingUnlockHintUI)  // closes at once without news
            data = Engine::MakeData(BuildingUnlockHintUI::BuildingIds{10002});
        // Some windows are opened by those who look after them.
        if (!world.windows.IsSettingExist(name)) world.windows.Show(name, data, {}, false);
        // A complaint also ends the wait, so a window that refuses to open does not use up the
        // time. ASSERT leaves the whole test, and the names that follow are then not tried.
        ASSERT_TRUE(world.PumpUntil([&] { return world.windows.IsShow(name) || !world.complaints.empty(); }));
        // Exactly one complaint is wanted here: none would mean that the missing data went
        // unnoticed. Nothing is closed afterwards, since the window need not have opened.
        if (std::ranges::count(NeedData, name) != 0) {
            EXPECT_THAT(world.complaints, testing::SizeIs(1));
            continue;
        }
        world.Skip(1);
        // Not to be used after DestroyUI below.
        const UIRootHandler* const window = world.windows.GetUI(name);
        ASSERT_TRUE(window);
        EXPECT_EQ(window->uiName(), name);
        world.windows.DestroyUI(name, true, false);
        world.Step();
        EXPECT_FALSE(world.windows.IsSettingExist(name));
        // Read last, so that it covers opening, the second in between and closing.
        EXPECT_THAT(world.complaints, testing::IsEmpty());
    }
    // Without this floor the test would pass with nothing opened if IsMade came to refuse all
    // names.
    EXPECT_GE(opened, 5);
}

// Asks for a sample of the windows skipped above as well, since only IsMade filters here. One
// sample in any mode is enough, but its window must be spelt exactly like the enum's name.
TEST(EveryWindow, HasASample) {
    const WindowWorld world;
    for (const Core::EnumEntry& entry : Core::EnumEntries<UIName>())
        if (IsMade(UIName(entry.value))) {
            EXPECT_TRUE(std::ranges::count(Samples::All(), entry.name, &Samples::Sample::window)) << entry.name;
        }
}

class EverySample : public testing::TestWithParam<std::size_t> {};

// The parameter is an index into Samples::All(). Findings are added as separate failures, so one
// run reports all that Check returns.
TEST_P(EverySample, PassesTheChecksAndIsDrawn) {
#ifdef __SANITIZE_ADDRESS__
    constexpr auto shapes = Samples::Shapes::Widescreen;  // the others tell more about the layout, but not about memory
#else
    constexpr auto shapes = Samples::Shapes::All;
#endif
    const auto draw = [](Samples::Stage& stage) {
        Engine::DrawOffscreen(stage);
        stage.Step();
    };
    for (const std::string& finding : Samples::Check(Samples::All()[GetParam()], shapes, draw))
        ADD_FAILURE() << finding;
}

INSTANTIATE_TEST_SUITE_P(EveryWindow, EverySample, testing::Range(std::size_t(0), Samples::All().size()),
                         [](const auto& test) {
                             // GoogleTest wants unique names of letters, digits and underscores,
                             // so two samples of one window need different modes. GuildUI with an
                             // empty mode would become "GuildUI_".
                             return Samples::All()[test.param].window + "_" + Samples::All()[test.param].mode;
                         });

// Asks for an object named "capacity", which the "madeUp" case below does not have. It is
// registered so that "+BrokenDock" can name it in a line.
class BrokenDock : public Engine::Component {
    Engine::Field<Engine::Text> capacity{this, "capacity"};
};
ENGINE_COMPONENT(BrokenDock);

// Runs each case twice: as it stands it must yield its finding at the right line, and with the
// check allowed it must yield nothing. A case may therefore break only the one check, or must
// allow the other itself, as the offScreen case does with allow=outside.
TEST(EveryWindow, EachCheckCatchesAWindowThatIsBrokenOnPurpose) {
    struct Case {
        // The check's name serves both in the finding's brackets and after "allow=". The finding
        // is compared with the end of the message only.
        std::string check, line, finding;
    };
    const Case cases[] = {
        {"madeUp", "Box +BrokenDock", R"(no object bears the name of the field "capacity" [madeUp] (16:9))"},
        {"cut", R"(Label "Torpedo boats" at=center width=number)", R"("Torpedo boats" lacks room [cut] (16:9))"},
        {"cut", R"(Label "Torpedo boats" at=center width=label)", "lacks room [cut] (16:9, longer texts)"},
        {"rawKey", R"(Label "{UI_Dock_Tilte}")", R"("{UI_Dock_Tilte}" shows a key [rawKey] (16:9))"},
        {"rawKey", R"(Label "UI_Dock_Tilte")", "shows a key [rawKey] (16:9)"},
        {"glyph", R"(Label "𓊝")", R"(no font has the characters "𓊝" [glyph] (16:9))"},
        {"sprite", "Picture", "the picture has no sprite [sprite] (16:9)"},
        {"overlap", "Box skin=card at=topLeft size=tile", "it lies over flag [overlap] (16:9)"},
        {"overlap", "Box\n    Box skin=card at=topLeft size=tile", "it lies over flag [overlap] (16:9)"},
        {"outside", "Box skin=card at=center width=tile height=broad", "out of its parent [outside] (16:9)"},
        {"offScreen", "IconButton icon=add at=right margin=-loose allow=outside", "of the screen [offScreen] (16:9)"},
        {"covered", "IconButton icon=add at=topLeft allow=overlap", "meets Screen/flag [covered] (16:9)"},
    };
    // Static, so that the lambda can read it without a capture. What it holds when Check runs is
    // what the stage opens, so it must be set before each call.
    static std::string lines;
    const Samples::Sample sample{"Broken", "", [](Samples::Stage& stage) { stage.OpenLines(lines); }};
    for (const auto& [check, line, finding] : cases) {
        SCOPED_TRACE(line);
        const std::string flag = "  Box name=flag skin=card at=topLeft width=narrow height=tile\n";
        // What covers comes after what it covers, and what overlaps after what it lies over.
        const auto window = [&](const std::string& broken) {
            // Only the first line of the broken part is indented here. A second line brings its
            // own four spaces, which make it a child of the first.
            return "Screen\n" + (check == "covered" ? "  " + broken + "\n" + flag : flag + "  " + broken + "\n");
        };
        lines = window(line);
        const auto lineNumber = check == "covered" ? 2 : 3 + std::ranges::count(line, '\n');
        const std::string place = "Sample:" + std::to_string(lineNumber) + ": ";
        EXPECT_THAT(Samples::Check(sample),
                    testing::Contains(AllOf(testing::StartsWith(place), testing::EndsWith(finding))));
        // Appended at the very end, so in the nested case it belongs to the inner box, the one
        // that the finding is about.
        lines = window(line + " allow=" + check);
        EXPECT_THAT(Samples::Check(sample), testing::IsEmpty());
    }

    // Here the finding must name the icon that was asked for, unlike that of the bare Picture
    // above.
    lines = "Screen\n  Icon icon=ankor";
    EXPECT_THAT(Samples::Check(sample), testing::Contains(testing::HasSubstr("ankor\" [sprite]")));
}

// The flat box is half as high as the screen is wide: that fits 4:3 (0.75 of the width) and 16:9
// (0.56), but not 21:9 (0.43). The tall box is 1.5 times as wide as the screen is high: that fits
// 16:9 (1.78) and 21:9 (2.33), but not 4:3 (1.33).
TEST(EveryWindow, IsCheckedOnScreensOfOtherShapes) {
    const Samples::Sample sample{"Broken", "", [](Samples::Stage& stage) {
                                     stage.OpenLines(R"(Screen
  Box name=flat skin=card at=center width=fill +AspectRatioFitter AspectRatioFitter.aspectRatio=2 \
      AspectRatioFitter.aspectMode=WidthControlsHeight free allow=overlap
  Box name=tall skin=card at=center height=fill +AspectRatioFitter AspectRatioFitter.aspectRatio=1.5 \
      AspectRatioFitter.aspectMode=HeightControlsWidth free)");
                                 }};
    // ElementsAre also fixes the order and the number, so a finding at 16:9 or a third one of
    // another kind would fail the test.
    EXPECT_THAT(Samples::Check(sample),
                testing::ElementsAre(testing::EndsWith("tall: it reaches out of its parent [outside] (4:3)"),
                                     testing::EndsWith("flat: it reaches out of its parent [outside] (21:9)")));
}

}  // namespace
}  // namespace Utility::UI
