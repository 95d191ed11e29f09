/*
 * Follows the way from the login screen to the main scene as LoginSceneEntry leads it. The entry
 * leaves once the tutorial's quests and flags are known, no lesson is waiting, and the first film
 * and the agreements are dealt with. The tests play the server through Tutorial and the device
 * through TestSdk, and let time pass in the window world. IsLeaving and AsksForAgreements each let
 * half a second go by, so asking them also moves the entry forward.
 */
#include "account/scene/LoginSceneEntry.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "account/sdk/TestSdk.h"
#include "app/loading/PatchView.h"
#include "app/scenes/SceneManager.h"
#include "app/settings/LoadConfigSaveData.h"
#include "app/subsystems/SystemManager.h"
#include "app/subsystems/TestSubsystems.h"
#include "app/web/MovieViewUI.h"
#include "engine/device/Device.h"
#include "engine/device/StoredSettings.h"
#include "engine/template/AssetFields.h"
#include "events/bus/EventSystem.h"
#include "net/TestServers.h"
#include "net/messages/GoogleProtocolBufMessage.h"
#include "protocol/messages/Store.h"
#include "tools/standin/Rules.h"
#include "tutorial/NewbieQuestEvent.h"
#include "tutorial/NewbieSystem.h"
#include "ui/Screen.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/windows/NewbieChecks.h"
#include "ui/windows/WindowWorld.h"

namespace {

using Subsystems::SystemManager;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using Utility::Scene::SceneManager;
using Utility::Scene::SceneType;

/// The tutorial as the server tells it.
struct Tutorial : NewbieSystem {
    // An unfinished chapter also gets an open quest, numbered 6,000,001 plus 100 for each chapter,
    // so chapter 1 has quest 6,000,101. A complete chapter is told without an open quest.
    void Tell(int chapter, bool isComplete) {
        const auto info = std::make_shared<Wire::MSG_GS2CL_NEWBIE_QUEST_INFO_RESPONSE>();
        Standin::AddTo(info->chapterQuestState).chapterQuestId = chapter;
        if (!isComplete) Standin::AddTo(info->questState).questId = 6'000'001 + 100 * chapter;
        Hear(info);
    }
    // The response is empty apart from its success: the flags are known from then on, but none is
    // named.
    void TellFlags() { Hear(std::make_shared<Wire::MSG_GS2CL_NEWBIE_LOAD_RESPONSE>()); }
    void Hear(const auto& response) {
        response->nResult = EErrorCode::eEC_Success;
        DispatchMessage(*NetSystem::GoogleProtocolBufMessage::Allocate(response->Type().messageId, response));
    }
};

class LoginSceneEntryTest : public testing::Test {
protected:
    LoginSceneEntryTest() {
        SystemManager& systems = *SystemManager::Instance();
        systems.Attach(tutorial);
        systems.Attach(std::make_shared<Subsystems::LocalSubsystem>(SubsystemType::TableSystem));
        // The message boxes are set up by a routine over several frames, so the world is pumped
        // until it is done.
        const auto start = world.StartRoutine(Utility::MessageBoxManager::Instance()->Initialize());
        EXPECT_TRUE(world.PumpUntil([&] { return start.IsDone(); }));
        // Counts the first film as seen, so that it stays out of the tests that are not about it.
        // Those that are remove the key again.
        Engine::Service<Engine::StoredSettings>().Set(PatchView::FirstVideoPrefsKey, 1);
    }
    /// From now on windows cannot be loaded, or again.
    static void LoseContent(bool isLost = true) {
        using Utility::Resource::LoadConfigData;
        // Windows come from the category named in the loading configuration. The first choice has
        // none to give in these tests, the second brings them back.
        const auto source = isLost ? LoadConfigData::Category::EditorDatabase : LoadConfigData::Category::BuiltinAssets;
        Engine::ReadFields(*Utility::Resource::LoadConfigSaveData::Instance(),
                           Core::Format(R"({{"_androidConfigList": [{{"_categories": [{0}]}}]}})", int(source)));
    }
    bool IsLeaving() {
        world.Skip(0.5);
        // Asks for the scene that lies ahead, so the entry counts as leaving before the main scene
        // has been loaded.
        return SceneManager::Instance()->GoingToSceneType() == SceneType::MainScene;
    }
    bool AsksForAgreements() {
        world.Skip(0.5);
        // Reading the calls empties them, so a second true means that the SDK was asked again.
        return std::ranges::count(sdk.Calls(), R"(["loadAgreementSigningFile","[1,2]"])") > 0;
    }

    Utility::UI::WindowWorld world;
    OrvSdk::TestSdk sdk{world};
    const std::shared_ptr<Tutorial> tutorial = std::make_shared<Tutorial>();
    // Members are made before the constructor's body runs, so the entry exists before the tutorial
    // is attached to the SystemManager.
    LoginSceneEntry& entry = *world.Service<Engine::Templates>()
                                  .Read(R"({"components": {"LoginSceneEntry": {}}})", "the test")
                                  ->Instantiate()
                                  .Get<LoginSceneEntry>();
};

TEST_F(LoginSceneEntryTest, IsReadyOnceTheLoginScreenIsThere) {
    const auto isReady = [this] {
        return entry.InitProcess(SceneType::InitialScene, SceneType::LoginScene, nullptr) == 1;
    };
    LoseContent();
    // The wait is meant to fail, so it gets a short limit. The failure is not final: the same
    // question succeeds once the content is back.
    EXPECT_FALSE(world.PumpUntil(isReady, 0.2));
    LoseContent(false);
    EXPECT_TRUE(world.PumpUntil(isReady));
    EXPECT_TRUE(world.windows.IsShow(UIName::LoginUI));
}

TEST_F(LoginSceneEntryTest, GoesToThePortWhenTheTutorialIsKnown) {
    EXPECT_FALSE(IsLeaving());
    // An unfinished first chapter is too early for the agreements, so the flags are all that is
    // still missing.
    tutorial->Tell(1, false);
    EXPECT_FALSE(AsksForAgreements());
    EXPECT_FALSE(IsLeaving()) << "the flags may still say that there is a lesson";
    tutorial->TellFlags();
    EXPECT_TRUE(IsLeaving());
}

TEST_F(LoginSceneEntryTest, LeavesTheWayToALesson) {
    std::vector<int> asked;
    // Answering true stands for a lesson that is waiting, which keeps the entry from leaving. Each
    // call overwrites the numbers, so the last question is the one compared.
    Engine::Service<NewbieChecks>().checkNewbieTeach = [&asked](NewbieSourceType type, int main, int sub) {
        asked = {int(type), main, sub};
        return true;
    };
    tutorial->TellFlags();
    tutorial->Tell(1, false);
    EXPECT_FALSE(IsLeaving());
    EXPECT_THAT(asked, ElementsAre(2, 3, 0));
}

TEST_F(LoginSceneEntryTest, AsksForTheAgreementsFromTheEndOfTheSecondChapterOn) {
    struct Case {
        int chapter;
        bool isComplete, asks;
    };
    // The second chapter gives both answers, depending on whether it still has an open quest. One
    // entry runs through all cases, so each later success needs a new request to the SDK.
    for (const Case& c : {Case{2, false, false}, Case{2, true, true}, Case{3, false, true}, Case{0, true, true}}) {
        tutorial->Tell(c.chapter, c.isComplete);
        EXPECT_EQ(AsksForAgreements(), c.asks) << c.chapter;
    }
}

TEST_F(LoginSceneEntryTest, ThePlayerReadsAndSignsTheAgreements) {
    const std::string file = R"({"localizedTitle": "Agreements", "localizedAction": "I agree", "agreements": [
        {"type": 1, "localizedName": "Terms", "url": "https://terms.example"},
        {"type": 2, "localizedName": "Privacy", "url": "https://privacy.example"}]})";
    tutorial->TellFlags();
    tutorial->Tell(3, false);
    ASSERT_TRUE(AsksForAgreements());
    sdk.Answer("OnAgreementSigningFileLoaded", file);
    world.Skip(0.5);
    ASSERT_TRUE(PressButton(world, "Terms"));
    ASSERT_TRUE(PressButton(world, "Privacy"));
    EXPECT_THAT(world.Service<Engine::Device>().openedPages,
                ElementsAre("https://terms.example", "https://privacy.example"));
    // Opening the pages is not consent; the entry waits until the button for signing is pressed.
    EXPECT_FALSE(IsLeaving());

    world.SetPaused(true);
    world.SetPaused(false);
    world.Skip(0.5);
    EXPECT_FALSE(PressButton(world, "I agree")) << "the way begins anew after a stay in the background";

    // There is no connection in this test, so the quests have to be told again by hand before the
    // entry asks for the agreements once more.
    tutorial->Tell(3, false);
    ASSERT_TRUE(AsksForAgreements());
    sdk.Answer("OnAgreementSigningFileLoaded", file);
    // Longer than the half minute after which a silent device is given up, which shows that this
    // limit does not run while the player reads.
    world.Skip(40);  // he may read them for as long as he likes
    EXPECT_FALSE(IsLeaving());
    ASSERT_TRUE(PressButton(world, "I agree"));
    EXPECT_THAT(sdk.Calls(), Contains(HasSubstr("signAgreementFile")));
    // The wait for the signature starts with the press. With the half second inside IsLeaving, the
    // entry still waits after 28.5 seconds and has gone on after 31.
    world.Skip(28);
    EXPECT_FALSE(IsLeaving());
    world.Skip(2);
    EXPECT_TRUE(IsLeaving()) << "the device keeps silent";
}

TEST_F(LoginSceneEntryTest, GoesOnWhenTheDeviceKeepsSilentAboutTheAgreements) {
    tutorial->TellFlags();
    tutorial->Tell(3, false);
    ASSERT_TRUE(AsksForAgreements());
    world.Skip(28);
    EXPECT_FALSE(IsLeaving());
    world.Skip(2);
    EXPECT_TRUE(IsLeaving());
    // An answer after the entry has given up must not open the agreements over a player who is
    // already leaving.
    sdk.Answer("OnAgreementSigningFileLoaded", R"({"localizedAction": "Late", "agreements": [{"type": 1}]})");
    world.Skip(0.5);
    EXPECT_FALSE(PressButton(world, "Late"));
}

// Needs a connection that really stands, unlike the stay in the background above: no quests are
// told after the pause, and the entry has to ask again from what it already knows.
TEST_F(LoginSceneEntryTest, GoesOnAfterAShortStayInTheBackground) {
    // The servers wait for the client, which only moves when the world does, so they are given a
    // way to pump it.
    NetSystem::TestServers servers([this](const auto& isOver) { return world.PumpUntil(isOver); });
    NetSystem::LoginParameter login;
    login.account = "77";
    login.accessKey = "key";
    login.host = "127.0.0.1";
    login.port = servers.login.Port();
    SystemManager::Instance()->Initialize();
    SystemManager::Instance()->Login(login);
    ASSERT_TRUE(servers.TakeLogin());
    ASSERT_TRUE(servers.LetIn(1'700'000'000'000, 0));
    ASSERT_TRUE(world.PumpUntil([] { return SystemManager::Instance()->IsGameConnected(); }));

    tutorial->Tell(3, false);
    ASSERT_TRUE(AsksForAgreements());
    world.SetPaused(true);
    world.SetPaused(false);
    EXPECT_TRUE(AsksForAgreements()) << "the connection is still there, so the server tells nothing anew";
}

TEST_F(LoginSceneEntryTest, TheBackKeyRefusesTheAgreementsAndEndsTheGame) {
    tutorial->Tell(3, false);
    ASSERT_TRUE(AsksForAgreements());
    sdk.Answer("OnAgreementSigningFileLoaded", R"({"agreements": [{"type": 1, "url": "https://terms.example"}]})");
    EXPECT_TRUE(Utility::MessageBoxManager::Instance()->OnEscape());
    int framesLeft = 0;
    // The step quits by itself so that Run returns in any case. A count of 0 shows that the
    // refusal had ended the game before the first frame.
    world.AddStep(Engine::Stage::Frame, [&] {
        ++framesLeft;
        world.Quit();
    });
    world.Run();
    EXPECT_EQ(framesLeft, 0);
}

TEST_F(LoginSceneEntryTest, ShowsTheFirstFilmOnce) {
    auto& stored = Engine::Service<Engine::StoredSettings>();
    // Takes back what the fixture's constructor has set, so that the film is due.
    stored.Remove(PatchView::FirstVideoPrefsKey);
    tutorial->TellFlags();
    tutorial->Tell(1, false);
    ASSERT_TRUE(world.PumpUntil([this] { return world.windows.IsShow(UIName::MovieViewUI); }));
    EXPECT_TRUE(IsLeaving()) << "there is no such film here, so it ends at once";
    EXPECT_EQ(stored.Integer(PatchView::FirstVideoPrefsKey), 1);
}

TEST_F(LoginSceneEntryTest, GoesOnWithoutTheFilmWhenItsWindowCannotBeLoaded) {
    auto& stored = Engine::Service<Engine::StoredSettings>();
    stored.Remove(PatchView::FirstVideoPrefsKey);
    // Done after the message boxes are set up, so only windows opened from here on are affected.
    LoseContent();
    tutorial->TellFlags();
    tutorial->Tell(1, false);
    EXPECT_TRUE(IsLeaving());
    // A missing key reads as 0, so the film remains due for a later start.
    EXPECT_EQ(stored.Integer(PatchView::FirstVideoPrefsKey), 0) << "the player has not seen it";
}

}  // namespace
