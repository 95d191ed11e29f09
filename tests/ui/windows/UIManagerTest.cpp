/*
 * Exercises the window manager from the outside: small templates put logging windows on the
 * screen, the tests show, hide and destroy them through the manager, and then compare the log, the
 * drawing order and the window state. A window that is already loaded reacts inside the call,
 * while one that still has to be loaded needs the world to be pumped until a condition holds. That
 * is why several tests first open windows from a template and hide them: the later steps are then
 * immediate.
 */
#include "ui/windows/UIManager.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/scenes/SceneManager.h"
#include "app/subsystems/TestScreen.h"
#include "events/catalogue/WindowEvents.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/windows/NewbieChecks.h"
#include "ui/windows/WindowWorld.h"

namespace Utility::UI {

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// Extra fields for Open, which pastes them into the JSON of the window, so they are written as
// bare members without braces or a leading comma.
constexpr const char* Exclusive = R"("exclusive": true)";
// An exclusive window displaces the one shown before it; with backtrack as well it may return once
// its successor closes.
constexpr const char* Returning = R"("exclusive": true, "backtrack": true)";

class UIManagerTest : public testing::Test {
protected:
    // Hands over the log and leaves it empty, so that an expectation covers just what happened
    // since the last call. A bare call throws away what the set-up wrote.
    std::vector<std::string> TakeNotes() { return std::exchange(NotingWindow::Notes(), {}); }
    // Follows the setting without a check, so the manager must already know the window.
    int OrderOf(UIName name) { return world.windows.GetSetting(name)->Canvas->sortingOrder; }

    WindowWorld world;
    // Bound to a member of world, which therefore has to be declared first.
    UIManager& windows = world.windows;
};

TEST_F(UIManagerTest, AHiddenWindowStaysLoadedAndShowsItsNewData) {
    auto& window = world.Open(UIName::ShelterUI);
    EXPECT_TRUE(window.IsVisible()) << "a new window is shown at once";
    EXPECT_TRUE(window.CanPlayNow());
    // Without further arguments DestroyUI hides the window and keeps it loaded; the Show below
    // revives the same object.
    window.DestroyUI();
    EXPECT_FALSE(windows.IsShow(UIName::ShelterUI));
    EXPECT_FALSE(window.IsEnabled());
    EXPECT_FALSE(window.CanPlayNow());

    int completed = 0;
    windows.Show(UIName::ShelterUI, Engine::MakeData(7),
                 UIManager::Completed::Unowned([&](bool isOK, auto&&...) { completed += isOK; }));
    EXPECT_EQ(completed, 1) << "inside the call";
    EXPECT_TRUE(window.IsVisible());
    EXPECT_EQ(Engine::TakeData<int>(window.InitData()), 7);
    EXPECT_THAT(TakeNotes(), ElementsAre("ShelterUI shows", "ShelterUI hides", "ShelterUI shows"));

    // Show on a visible window exchanges its data but runs no second OnShow, so the log stays
    // empty.
    windows.Show(UIName::ShelterUI, Engine::MakeData(8));
    EXPECT_EQ(Engine::TakeData<int>(window.InitData()), 8);
    EXPECT_THAT(TakeNotes(), IsEmpty()) << "it was shown already";

    // With true the window is hidden yet stays enabled, unlike after the DestroyUI above.
    windows.Hide(UIName::ShelterUI, true);
    EXPECT_TRUE(window.IsEnabled()) << "it goes on in the background";
    // With these arguments the window is unloaded and not just hidden. The step lets a frame pass
    // before the setting is looked up.
    windows.DestroyUI(UIName::ShelterUI, false, false);
    world.Step();
    EXPECT_FALSE(windows.IsSettingExist(UIName::ShelterUI));
    EXPECT_THAT(world.complaints, IsEmpty());
}

TEST_F(UIManagerTest, AWindowThatEndedByItselfCountsAsNotLoaded) {
    // The object dies without the manager being asked, so the manager has to notice it: the lookup
    // gives null, and after Show with false no setting may be left.
    world.Open(UIName::ShelterUI).GetObject().DestroyNow();
    EXPECT_FALSE(windows.IsShow(UIName::ShelterUI));
    EXPECT_EQ(windows.GetUI(UIName::ShelterUI), nullptr);
    windows.Show(UIName::ShelterUI, false);
    EXPECT_FALSE(windows.IsSettingExist(UIName::ShelterUI));
}

// Each of the first three windows lies five above the one before it, hence 1, 6 and 11. Once they
// are hidden the count starts at 1 again. In layer 0 the step is one, so the second window there
// gets 2.
TEST_F(UIManagerTest, NewWindowsLieAboveTheShownOnesOfTheirLayer) {
    world.Open(UIName::ShelterUI);
    world.Open(UIName::FleetUI);
    world.Open(UIName::TroopUI);
    EXPECT_EQ(OrderOf(UIName::ShelterUI), 1);
    EXPECT_EQ(OrderOf(UIName::FleetUI), 6);
    EXPECT_EQ(OrderOf(UIName::TroopUI), 11);
    EXPECT_EQ(windows.GetSetting(UIName::TroopUI)->Canvas->sortingLayerName.Get(), "Window");
    for (const UIName name : {UIName::ShelterUI, UIName::FleetUI, UIName::TroopUI}) windows.Hide(name);
    world.Open(UIName::TalentUI);
    EXPECT_EQ(OrderOf(UIName::TalentUI), 1);
    world.Open(UIName::MainUI, R"("sortingLayer": 0)");
    world.Open(UIName::WorldUI, R"("sortingLayer": 0)");
    EXPECT_EQ(OrderOf(UIName::WorldUI), 2);
}

// It once came up below the dialog that had opened it, and the back key closed the dialog first.
TEST_F(UIManagerTest, AWindowThatIsShownAgainLiesAboveTheOthersAndClosesFirst) {
    // Both windows start with order 1, because Shelter is already hidden when Fleet opens. Show
    // must therefore give Shelter a new order; with its old one it would be level with Fleet.
    world.Open(UIName::ShelterUI).DestroyUI();
    world.Open(UIName::FleetUI);
    windows.Show(UIName::ShelterUI);
    EXPECT_GT(OrderOf(UIName::ShelterUI), OrderOf(UIName::FleetUI));
    EXPECT_EQ(windows.GetLastEscapeUI()->uiName(), UIName::ShelterUI);
}

// A ranking over the list of events leads to a profile, and that one to the events again.
TEST_F(UIManagerTest, AWindowComesBackToItsPlaceBelowOthers) {
    // The list is on the path twice: first below the ranking, then above the profile, where Show
    // gives it a higher order.
    const auto& events = world.Open(UIName::ActivityUI, Returning);
    world.Open(UIName::RankingUI);
    world.Open(UIName::PlayerInfoUI, Returning);
    windows.Show(UIName::ActivityUI);
    ASSERT_GT(OrderOf(UIName::ActivityUI), OrderOf(UIName::PlayerInfoUI));
    // Closing the list and then the profile unwinds both visits. The list must return with the
    // order it had when the profile displaced it, not with the higher one from its second showing,
    // or it would cover the ranking.
    windows.DestroyUI(UIName::ActivityUI);
    windows.DestroyUI(UIName::PlayerInfoUI);
    EXPECT_TRUE(events.IsVisible());
    EXPECT_LT(OrderOf(UIName::ActivityUI), OrderOf(UIName::RankingUI));
}

// A displaced window returns when both it and its successor have backtrack; one of the two is not
// enough. The last case sets neither field, so there the layers 1 and 10 decide.
TEST_F(UIManagerTest, TheExclusiveWindowThatWasDisplacedComesBackIfItMay) {
    struct Case {
        const char* description;
        const char* first;
        const char* second;
        bool comesBack;
    };
    for (const Case& c :
         {Case{"both come back after others", Returning, Returning, true},
          Case{"the second one does not", Returning, Exclusive, false},
          Case{"the first one does not", Exclusive, Returning, false},
          Case{"full-screen windows always do", R"("sortingLayer": 1)", R"("sortingLayer": 10)", true}}) {
        SCOPED_TRACE(c.description);
        auto& first = world.Open(UIName::ShelterUI, c.first);
        // Data given before the displacement must still be there at the end, whether or not the
        // window returns.
        first.SetInitData(Engine::MakeData("berth 3"));
        world.Open(UIName::FleetUI, c.second);
        EXPECT_FALSE(first.IsVisible());
        windows.DestroyUI(UIName::FleetUI);
        EXPECT_EQ(first.IsVisible(), c.comesBack);
        // A window that came back carries the state Backtrack although it is visible; one that
        // stayed away must not have it.
        EXPECT_EQ(first.Setting()->State == UIState::Backtrack, c.comesBack);
        EXPECT_EQ(Engine::TakeData<std::string>(first.InitData()), "berth 3");
        // Clears the manager for the next case, which opens the same two names again.
        windows.CloseAllUIScene();
    }
}

// Shelter and Talent are exclusive and may return. Fleet and Troop, opened between them, may
// return too but displace nobody.
TEST_F(UIManagerTest, AWholeStackComesBackFromItsExclusiveWindowUp) {
    world.Open(UIName::ShelterUI, Returning);
    world.Open(UIName::FleetUI, R"("backtrack": true)");
    world.Open(UIName::TroopUI, R"("backtrack": true)");
    world.Open(UIName::TalentUI, Returning);
    windows.Show(UIName::ShelterUI);
    // Now Shelter is shown and Talent gave way to it.
    for (const UIName name : {UIName::FleetUI, UIName::TroopUI}) windows.HideAndAddToBacktrack(name);
    // Troop is waiting for its return, so destroying it must leave its setting alone; otherwise it
    // would be absent from the log below.
    windows.DestroyUI(UIName::TroopUI);
    EXPECT_TRUE(windows.IsSettingExist(UIName::TroopUI)) << "it is to come back";
    TakeNotes();
    // Hiding Shelter brings back the exclusive Talent first, then Fleet and Troop in the order in
    // which they were put away. Showing them before Talent would put them below it.
    windows.Hide(UIName::ShelterUI);
    EXPECT_THAT(TakeNotes(), ElementsAre("ShelterUI hides", "TalentUI shows", "FleetUI shows", "TroopUI shows"));
}

/// Listens to what windows say about the screen.
struct ScreenListener : BaseComponent {
    // The listeners are registered when the component is created, so it has to be added before the
    // first window opens, or it misses the earliest events.
    void OnCreated() override {
        RegisterListener<FullScreenEvent>([this](FullScreenEvent& event) {
            heard.push_back(Core::Format("full {0} 3D {1}", event.IsFullScreen, event.IsWith3D));
        });
        RegisterListener<ShowMainUIOnlyEvent>([this](ShowMainUIOnlyEvent& event) { isMainOnly = event.IsOnly; });
        RegisterListener<FullScreenUIOrderEvent>([this](FullScreenUIOrderEvent& event) { order = event.MaxOrder; });
        RegisterListener<OnUIVisibleChangeEvent>([this](OnUIVisibleChangeEvent& event) {
            heard.push_back(Core::Format("{0} {1}", event.UIName, event.Visibility));
        });
    }
    // Full-screen and visibility events share one list so that their order can be checked; the two
    // fields below keep just the latest value.
    std::vector<std::string> heard;
    bool isMainOnly = false;
    int order = 0;
};
ENGINE_COMPONENT(ScreenListener);

TEST_F(UIManagerTest, OthersHearWhatCoversTheScreen) {
    auto& listener = Engine::SceneObject::Create("Listener").Add<ScreenListener>();
    const auto heard = [&listener] { return std::exchange(listener.heard, {}); };
    world.Open(UIName::MainUI, R"("sortingLayer": 0)");
    EXPECT_TRUE(listener.isMainOnly);
    // Layer 1 makes this window cover the screen, so MainUI is no longer alone. The full-screen
    // event arrives while the window opens, but the visibility events wait for the next step.
    world.Open(UIName::ShelterUI, R"("sortingLayer": 1, "showVFX": true)");
    EXPECT_FALSE(listener.isMainOnly);
    EXPECT_THAT(heard(), ElementsAre("full True 3D False")) << "at once";
    world.Step();
    EXPECT_THAT(heard(), ElementsAre("MainUI True", "ShelterUI True")) << "in the next frame";
    EXPECT_EQ(listener.order, 2) << "effects lie above the window";

    world.Open(UIName::FleetUI, R"("sortingLayer": 10)");
    // Each leaves open how many times the event is repeated while the window on layer 10 takes
    // over.
    EXPECT_THAT(heard(), testing::Each("full True 3D True"));
    windows.DestroyUI(UIName::FleetUI);
    world.Step();
    // No frame ran between opening and destroying Fleet, so both changes arrive in one step:
    // Shelter gives way to Fleet, then returns as Fleet goes. No further full-screen event is
    // among them.
    EXPECT_THAT(heard(), ElementsAre("ShelterUI False", "FleetUI True", "ShelterUI True", "FleetUI False"));
    windows.DestroyUI(UIName::ShelterUI);
    EXPECT_TRUE(listener.isMainOnly);
}

TEST_F(UIManagerTest, TheBackKeyGoesToTheLastWindowInUse) {
    auto& main = world.Open(UIName::MainUI, R"("sortingLayer": 0)");
    auto& window = world.Open(UIName::ShelterUI);
    auto& message = world.Open(UIName::TalentUI, R"("sortingLayer": 6)");
    world.Open(UIName::DebugUI);
    // While the message on layer 6 is shown, a press closes neither it nor the window below, so
    // the message has to be hidden by a call before the key reaches Shelter.
    windows.OnEscape();
    EXPECT_TRUE(message.IsVisible()) << "a message does not care for the key";
    EXPECT_TRUE(window.IsVisible());
    windows.Hide(UIName::TalentUI);
    windows.OnEscape();
    EXPECT_FALSE(window.IsVisible());
    EXPECT_FALSE(MessageBoxManager::Instance()->IsShowing());
    // With Shelter gone the key comes to MainUI, which stays open and asks through a message box
    // instead.
    windows.OnEscape();
    EXPECT_TRUE(main.IsVisible());
    EXPECT_TRUE(MessageBoxManager::Instance()->IsShowing()) << "whether to leave the game";
}

TEST_F(UIManagerTest, TheBackKeyClosesTheUppermostDialogOfAWindowFirst) {
    // The template is in text form here: the veil is the first child, and the two dialogs follow
    // from lower to upper.
    const auto& window = world.Service<Engine::Templates>()
                             .Read(
                                 "Screen NotingWindow NotingWindow.UIKey=\"ShelterUI\"\n"
                                 "  Veil\n"
                                 "  InnerDialog name=lower \"\"\n"
                                 "  InnerDialog name=upper \"\"\n",
                                 "test")
                             ->Instantiate();
    // Skips the veil, so that front is the lower dialog.
    const auto dialogs = window.GetTransform().Children().subspan(1);
    for (Engine::Transform* const dialog : dialogs) dialog->GetObject().SetActive(true);
    // The loop value is the number of dialogs still open after a press. After the first press one
    // is left, and it must be the lower one; after the second none is.
    for (const int open : {1, 0}) {
        windows.OnEscape();
        EXPECT_EQ(std::ranges::count_if(dialogs, [](const auto* dialog) { return dialog->GetObject().IsActive(); }),
                  open);
        EXPECT_EQ(dialogs.front()->GetObject().IsActive(), open == 1);
    }
    EXPECT_TRUE(windows.IsShow(UIName::ShelterUI));
    // With no dialog left, the third press closes the window itself.
    windows.OnEscape();
    EXPECT_FALSE(windows.IsShow(UIName::ShelterUI));
}

/// A chat that makes way for the mail.
struct ShyChat : NotingWindow {
    // Asked with the name of the window that is about to show; true makes the chat hide first.
    bool IsSpecial(UIName name, const Engine::DataPtr&) override { return name == UIName::MailBoxUI; }
};
ENGINE_COMPONENT(ShyChat);

TEST_F(UIManagerTest, TheChatClosesBeforeCertainWindows) {
    auto& chat = world.Open<ShyChat>(UIName::ChatUI);
    // Both windows are loaded and hidden beforehand, so that the Show calls below take effect
    // inside the call and the log can be read right after them.
    world.Open(UIName::ShelterUI).DestroyUI();
    world.Open(UIName::MailBoxUI).DestroyUI();
    windows.Show(UIName::ShelterUI);
    EXPECT_TRUE(chat.IsVisible());
    TakeNotes();
    windows.Show(UIName::MailBoxUI);
    EXPECT_THAT(TakeNotes(), ElementsAre("ChatUI hides", "MailBoxUI shows"));
}

TEST_F(UIManagerTest, ClosingAllSparesWhatOutlivesSceneChanges) {
    auto& lasting = world.Open(UIName::ChatUI, R"("dontDestroy": true)");
    world.Open(UIName::ShelterUI, Returning);
    world.Open(UIName::FleetUI, Returning);
    // Shelter has given way to Fleet and would return when Fleet closes. Closing all must remove
    // both, without bringing Shelter back on the way.
    windows.CloseAllUIScene();
    world.Step();
    EXPECT_TRUE(lasting.IsVisible());
    EXPECT_FALSE(windows.IsSettingExist(UIName::ShelterUI));
    EXPECT_FALSE(windows.IsSettingExist(UIName::FleetUI));
    // The dontDestroy field protects a window from closing all, not from being unloaded by name.
    windows.DestroyUI(UIName::ChatUI, true, false);
    EXPECT_FALSE(windows.IsSettingExist(UIName::ChatUI));
}

TEST_F(UIManagerTest, TheWayHomeClosesAllThatWouldComeBackButOne) {
    world.Open(UIName::ShelterUI, Returning);
    world.Open(UIName::FleetUI, Returning);
    auto& kept = world.Open(UIName::TroopUI, Returning);
    auto& other = world.Open(UIName::TalentUI);
    // The argument names the window to spare. Talent survives for another reason: it has no
    // backtrack and so is not among those that would come back.
    windows.DestroyAllBacktrack(UIName::TroopUI);
    EXPECT_TRUE(kept.IsVisible());
    EXPECT_TRUE(other.IsVisible());
    // If Shelter or Fleet were still remembered, closing Troop would bring one of them back as an
    // exclusive window.
    windows.DestroyUI(UIName::TroopUI);
    EXPECT_FALSE(windows.IsAnyExclusiveUI()) << "nothing is left to come back";
}

TEST_F(UIManagerTest, WindowsOfASequenceFollowEachOther) {
    auto& tutorial = world.Service<NewbieChecks>();
    int resumed = 0;
    bool isPerforming = true;
    // Counts how often the lessons are told to go on; that is due once, when the sequence has run
    // out.
    tutorial.resume = [&] { ++resumed; };
    tutorial.isPerforming = [&] { return isPerforming; };
    for (const UIName name : {UIName::SignInUI, UIName::RatingUI, UIName::StorePopUI}) {
        world.Open(name);
        windows.Hide(name);
    }
    TakeNotes();
    // A request during a lesson is dropped and not kept for later, so the sequence stays empty.
    windows.ShowSeqence(UIName::RatingUI);
    EXPECT_FALSE(windows.HasSequenceWindow()) << "a lesson is under way";

    isPerforming = false;
    // SignIn is asked for twice but runs once: the windows that follow it are Rating and then
    // StorePop. Only the first shows now, the others wait for their turn.
    for (const UIName name : {UIName::SignInUI, UIName::RatingUI, UIName::SignInUI, UIName::StorePopUI})
        windows.ShowSeqence(name);
    EXPECT_THAT(TakeNotes(), ElementsAre("SignInUI shows"));
    // The usual change closes the current window before the next one shows.
    windows.DestroyUI(UIName::SignInUI);
    EXPECT_THAT(TakeNotes(), ElementsAre("SignInUI hides", "RatingUI shows"));
    // The seamless change turns this round: the next window shows first and the current one hides
    // after it, so there is no moment without either.
    windows.ShowNextSeqenceSeamless();
    EXPECT_THAT(TakeNotes(), ElementsAre("StorePopUI shows", "RatingUI hides"));
    windows.DestroyUI(UIName::StorePopUI);
    EXPECT_EQ(resumed, 1);
    EXPECT_FALSE(windows.HasSequenceWindow());
}

// SignIn closes while the lesson blocks the sequence. The sequence must still forget it, or Rating
// would wait behind a window that is no longer shown.
TEST_F(UIManagerTest, ASequenceGoesOnAfterALessonInWhichItsWindowClosed) {
    bool isPerforming = false;
    world.Service<NewbieChecks>().isPerforming = [&] { return isPerforming; };
    for (const UIName name : {UIName::SignInUI, UIName::RatingUI}) {
        world.Open(name);
        windows.Hide(name);
    }
    windows.ShowSeqence(UIName::SignInUI);
    isPerforming = true;
    windows.DestroyUI(UIName::SignInUI);
    isPerforming = false;
    windows.ShowSeqence(UIName::RatingUI);
    EXPECT_TRUE(windows.IsShow(UIName::RatingUI));
}

TEST_F(UIManagerTest, ASequenceThatBeginsDuringASceneChangeShowsAfterIt) {
    for (const char* const scene : {"EmptyScene", "InitialScene"})
        world.GetScenes().Define(scene, [](Engine::Scene&) {});
    for (const UIName name : {UIName::SignInUI, UIName::RatingUI}) {
        // Without dontDestroy the two windows would be unloaded by the scene change, and there
        // would be nothing loaded to show after it.
        world.Open(name, R"("dontDestroy": true)");
        windows.Hide(name);
    }
    auto& scenes = *Scene::SceneManager::Instance();
    // Announces a scene change before one is really loaded, so that the sequence begins in the
    // middle of it.
    scenes.ForceNotifyListenerStart(Scene::SceneType::WorldScene);
    windows.ShowSeqence(UIName::SignInUI);
    EXPECT_FALSE(windows.IsShow(UIName::SignInUI)) << "it would close with the others once the screen is covered";
    ASSERT_TRUE(scenes.LoadInitScene(nullptr));
    // Joins the waiting sequence behind SignIn. Once the change is over SignIn shows by itself,
    // and Rating follows when it closes.
    windows.ShowSeqence(UIName::RatingUI);
    EXPECT_FALSE(windows.IsShow(UIName::SignInUI));
    ASSERT_TRUE(world.PumpUntil([&] { return !scenes.IsChangingScene(); }));
    EXPECT_TRUE(windows.IsShow(UIName::SignInUI));
    windows.DestroyUI(UIName::SignInUI);
    EXPECT_TRUE(windows.IsShow(UIName::RatingUI));
}

TEST_F(UIManagerTest, AWindowMayStartALessonWhenItShows) {
    std::vector<UIName> asked;
    // The manager's question arrives with GUI as the source and the window's name as a number,
    // which is turned back into a UIName for the list.
    world.Service<NewbieChecks>().checkNewbieTeach = [&](NewbieSourceType source, int main, int) {
        EXPECT_EQ(source, NewbieSourceType::GUI);
        asked.push_back(UIName(main));
        return false;
    };
    world.Open(UIName::ShelterUI);
    // Turning runNewbieOnShow off skips the question, so Fleet does not appear in the list.
    world.Open(UIName::FleetUI, R"("runNewbieOnShow": false)");
    EXPECT_THAT(asked, ElementsAre(UIName::ShelterUI));
}

TEST_F(UIManagerTest, AWindowIsLoadedOnceAndThenGetsItsData) {
    std::vector<bool> completed;
    const auto complete = UIManager::Completed::Unowned([&](bool isOK, auto&&...) { completed.push_back(isOK); });
    windows.Show(UIName::BaseHintUI, Engine::MakeData(1), complete);
    // This call comes while the first is still loading. It yields a complaint, and its data and
    // callback are dropped: the window ends up with 1, and one completion is noted.
    windows.Show(UIName::BaseHintUI, Engine::MakeData(2), complete);
    EXPECT_THAT(std::exchange(world.complaints, {}), ElementsAre(HasSubstr("UI:BaseHintUI was showed")));
    ASSERT_TRUE(world.PumpUntil([&] { return !completed.empty(); }));
    EXPECT_EQ(Engine::TakeData<int>(windows.GetUI(UIName::BaseHintUI)->InitData()), 1);
    EXPECT_THAT(completed, ElementsAre(true));
}

TEST_F(UIManagerTest, AWindowThatCannotBeLoadedIsReportedAndHoldsNothingUp) {
    world.Open(UIName::ShelterUI);
    windows.Hide(UIName::ShelterUI);
    // No window can be loaded for None, so it stands for a failed load at the head of the
    // sequence. Shelter has to follow without anyone closing its predecessor.
    windows.ShowSeqence(UIName::None);
    windows.ShowSeqence(UIName::ShelterUI);
    ASSERT_TRUE(world.PumpUntil([&] { return windows.IsShow(UIName::ShelterUI); })) << "the sequence goes on";
    EXPECT_THAT(std::exchange(world.complaints, {}), ElementsAre(HasSubstr("UI Template Loading Failed!")));
    // Now the failure comes at the end: the seamless change must hide Shelter even though the
    // window meant to replace it never shows.
    windows.ShowSeqence(UIName::None);
    windows.ShowNextSeqenceSeamless();
    EXPECT_TRUE(world.PumpUntil([&] { return !windows.IsShow(UIName::ShelterUI); })) << "nothing takes its place";

    std::vector<bool> completed;
    // None has failed twice by now. If it were still counted as loading, this call would be
    // refused and its callback would not come.
    windows.Show(UIName::None, nullptr,
                 UIManager::Completed::Unowned([&](bool isOK, auto&&...) { completed.push_back(isOK); }));
    ASSERT_TRUE(world.PumpUntil([&] { return !completed.empty(); })) << "it may be tried again";
    EXPECT_THAT(completed, ElementsAre(false));
}

TEST_F(UIManagerTest, TheLoadingMaskGoesAfterAGoodAndAFailedLoad) {
    for (const UIName name : {UIName::BaseHintUI, UIName::None}) {
        bool isOver = false;
        // Shows one window that loads and one that does not. The mask is up as soon as Show
        // returns, and it has to be gone after either outcome, or it would stay over the screen.
        windows.Show(name, nullptr, UIManager::Completed::Unowned([&](auto&&...) { isOver = true; }));
        EXPECT_THAT(Utility::OpenMasks(), ElementsAre("LoadUI"));
        ASSERT_TRUE(world.PumpUntil([&] { return isOver; }));
        EXPECT_THAT(Utility::OpenMasks(), IsEmpty());
    }
}

TEST_F(UIManagerTest, ASubCanvasAddsItsOwnOrderToItsWindows) {
    // Takes the first place in the layer, so that Fleet starts above 1 and the sum below differs
    // from what a lone window would give.
    world.Open(UIName::ShelterUI);
    const auto file = world.Service<Engine::Templates>().Read(
        R"({"components": {"Canvas": {}, "NotingWindow": {"UIKey": "FleetUI", "subCanvas": ["@badge"]}},
            "children": [{"name": "badge", "components": {"Canvas": {"sortingOrder": 5}}}]})",
        "test");
    // The window's own canvas comes first and the badge second. With Fleet at 6, the badge goes
    // from its own 5 to 11.
    const auto canvases = file->Instantiate().GetAllInChildren<Engine::Canvas>();
    ASSERT_GT(OrderOf(UIName::FleetUI), 1);
    EXPECT_EQ(canvases.at(1)->sortingOrder, OrderOf(UIName::FleetUI) + 5);
}

TEST_F(UIManagerTest, OnlyForcedWindowsOpenDuringASceneChange) {
    auto& old = world.Open(UIName::ShelterUI);
    world.Open(UIName::ChatUI, R"("dontDestroy": true)");
    windows.Hide(UIName::ChatUI);
    // The start of the change ends Shelter at once but leaves Chat, which has dontDestroy, loaded
    // and hidden.
    Scene::SceneManager::Instance()->ForceNotifyListenerStart(Scene::SceneType::InitialScene);
    EXPECT_TRUE(old.GetObject().IsEnding());
    windows.Show(UIName::ChatUI);
    EXPECT_FALSE(windows.IsShow(UIName::ChatUI));
    EXPECT_THAT(world.complaints, ElementsAre(HasSubstr("UI:ChatUI can't open on changing scene")));
    // The last argument forces the window open in spite of the scene change.
    windows.Show(UIName::ChatUI, nullptr, {}, false, true);
    EXPECT_TRUE(windows.IsShow(UIName::ChatUI));
}

TEST_F(UIManagerTest, AWindowThatOpensTooEarlyStartsTheApplicationFirst) {
    // Puts the world back to the state before the start, which its constructor had marked as done.
    GameApp::SetInitialized(false);
    auto& early = world.Open(UIName::ShelterUI);
    // The early window is not taken in by the manager. Instead the change to the initial scene
    // begins, which starts the application.
    EXPECT_EQ(early.Setting(), nullptr);
    EXPECT_FALSE(windows.IsSettingExist(UIName::ShelterUI));
    EXPECT_TRUE(Scene::SceneManager::Instance()->IsChangingScene());
    EXPECT_EQ(Scene::SceneManager::Instance()->GoingToSceneType(), Scene::SceneType::InitialScene);
    world.Open(UIName::PatchView);
    EXPECT_TRUE(windows.IsShow(UIName::PatchView)) << "it works without the application";

    std::vector<bool> completed;
    // Even a forced Show reports false here, so a caller must not take the callback itself as a
    // sign that the window is open.
    windows.Show(UIName::BaseHintUI, nullptr,
                 UIManager::Completed::Unowned([&](bool isOK, auto&&...) { completed.push_back(isOK); }), true, true);
    ASSERT_TRUE(world.PumpUntil([&] { return !completed.empty(); }));
    EXPECT_THAT(completed, ElementsAre(false)) << "it has not opened yet";
}

}  // namespace
}  // namespace Utility::UI
