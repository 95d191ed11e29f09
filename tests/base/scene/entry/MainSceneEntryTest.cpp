/*
 * Plays the whole client through arrivals in its home port and checks what the entry sets going:
 * the opening, the HUD, music, windows and the camera. Tests arrive through the fixture's helpers,
 * change scenes or send events, let time pass and then look at the entry and the services. Whether
 * an opening is running is read from the camera that is being rendered. Some tests alter the entry
 * through a scene listener, which has to be added before the scene is entered.
 */
#include "base/camera/MainSceneUtility.h"
#include "base/scene/buildings/PortScene.h"
#include "base/scene/entry/MainSceneSwitcher.h"
#include "engine/device/Sound.h"
#include "engine/device/StoredSettings.h"
#include "events/catalogue/WindowEvents.h"
#include "protocol/messages/Store.h"
#include "render/environment/GlobalEnvironment.h"
#include "render/post/RenderSystem.h"
#include "services/audio/SoundIds.h"
#include "services/input/LocalPmCmdEvent.h"
#include "services/settings/GameConfig.h"
#include "store/StoreSystem.h"
#include "tutorial/NewbieQuestEvent.h"
#include "tutorial/NewbieSystem.h"
#include "ui/hints/HintItem.h"

namespace {

using CommonUtility::EventSystem::EventSystem;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

class MainSceneEntryTest : public PortScene {
protected:
    // During an opening another camera is the render target, so the comparison needs no access to
    // the opening itself.
    bool IsOpeningShown() { return RenderSystem::GetTargetCamera() != Rig().mainCamera.Get(); }
    static bool HasSeenOpening() { return Get<NewbieSystem>().GetNewbieFlagState(NewbieFlag::HasPlayedNewbieStart); }
    /// How often it began since the last call.
    long CountMusic() {
        auto& sound = world.Service<Engine::SoundEngine>();
        const long count = std::ranges::count_if(sound.Journal(), [](const Engine::SoundRecord& record) {
            return record.what == Engine::SoundRecord::What::Posted && record.id == SoundIds::EVENTS::CITY;
        });
        // Clears the records of all sounds, not just the music, so the next call counts from here.
        sound.ClearJournal();
        return count;
    }
    /// Changes the entry of the first arrival before it begins.
    void PrepareEntry(std::function<void(MainSceneEntry&)> change) {
        // The listener is a member and is handed over by name, so a second call replaces its
        // callback. Arrivals in other scenes are ignored.
        listener.OnEnterTargetScene = {&listener, [this, change](SceneType, SceneType to, const auto&) {
                                           if (to == SceneType::MainScene) change(Entry());
                                       }};
        Utility::Scene::SceneManager::Instance()->AddSceneChangeListener(listener);
    }

    Utility::Scene::ChangeSceneListener listener;
};

TEST_F(MainSceneEntryTest, TheFirstOpeningPlaysOnceAndTheDailyOneOncePerRun) {
    // Enter would wait until the opening is over, and there would be nothing left to observe.
    ArriveAtOpening();
    const auto& hud = RecordHud();
    EXPECT_TRUE(IsOpeningShown());
    EXPECT_FALSE(Windows().UICamera()->IsEnabled());
    // The model of space 41 is held back while the opening runs, and released with its end.
    EXPECT_TRUE(Space(41).buildingModelLoader->IsDelayToLoad());
    EXPECT_EQ(CountMusic(), 0);
    PlayFor(6);
    EXPECT_FALSE(IsOpeningShown());
    EXPECT_TRUE(Windows().UICamera()->IsEnabled());
    // One single word to show the HUD; a repeated one would make the list longer.
    EXPECT_THAT(hud, ElementsAre(true));
    EXPECT_TRUE(HasSeenOpening());
    EXPECT_FALSE(Space(41).buildingModelLoader->IsDelayToLoad());
    EXPECT_EQ(CountMusic(), 1);
    EXPECT_TRUE(IsCentred(PlaceOf(1)));

    // The first opening does not count as the daily one: the first return still plays that, the
    // second does not. Four seconds let it finish before the port is left again.
    for (const bool isDue : {true, false}) {
        GoTo(SceneType::WorldScene);
        GoTo(SceneType::MainScene);
        EXPECT_EQ(IsOpeningShown(), isDue);
        PlayFor(4);
    }
    // The command clears the memory of the daily opening, so it is due again in the same run.
    EventSystem::Instance().SendEvent(LocalPmCmdEvent::Allocate("clearcutscene", {}), true);
    EXPECT_TRUE(MainSceneEntry::CheckPlayDefaultCutscene());
}

TEST_F(MainSceneEntryTest, ANewPlayerIsLeftWithAPortThatTakesTaps) {
    // Plain Arrive leaves the tutorial unlocked, unlike Enter, so its lessons run here and must
    // not keep the tap from the building.
    Arrive();
    PlayFor(10);
    TapSpace(2);
    PlayFor(1);
    EXPECT_EQ(StateOf(2), BuildingState::Preview) << testing::PrintToString(world.complaints);
}

TEST_F(MainSceneEntryTest, NoHintTellsOfAMissingWindowThatThePlayerDidNotAskFor) {
    const auto countHints = [this] { return world.GetScenes().FindAll<HintItem>().size(); };
    Arrive();
    ASSERT_TRUE(PlayUntil([] { return Windows().UICamera()->IsEnabled(); }));
    PlayFor(0.5);
    EXPECT_EQ(countHints(), 0u) << "the tutorial's first chapter";

    SetLevel(1, 2);
    PlayFor(10);
    // Without a waiting offer, the count of zero below would prove nothing.
    ASSERT_TRUE(Get<StoreSystem>().CheckWaitingLimitPackage());
    EventSystem::Instance().SendEvent(Utility::UI::ShowMainUIOnlyEvent::Allocate(true), true);
    PlayFor(0.5);
    EXPECT_EQ(countHints(), 0u) << "the store's offer";
}

TEST_F(MainSceneEntryTest, AWindowThatCoversTheScreenHidesTheSea) {
    Enter();
    for (const bool isCovered : {true, false}) {
        EventSystem::Instance().SendEvent(FullScreenEvent::Allocate(isCovered, false), true);
        EXPECT_EQ(GlobalEnvironment::Instance()->GetObject().IsActive(), !isCovered);
    }
}

TEST_F(MainSceneEntryTest, TheDailyOpeningIsDueOnALaterDay) {
    using Core::DateTime;
    // Set before the table is built, because its first row asks for today's date.
    world.GetClock().SetToday(std::chrono::sys_days(std::chrono::year(2030) / 1 / 2) + std::chrono::hours(12));
    const auto ticks = [](DateTime time) { return std::to_string(time.Ticks()); };
    // Only today's date holds the opening back. The last day of 2029 has a higher day number than
    // 2 January 2030 and still counts as earlier, and text that cannot be read counts as not seen.
    for (const auto& [stored, isDue] :
         {std::pair(ticks(DateTime::Today()), false), std::pair(ticks(DateTime(2029, 12, 31)), true),
          std::pair(ticks(DateTime(2030, 1, 1)), true), std::pair(std::string("nonsense"), true)}) {
        world.Service<Engine::StoredSettings>().Set("PreviousInGameShow", stored);
        EXPECT_EQ(MainSceneEntry::CheckPlayDefaultCutscene(), isDue) << stored;
    }
}

TEST_F(MainSceneEntryTest, AMissingWindowAndAnOpeningThatCannotPlayStopNothing) {
    // Points the opening at a template that cannot play as one, and asks for a window that does
    // not exist. Both are reported, and the arrival goes on.
    PrepareEntry([](MainSceneEntry& entry) {
        entry.newbieStartTemplate->SetPath("Models/Port/Sites#Block");
        auto& window = entry.loadUiWhenEnterScene.Add();
        window->uiName = UIName::None;
        window->showUI = true;
    });
    ArriveAtOpening();
    EXPECT_THAT(world.complaints, Contains(HasSubstr("load ui failed")));
    EXPECT_THAT(world.complaints, Contains(HasSubstr("NULL, cancel cut")));
    EXPECT_FALSE(IsOpeningShown());
    // What otherwise waits for the end of an opening happens at once: the held-back model is
    // released and the music starts.
    EXPECT_FALSE(Space(41).buildingModelLoader->IsDelayToLoad());
    EXPECT_EQ(CountMusic(), 1);
}

TEST_F(MainSceneEntryTest, AnOpeningThatLosesItsSceneGivesTheScreenBack) {
    ArriveAtOpening();
    const auto& hud = RecordHud();
    // Leaves in the middle of the opening. Entry also finds the hidden port, so that it can be
    // destroyed before the opening has ended.
    GoTo(SceneType::WorldScene);
    Entry().GetObject().DestroyNow();
    PlayFor(1);
    EXPECT_TRUE(Windows().UICamera()->IsEnabled());
    EXPECT_THAT(hud, ElementsAre(true));
    EXPECT_EQ(CountMusic(), 0);
}

TEST_F(MainSceneEntryTest, ThePortIsKeptOrMadeAnewAsTheQualitySays) {
    using enum GameConfig::QuilityLevel;
    for (const auto level : {Fast, Simple}) {
        SCOPED_TRACE(int(level));
        // The quality is stored first, then read and applied, all while the port is being entered,
        // so it is in force when the port is next left.
        PrepareEntry([this, level](MainSceneEntry&) {
            world.Service<Engine::StoredSettings>().Set(GameConfig::CurrentQualityKey, std::int32_t(level));
            GameConfig::Initialize();
            GameConfig::SetupNowQualitySetting();
        });
        if (level == Fast) {
            Enter();
        } else {
            // The second pass starts with Fast still in force. Leaving therefore drops the old
            // port, and the return makes a new one, during which Simple is applied.
            GoTo(SceneType::WorldScene);
            GoTo(SceneType::MainScene);
        }
        // The reference does not keep its object alive: it turns empty when Fast destroys the port
        // and stays valid when Simple only hides it.
        const Engine::Ref<BuildingSpaceController> spaces = Entry().SpaceController();
        GoTo(SceneType::WorldScene);
        EXPECT_EQ(bool(spaces), level == Simple);
        EXPECT_TRUE(world.GetScenes().FindAll<BuildingSpace>().empty()) << "none is active";

        // Raised while the port is away, so the model seen on the return shows whether a new or a
        // kept port catches up with the level.
        SetLevel(1, level == Fast ? 2 : 3);
        // Called from the world scene, this has to bring the port back before it can move the
        // camera to space 21.
        MainSceneUtility::MoveCameraToBuildingSpaceBySpaceId(21, false, false);
        ASSERT_TRUE(PlayUntil([] { return IsIn(SceneType::MainScene); }));
        PlayFor(4);
        EXPECT_EQ(Entry().SpaceController() == spaces.Get(), level == Simple);
        EXPECT_EQ(Space(1).buildingModelLoader->LoadedObj()->Name(), level == Fast ? "Headquarters2" : "Headquarters3");
        EXPECT_TRUE(IsCentred(PlaceOf(21)));
        EXPECT_FALSE(IsOpeningShown());
    }

    // A window with a scene of its own ends with the port.
    EventSystem::Instance().SendEvent(MainSceneSwitcherNotify::Allocate(false), true);
    GoTo(SceneType::NewbieScene);
    GoTo(SceneType::MainScene);
    // The controller was switched off before the port was left, and the return has to switch it on
    // again.
    EXPECT_TRUE(Entry().SpaceController()->IsEnabled());

    const Engine::Ref<AreaController> areas = Entry().AreaController();
    // Simple is still in force, so even a port that is kept for the world scene goes when the
    // initial scene is loaded.
    Utility::Scene::SceneManager::Instance()->LoadScene(SceneType::InitialScene);
    world.Skip(0.2);
    EXPECT_FALSE(areas);
    EXPECT_EQ(MainSceneEntry::folkManagerObject(), nullptr);
}

TEST_F(MainSceneEntryTest, AWindowIsHandedOverWithItsData) {
    Enter();
    GoTo(SceneType::WorldScene);
    const Engine::DataPtr data = Engine::MakeData(std::set{10002});
    GoTo(SceneType::MainScene,
         Utility::Scene::MakeSceneBundle({{"UIName", Engine::MakeData(UIName::BuildingUnlockHintUI)},
                                          {"InitData", data},
                                          {"MoveCameraToBuildingSpaceEvent", data}}));
    ASSERT_TRUE(Windows().IsShow(UIName::BuildingUnlockHintUI));
    EXPECT_EQ(Windows().GetUI(UIName::BuildingUnlockHintUI)->InitData(), data);
}

TEST_F(MainSceneEntryTest, MusicWaitsForTheEndOfAChapterWindow) {
    Enter();
    // Drops what the arrival recorded, so that the counts below start from zero.
    CountMusic();
    EventSystem::Instance().SendEvent(NewbieChapterEvent::Allocate(NewbieChapterEventKind::Start), true);
    Entry().PlayBackgroundMusic(0);
    // Two requests during the chapter window lead to one start when it closes.
    Entry().PlayBackgroundMusic(0);
    EXPECT_EQ(CountMusic(), 0);
    EventSystem::Instance().SendEvent(NewbieChapterEvent::Allocate(NewbieChapterEventKind::End), true);
    EXPECT_EQ(CountMusic(), 1);
}

TEST_F(MainSceneEntryTest, AWindowWithItsOwnSceneSwitchesThePort) {
    Enter();
    // Off first and then on, so the last check sees the port's camera take the screen back.
    for (const bool isOn : {false, true}) {
        EventSystem::Instance().SendEvent(MainSceneSwitcherNotify::Allocate(isOn), true);
        EXPECT_EQ(Rig().mainCamera->IsEnabled(), isOn);
        EXPECT_EQ(Entry().SpaceController()->IsEnabled(), isOn);
    }
    EXPECT_EQ(RenderSystem::GetTargetCamera(), Rig().mainCamera.Get());
}

}  // namespace
