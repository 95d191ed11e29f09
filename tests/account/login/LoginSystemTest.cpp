/*
 * Drives LoginSystem with an SDK whose answers the tests give themselves and with a connection
 * that merely writes down what it is asked. A login method starts the SDK steps, sdk.Answer plays
 * the device's reply, and the system then tells the caller through the request's callbacks and
 * asks the manager to log in. The scene tests build a world, manager and system of their own for
 * each case, since there the change of scene decides what happens to the connection. Reading the
 * manager's calls or the heard answers also empties them, so an expectation covers just what came
 * since the last reading.
 */
#include "account/login/LoginSystem.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "account/sdk/TestSdk.h"
#include "app/scenes/TestScenes.h"
#include "app/subsystems/TestSubsystems.h"
#include "net/messages/GoogleProtocolBufMessage.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/Session.h"
#include "ui/messages/MessageBoxManager.h"

namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

/// Writes down the logins and what else is asked of the connection.
struct LoginManager : Subsystems::TestManager {
    // Opens no connection. Account and key are joined by one space, so an empty key leaves a space
    // at the end of the entry.
    void Login(const NetSystem::LoginParameter& parameter) override {
        calls.push_back("login " + parameter.account + " " + parameter.accessKey);
    }
    // The two kinds of ending stay apart in the log: "forget" when the token is to be cleared,
    // "disconnect" when it is kept.
    void Disconnect(bool clearToken) override { calls.push_back(clearToken ? "forget" : "disconnect"); }
    // Swaps in an empty list, so a second reading without new calls gives nothing.
    std::vector<std::string> Calls() { return std::exchange(calls, {}); }

    std::vector<std::string> calls;
};

class LoginSystemTest : public testing::Test {
protected:
    using Kind = void (LoginSystem::*)(const LoginSystem::LoginParameterWrap&, bool);

    LoginSystemTest() {
        system.SetUsedSystem(&manager);
        system.AttachToSystemManager();
        Utility::MessageBoxManager::Instance()->lockShow = true;  // confirms at once
    }
    /// A request whose answers are written down with its name.
    LoginSystem::LoginParameterWrap Request(const std::string& name) {
        LoginSystem::LoginParameterWrap request;
        // The name is captured by value, because the callback runs after Request has returned and
        // its argument may be gone.
        request.sdkLoginCallback.onLoginStep2 = {
            &world, [this, name](const auto& session) { heard.push_back(name + " is " + session.ORVId); }};
        request.sdkLoginCallback.onLoginFailed = {
            &world, [this, name](auto, const auto& reason) { heard.push_back(name + " failed: " + reason); }};
        return request;
    }
    std::vector<std::string> Heard() { return std::exchange(heard, {}); }

    // Declared before the other members, so that sdk can be built on it and it is destroyed after
    // all of them.
    struct World : Engine::TestWorld, Engine::Tracked {
    } world;
    OrvSdk::TestSdk sdk{world};
    LoginManager manager;
    LoginSystem system;
    std::vector<std::string> heard;
};

// All three kinds take the same way: the method asks the SDK for step one, the answer to it sets
// off step two, and the session from step two reaches both the caller and the manager.
TEST_F(LoginSystemTest, SignsInByTwoStepsAndGoesOnToTheServers) {
    struct Case {
        Kind kind;
        // The profile is what the answer to step one carries: the bare id "5" for a guest, a JSON
        // object with platform, token and id for the other two.
        const char *step1, *answer1, *profile, *step2, *answer2;
    };
    const char* const outside = R"({"platform": "p", "token": "t", "orvId": "5"})";
    const std::string session = R"({"isValid": true, "ORVId": "5", "accessKey": "key"})";
    for (const Case& c : {Case{&LoginSystem::LoginByGuest, "loginByGuestStep1", "OnLoginGuestStep1", "5",
                               "loginByGuestStep2", "OnLoginGuestStep2"},
                          Case{&LoginSystem::LoginByGoogle, "loginByGoogleStep1", "OnLoginGoogleStep1", outside,
                               "loginByGoogleStep2", "OnLoginGoogleStep2"},
                          Case{&LoginSystem::LoginByFacebook, "loginByFacebookStep1", "OnLoginFacebookStep1", outside,
                               "loginByFacebookStep2", "OnLoginFacebookStep2"}}) {
        (system.*c.kind)(Request("player"), true);
        EXPECT_THAT(sdk.Calls(), Contains(HasSubstr(c.step1)));
        sdk.Answer(c.answer1, c.profile);
        EXPECT_THAT(sdk.Calls(), Contains(HasSubstr(c.step2)));
        // Step one tells who the player is but brings no access key, so the connection must not be
        // asked for anything yet.
        EXPECT_THAT(manager.Calls(), IsEmpty());
        sdk.Answer(c.answer2, session);
        EXPECT_THAT(Heard(), ElementsAre("player is 5"));
        EXPECT_THAT(manager.Calls(), ElementsAre("login 5 key"));
    }
}

// A session of type 2 serves an automatic login and a Google login at once, without the SDK. A
// guest login does not fit it, and a Google login with true as its second argument passes it over,
// so both of these go to the SDK and their callers hear nothing yet.
TEST_F(LoginSystemTest, ASessionThatIsThereServesForItsOwnKind) {
    sdk.Answer("OnLogin", R"({"isValid": true, "ORVId": "5", "accessKey": "key", "loginType": 2})");
    // Empties the SDK's log, so that the check for no calls below covers only the two logins that
    // follow.
    sdk.Calls();
    system.LoginBySdkAuto(Request("any"), false);
    system.LoginByGoogle(Request("google"), false);
    EXPECT_THAT(Heard(), ElementsAre("any is 5", "google is 5"));
    // The session is shared, yet the manager is asked to log in once for each request.
    EXPECT_THAT(manager.Calls(), ElementsAre("login 5 key", "login 5 key"));
    EXPECT_THAT(sdk.Calls(), IsEmpty());
    system.LoginByGuest(Request("guest"), false);
    system.LoginByGoogle(Request("google"), true);
    EXPECT_THAT(Heard(), IsEmpty());
    EXPECT_THAT(sdk.Calls(), ElementsAre(R"(["loginByGuestStep1"])", R"(["loginByGoogleStep1"])"));
}

// Both requests are open when the failure arrives. The newer one has taken the place of the older,
// whose callbacks are not called any more.
TEST_F(LoginSystemTest, TheLastRequestHearsLateAnswers) {
    system.LoginBySdkAuto(Request("first"), true);
    system.LoginByEmail(Request("second"), true);
    sdk.Answer("OnLoginFailed", "too late");
    EXPECT_THAT(Heard(), ElementsAre("second failed: too late"));
}

// The exception from the caller's callback ends up among the world's complaints, and the login
// still reaches the manager.
TEST_F(LoginSystemTest, ACallerThatFailsDoesNotStopTheLogin) {
    auto request = Request("player");
    request.sdkLoginCallback.onLoginStep2 = {&world, [](const auto&) { throw std::runtime_error("bad window"); }};
    system.LoginBySdkAuto(request, true);
    sdk.SignIn("5");
    // SignIn gives no access key here, so the entry ends with the space that precedes an empty
    // key.
    EXPECT_THAT(manager.Calls(), ElementsAre("login 5 "));
    EXPECT_THAT(world.complaints, Contains(HasSubstr("bad window")));
}

// Going from the main or world scene to the login or initial scene ends the connection, unless the
// bundle says that the player comes back. A change that starts at the login scene, or one from the
// main scene to the world scene, leaves it alone.
TEST(LoginSystemScenesTest, TheConnectionEndsWhenThePlayerLeavesTheGame) {
    using Utility::Scene::SceneBundle;
    using Utility::Scene::SceneType;
    struct Case {
        SceneType from, to;
        bool comesBack, ends;
    };
    for (const Case& c : {Case{SceneType::MainScene, SceneType::LoginScene, false, true},
                          Case{SceneType::WorldScene, SceneType::InitialScene, false, true},
                          Case{SceneType::MainScene, SceneType::InitialScene, true, false},
                          Case{SceneType::LoginScene, SceneType::InitialScene, false, false},
                          Case{SceneType::MainScene, SceneType::WorldScene, false, false}}) {
        using Bundle = SceneBundle::element_type;
        Utility::Scene::TestScenes world;
        LoginManager manager;
        LoginSystem system;
        system.SetUsedSystem(&manager);
        system.AttachToSystemManager();
        world.manager->StartFromSceneType(c.from);
        // BackSceneType in the bundle marks a trip with a way back; the other cases pass no bundle
        // at all.
        const SceneBundle bundle =
            c.comesBack ? std::make_shared<Bundle>(Bundle{{"BackSceneType", Engine::MakeData(c.from)}}) : nullptr;
        ASSERT_TRUE(world.manager->LoadScene(c.to, bundle));
        // The scene changes over later frames, so time has to pass before the current scene can be
        // compared.
        world.Skip(5);
        EXPECT_EQ(world.manager->CurrentSceneType(), c.to);
        // Any entry counts as an end, whether the token is cleared or kept.
        EXPECT_EQ(!manager.Calls().empty(), c.ends) << Core::EnumText(c.from) << " to " << Core::EnumText(c.to);
        system.DetachFromSystemManager();
    }
}

// Each pair holds the scene the player is in and the one that lies ahead. The scene ahead decides:
// a player on the way from the login scene to the main scene gets the message too.
TEST(LoginSystemScenesTest, ARefusedTokenIsToldInTheGameUntilThePlayerIsBack) {
    using Utility::Scene::SceneType;
    for (const auto& [scene, ahead] : {std::pair(SceneType::MainScene, SceneType::MainScene),
                                       std::pair(SceneType::LoginScene, SceneType::LoginScene),
                                       std::pair(SceneType::LoginScene, SceneType::MainScene)}) {
        Utility::Scene::TestScenes world;
        LoginManager manager;
        LoginSystem system;
        system.SetUsedSystem(&manager);
        system.AttachToSystemManager();
        world.manager->StartFromSceneType(scene);
        // The load is started but not waited for, so the system is told of the disconnect while
        // the change is still under way.
        if (ahead != scene) world.manager->LoadScene(ahead);
        const auto& boxes = *Utility::MessageBoxManager::Instance();
        manager.info.LastErrorCode = EErrorCode::eEC_Login_AccessTokenIllegal;
        // The error code alone brings no message: it is the same in both calls, and only the
        // reason LoginFailed makes the box appear.
        system.NotifyDisconnected(NetSystem::DisconnectReason::Network);
        EXPECT_FALSE(boxes.IsShowing());
        system.NotifyDisconnected(NetSystem::DisconnectReason::LoginFailed);
        EXPECT_EQ(boxes.IsShowing(), ahead == SceneType::MainScene) << "the login screen has its own way on";
        system.NotifyConnected();
        EXPECT_FALSE(boxes.IsShowing());
        system.DetachFromSystemManager();
    }
}

TEST_F(LoginSystemTest, KnowsTheAcceptedPrivacyPolicy) {
    const auto answer = [this](EErrorCode result, int version) {
        const auto body = std::make_shared<Wire::MSG_GS2CL_GET_PRIVACY_POLICY_VERSION_RESPONSE>();
        body->nResult = result;
        body->versionNum = version;
        // Hands the answer straight to the system, as the manager here only notes what is sent.
        system.DispatchMessage(*NetSystem::GoogleProtocolBufMessage::Allocate(
            int(EMsgType::MSG_GS2CL_GET_PRIVACY_POLICY_VERSION_RESPONSE), body));
    };
    system.RequestPrivacyPolicyVersion();
    system.RequestUpdatePrivacyPolicyVersion(4);
    EXPECT_THAT(manager.sent, ElementsAre(EMsgType::MSG_CL2GS_GET_PRIVACY_POLICY_VERSION_REQUEST,
                                          EMsgType::MSG_CL2GS_UPDATE_PRIVACY_POLICY_VERSION_REQUEST));
    answer(EErrorCode::eEC_Success, 3);
    EXPECT_EQ(system.PrivacyPolicy().Value(), 3);
    // A failed answer must not replace what is known: it carries 9, and the version stays 3.
    answer(EErrorCode::eEC_Login_GSBusy, 9);
    // The answer to the update does not change the value either, although version 4 was sent
    // above.
    system.DispatchMessage(*NetSystem::GoogleProtocolBufMessage::Allocate(
        int(EMsgType::MSG_GS2CL_UPDATE_PRIVACY_POLICY_VERSION_RESPONSE),
        std::make_shared<Wire::MSG_GS2CL_UPDATE_PRIVACY_POLICY_VERSION_RESPONSE>()));
    EXPECT_EQ(system.PrivacyPolicy().Value(), 3);
}

}  // namespace
