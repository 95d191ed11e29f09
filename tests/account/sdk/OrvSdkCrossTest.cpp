/*
 * The tests run the account layer against a recording device. A call on `sdk` shows up in
 * `device.Calls()`, the platform's reply is played in with `device.Answer`, and the outcome is
 * read from the lines that the callbacks put into `heard`, from the loading masks, from the
 * complaints of the world or from the state that the layer keeps. `Calls()` and
 * `std::exchange(heard, {})` empty what they return, so a later check sees only what came after
 * the earlier one. Requests and answers are separate steps, which lets a test send an answer late,
 * twice or unasked.
 */
#include "account/sdk/OrvSdkCross.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <thread>

#include "account/sdk/TestSdk.h"
#include "events/properties/PropertyManager.h"

namespace OrvSdk {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// The argument types are named by the caller because most lambdas here are generic, and a
// signature can't be deduced from `auto` parameters.
template <class... Args, class Function>
auto Call(Function function) {
    return Engine::Callback<void(Args...)>::Unowned(std::move(function));
}

// Each test gets a fresh world and device. The members below are built from top to bottom, and
// that order matters.
class OrvSdkCrossTest : public testing::Test {
protected:
    /// The keys of the masks on the screen.
    std::vector<std::string> Masks() {
        // Only the keys are collected, not the ids of the requests. A property that is absent
        // counts as a screen without masks.
        std::vector<std::string> keys;
        using Requests = std::shared_ptr<Utility::LoadingMaskManager::Requests>;
        const auto requests = CommonUtility::EventSystem::PropertyManager::Instance().GetProperty<Requests>(
            Utility::LoadingMaskManager::LoadingMaskRequestsPropertyName);
        if (requests)
            for (const auto& [id, key] : *requests->Value()) keys.push_back(key);
        return keys;
    }
    /// Writes down what a sign-in hears.
    LoginCallback Listener() {
        // Every outcome gets its own prefix, so one comparison of `heard` shows both which
        // callback ran and that no other did. The callbacks hold `this` and must not run after the
        // test has ended.
        LoginCallback callback;
        // The id is optional in the answer of the first step; a null one is written as "nobody".
        callback.onLoginStep1 = Call<const ORVThirdPartyAuthorizationProfile&>(
            [this](const auto& profile) { heard.push_back("step 1 " + profile.orvId.value_or("nobody")); });
        callback.onLoginStep2 =
            Call<const ORVAccountSession&>([this](const auto& session) { heard.push_back("in as " + session.ORVId); });
        callback.onLoginFailed = Call<OrvSdkAccountError, const std::string&>(
            [this](auto error, const auto& reason) { heard.push_back(Core::EnumText(error) + ": " + reason); });
        callback.onLoginCanceled =
            Call<const std::string&>([this](const auto& reason) { heard.push_back("cancelled: " + reason); });
        callback.onLoginSessionExpired =
            Call<const std::string&>([this](const auto& reason) { heard.push_back("expired: " + reason); });
        return callback;
    }

    // The world must come first because the device registers its methods there, and the device
    // must come before `sdk`, since the layer settles at its first use whether there is an SDK.
    Engine::TestWorld world;
    TestSdk device{world};
    OrvSdkCross& sdk = *OrvSdkCross::Instance();
    std::vector<std::string> heard;
};

TEST_F(OrvSdkCrossTest, TheStartUpInitialisesAndLoadsTheConfiguration) {
    // The number reaches the device twice, once as plain text and once filled up with leading
    // zeros.
    sdk.Initialize(1000010202, true);
    EXPECT_THAT(device.Calls(),
                ElementsAre(R"(["initializeSdk","1000010202",true,"00000000000000000000001000010202"])"));
    // Sending the request is not enough: the layer counts as initialised only after the device has
    // answered.
    EXPECT_FALSE(sdk.IsInitFinished());
    device.Answer("OnInitializeFinish");
    EXPECT_TRUE(sdk.IsInitFinished());

    // The callbacks copy `name` and `then`, because they run long after this lambda has returned.
    // `then` runs after the line is written, so a load that it starts can't come before that line
    // in `heard`.
    const auto listener = [&](const std::string& name, auto then) {
        ConfigCallback callback;
        callback.onLoaded = Call<const ORVAppConfig&>([=, this](const auto& config) {
            heard.push_back(name + " " + config.node);
            then();
        });
        callback.onLoadFailed =
            Call<const std::string&>([=, this](const auto& reason) { heard.push_back(name + " failed: " + reason); });
        return callback;
    };
    const auto nothing = [] {};
    // One answer serves everybody who was waiting when it came. "third" is added from inside the
    // callback of "first", while the waiting listeners are being served, and must wait for the
    // next answer instead of getting "a" as well.
    sdk.LoadConfig(listener("first", [&] { sdk.LoadConfig(listener("third", nothing)); }));
    sdk.LoadConfig(listener("second", nothing));
    device.Answer("OnConfigLoaded", R"({"node": "a"})");
    EXPECT_THAT(std::exchange(heard, {}), ElementsAre("first a", "second a"));
    device.Answer("OnLoadConfigFailed", "offline");
    EXPECT_THAT(std::exchange(heard, {}), ElementsAre("third failed: offline"));
    // The failed load leaves the configuration of the last successful one in place.
    EXPECT_EQ(sdk.CurrentAppConfig().node, "a");
}

TEST_F(OrvSdkCrossTest, ABrokenConfigurationEndsTheWaitToo) {
    ConfigCallback callback;
    callback.onLoadFailed = Call<const std::string&>([&](const auto& reason) { heard.push_back(reason); });
    sdk.LoadConfig(callback);
    // The JSON breaks off after the address. The waiting listener must hear of a failure, or it
    // would wait forever, and the reason must not quote the text that could not be read.
    device.Answer("OnConfigLoaded", R"({"clientIp": "10.0.0.1", )");
    ASSERT_EQ(heard.size(), 1u);
    EXPECT_FALSE(heard[0].find("10.0.0.1") != std::string::npos) << heard[0];
    EXPECT_EQ(world.complaints.size(), 1u);
}

// The first step yields a profile, which the game hands back in the second step to get a session.
// Each step has its own mask, taken down by its own answer.
TEST_F(OrvSdkCrossTest, AnOutsideAccountSignsInByTwoSteps) {
    sdk.LoginByGoogleStep1(Listener());
    EXPECT_THAT(Masks(), ElementsAre("SdkGoogleLogin1"));
    ORVThirdPartyAuthorizationProfile profile;
    LoginCallback first = Listener();
    first.onLoginStep1 = Call<const ORVThirdPartyAuthorizationProfile&>([&](const auto& given) { profile = given; });
    // Asking again replaces the earlier listener. Its "step 1" line is absent from `heard` at the
    // end, and the one answer takes down the mask of both requests.
    sdk.LoginByGoogleStep1(first);
    // The answer spells the field "Platform", while the profile goes back out below with
    // "platform", so the reader accepts the other case.
    device.Answer("OnLoginGoogleStep1", R"({"Platform": "GOOGLE_PLAY", "token": "t", "orvId": null})");
    EXPECT_THAT(Masks(), IsEmpty());

    // Drops the records of the first step, so that the next check sees the second step alone.
    device.Calls();
    sdk.LoginByGoogleStep2(profile, Listener());
    // The profile travels as JSON text inside a JSON array. `dump` does the escaping of the inner
    // quotes, and the missing id is sent as an explicit null.
    EXPECT_THAT(
        device.Calls(),
        ElementsAre(
            nlohmann::json{"loginByGoogleStep2", R"({"platform":"GOOGLE_PLAY","token":"t","orvId":null})"}.dump()));
    EXPECT_THAT(Masks(), ElementsAre("SdkGoogleLogin2"));
    device.Answer("OnLoginGoogleStep2", R"({"ORVId": "42", "accessKey": "k", "extra": {"email": "a@b.example"}})");
    EXPECT_THAT(Masks(), IsEmpty());
    EXPECT_THAT(heard, ElementsAre("in as 42"));
    EXPECT_EQ(sdk.OrvId(), "42");
    EXPECT_EQ(sdk.CurrentSession().Email(), "a@b.example");
}

// Fills everything the layer remembers about account 42, then signs in 43 and expects all of it to
// be gone.
TEST_F(OrvSdkCrossTest, NothingIsKeptFromTheAccountBefore) {
    device.SignIn("42");
    sdk.LoadUserProfile({});
    device.Answer("OnUserProfileLoaded", R"({"orvId": "42", "bindingProfiles": [{"type": 2, "hasBound": true}]})");
    // Both agreements have type 2. The lookup below goes by type and returns the first match, the
    // one with id 5; for a type that is not in the list it returns null.
    device.Answer("OnAssignedAgreementsLoaded", R"({"agreements": [{"id": 5, "type": 2}, {"id": 6, "type": 2}]})");
    device.Answer("OnRealNameVerificationLoaded", R"({"realNameVerificationState": 1, "isMinor": false})");
    EXPECT_TRUE(sdk.LastRealNameVertification());
    ASSERT_TRUE(sdk.LastUserProfile());
    EXPECT_EQ(sdk.LastUserProfile()->bindingProfiles.at(0).type, ORVLoginType::GOOGLE_PLAY);
    const auto* policy = sdk.AssignedAgreements().GetAgreementById(ORVAgreementType::ORVAgreementPrivacyPolicy);
    ASSERT_TRUE(policy);
    EXPECT_EQ(policy->id, 5);
    EXPECT_FALSE(sdk.AssignedAgreements().GetAgreementById(ORVAgreementType::ORVAgreementTermsOfService));

    // Account 42 has caused calls of its own. They are dropped so that the request for agreements
    // found below must come from the sign-in of 43.
    device.Calls();
    device.SignIn("43");
    EXPECT_FALSE(sdk.LastUserProfile());
    EXPECT_FALSE(sdk.LastRealNameVertification()) << "a minor must not play as the adult who was here before";
    EXPECT_THAT(sdk.AssignedAgreements().agreements, IsEmpty());
    EXPECT_THAT(device.Calls(), testing::Contains(R"(["loadAssignedAgreements"])"));
}

// A reason that is a number becomes `DirectErrorCode`, a known phrase gets its own error, and the
// rest is `Unknown`. 99999999999 consists of digits but doesn't fit into 32 bits, so it ends as
// `Unknown` too. The original text is passed on in every case.
TEST_F(OrvSdkCrossTest, AFailedSignInTellsWhy) {
    struct Case {
        const char* answer;
        const char* reason;
        const char* heard;
    };
    for (const Case& c : {Case{"OnLoginFailed", "20015", "DirectErrorCode: 20015"},
                          Case{"OnLoginGoogleFailed", "session is invalid", "Unknown: session is invalid"},
                          Case{"OnLoginFacebookFailed", "has bound with another account",
                               "HadBoundOther: has bound with another account"},
                          Case{"OnLoginGuestFailed", "99999999999", "Unknown: 99999999999"},
                          Case{"OnLoginGoogleCancel", "back", "cancelled: back"},
                          Case{"OnLoginSessionExpired", "old", "expired: old"}}) {
        // The wait ends with each answer, so every case signs in anew. Answers named after Google,
        // Facebook or guests also end this plain sign-in and take down its mask.
        sdk.Login(Listener());
        EXPECT_THAT(Masks(), ElementsAre("SdkDefaultLogin"));
        device.Answer(c.answer, c.reason);
        EXPECT_THAT(std::exchange(heard, {}), ElementsAre(c.heard));
        EXPECT_THAT(Masks(), IsEmpty());
    }
}

// The request is refused with a complaint before a mask is put up, since no answer would ever take
// it down. An answer that turns up anyway must not create a session.
TEST_F(OrvSdkCrossTest, NoMaskStaysForASignInThatNobodyAnswers) {
    sdk.LoginByGameCenterStep1(Listener());
    EXPECT_THAT(Masks(), IsEmpty());
    EXPECT_EQ(world.complaints.size(), 1u);
    device.Answer("OnLoginGameCenterStep2", R"({"ORVId": "9"})");
    EXPECT_EQ(sdk.OrvId(), "") << "there is no Game Center on this platform";
}

TEST_F(OrvSdkCrossTest, ABindingReplacesTheSessionOrTellsWhyNot) {
    device.SignIn("42");
    BindCallback callback;
    callback.onBound = Call<>([&] { heard.push_back("bound"); });
    callback.onBindFailed = Call<const BindFailedReason&>(
        [&](const auto& failure) { heard.push_back(failure.code + " " + Core::EnumText(failure.reason)); });
    sdk.BindFacebookAccount(callback);
    // The answer carries a whole session, which takes the place of the current one; that is how
    // `isHasBind` changes.
    device.Answer("OnBindFacebook", R"({"ORVId": "42", "isHasBind": true})");
    EXPECT_TRUE(sdk.CurrentSession().isHasBind);

    // A known message outweighs the code. "110" alone gives `DirectErrorCode`, "E1" is no number
    // and gives `Unknown`, and "110" with the phrase about an earlier binding gives
    // `HadBoundOther`. The listener stays after its first answer and hears those for Google as
    // well.
    device.Answer("OnBindGoogleFailed", R"({"code": "110", "message": "session is null"})");
    device.Answer("OnBindGoogleFailed", R"({"code": "E1", "message": "session is null"})");
    device.Answer("OnBindFacebookFailed", R"({"code": "110", "message": "this orvId has bound !"})");
    EXPECT_THAT(heard, ElementsAre("bound", "110 DirectErrorCode", "E1 Unknown", "110 HadBoundOther"));
}

TEST_F(OrvSdkCrossTest, ABrokenSessionChangesNothingAndKeepsItsSecrets) {
    device.SignIn("42");
    sdk.Login(Listener());
    // The text stops being JSON after the key. Session 42 must survive whole, the mask must go
    // although there is no new session, and the complaint must not repeat the key.
    device.Answer("OnLogin", R"({"ORVId": "43", "accessKey": "secret" oops)");
    EXPECT_EQ(sdk.OrvId(), "42");
    EXPECT_THAT(Masks(), IsEmpty());
    ASSERT_EQ(world.complaints.size(), 1u);
    EXPECT_THAT(world.complaints[0], testing::Not(testing::HasSubstr("secret")));
}

TEST_F(OrvSdkCrossTest, TranslationsGoToWhoeverStillWaits) {
    // The translation and the reason are joined because an answer here fills just one of them; the
    // other adds nothing to the line.
    const auto listener = Call<int, const TranslateResult&>([&](int key, const TranslateResult& result) {
        heard.push_back(std::to_string(key) + " " + result.translatedString + result.reason);
    });
    // Keys count up from 1 and go to the device with the text. They are the only link between an
    // answer and its request.
    EXPECT_EQ(sdk.Translate("de", "ship", listener), 1);
    EXPECT_EQ(sdk.Translate("de", "sea", listener), 2);
    EXPECT_EQ(sdk.Translate("de", "port", listener), 3);
    EXPECT_EQ(device.Calls()[1], R"(["translate",2,"de","sea"])");
    // Key 1 is cancelled and key 2 is used up by "Meer". The answers "Schiff" and "See" therefore
    // find no listener and are dropped without a word.
    sdk.CancelTranslate(1);
    device.Answer("OnTranslateFinish", R"({"key": 1, "translatedString": "Schiff"})");
    device.Answer("OnTranslateFinish", R"({"key": 2, "translatedString": "Meer"})");
    device.Answer("OnTranslateFailed", R"({"key": 3, "reason": "busy"})");
    device.Answer("OnTranslateFinish", R"({"key": 2, "translatedString": "See"})");
    EXPECT_THAT(heard, ElementsAre("2 Meer", "3 busy"));
}

// The device's answer doesn't name the video, so two open checks could not be told apart. The
// second request is refused with a complaint, and its listener is never called.
TEST_F(OrvSdkCrossTest, OneVideoIsCheckedAtATime) {
    const auto listener = Call<bool>([&](bool supported) { heard.push_back(supported ? "yes" : "no"); });
    sdk.IsVideoSupported("a.mp4", listener);
    sdk.IsVideoSupported("b.mp4", listener);
    EXPECT_EQ(world.complaints.size(), 1u);
    device.Answer("OnVideoChecked", "False");
    // Nobody waits any more, so this answer is ignored; it must not be kept for the next check.
    // The text is read in either case, "True" as well as "true".
    device.Answer("OnVideoChecked", "True");
    sdk.IsVideoSupported("b.mp4", listener);
    device.Answer("OnVideoChecked", "true");
    EXPECT_THAT(heard, ElementsAre("no", "yes"));
}

TEST_F(OrvSdkCrossTest, AVideoCheckWithoutAnAnswerGivesWayToTheNext) {
    sdk.IsVideoSupported("a.mp4", Call<bool>([&](bool) { heard.push_back("a"); }));
    // A check that stays unanswered blocks others only for a while. After 3.1 the next one may
    // start, and the answer goes to "b" alone.
    world.Skip(3.1);
    sdk.IsVideoSupported("b.mp4", Call<bool>([&](bool) { heard.push_back("b"); }));
    device.Answer("OnVideoChecked", "True");
    EXPECT_THAT(heard, ElementsAre("b"));
}

// The answer is stored even if nobody registered for it, so later code can ask for the last
// result.
TEST_F(OrvSdkCrossTest, RealNamesAreKnownWithoutAListener) {
    sdk.RequestRealNameVertification();
    device.Answer("OnRealNameVerificationLoaded", R"({"realNameVerificationState": 1, "isMinor": true})");
    ASSERT_TRUE(sdk.LastRealNameVertification());
    EXPECT_TRUE(sdk.LastRealNameVertification()->isMinor);
    EXPECT_EQ(sdk.LastRealNameVertification()->realNameVerificationState,
              ORVRealNameVerificationState::ORVRealNameVerificationAuthorized);
}

TEST_F(OrvSdkCrossTest, AgreementsAreShownAndSigned) {
    // One line covers both outcomes: the title or the reason, then the number of agreements. A
    // failure brings an empty file, hence "offline0".
    const auto file = Call<bool, const ORVAgreementSigningFile&, const std::string&>(
        [&](bool success, const auto& loaded, const auto& reason) {
            heard.push_back((success ? loaded.localizedTitle : reason) + std::to_string(loaded.agreements.size()));
        });
    sdk.LoadAgreementSigningFile(file);
    // The ids are sent as the text of a JSON list. Without ids that is "[]", not an empty
    // argument.
    sdk.LoadAgreementSigningFile(file, {1, 2});
    EXPECT_THAT(device.Calls(),
                ElementsAre(R"(["loadAgreementSigningFile","[]"])", R"(["loadAgreementSigningFile","[1,2]"])"));
    device.Answer("OnAgreementSigningFileLoaded", R"({"localizedTitle": "Terms", "agreements": [{"id": 1}]})");
    device.Answer("OnAgreementSigningFileLoadFailed", "offline");
    sdk.SignAgreementFile(Call<bool, const std::string&>(
        [&](bool success, const auto& reason) { heard.push_back(success ? "signed" : reason); }));
    // One request, two answers: the listener is still there after the first and hears the second
    // too.
    device.Answer("OnSignAgreementFinished");
    device.Answer("OnSignAgreementFailed", "refused");
    EXPECT_THAT(heard, ElementsAre("Terms1", "offline0", "signed", "refused"));
}

TEST_F(OrvSdkCrossTest, TheDeviceGetsItsArgumentsInItsOwnOrder) {
    // The time goes out as whole seconds since 1970 in UTC, so the start of 2017 becomes
    // 1483228800.
    sdk.PushLocalNotify(7, Core::DateTime(2017, 1, 1, 0, 0, 0, Core::DateTimeKind::Utc), "Title", "Text");
    sdk.CancelNotify(7);
    sdk.CancelAllNotify();
    sdk.SetNotifyEnable(7, false);
    sdk.LoginByGuestStep2("42", {});
    sdk.LoginByEmail("a@b.example", "pass", {});
    // Without parameters the last argument is an empty text; with them it is a JSON object in
    // which numbers stay numbers.
    sdk.SendAppsFlyerEvent("plain");
    sdk.SendFacebookEvent("counted", 2.5, EventParameters{{"fb_level", "3"}, {"fb_success", 1}});
    EXPECT_THAT(
        device.Calls(),
        ElementsAre(R"(["localNotify",7,1483228800,"Title","Text"])", R"(["cancelNotify",7])",
                    R"(["setNotifyEnable",7,false])", R"(["loginByGuestStep2","42"])",
                    R"(["loginByEmail","a@b.example","pass"])", R"(["sendAppsflyerTrack","plain",""])",
                    nlohmann::json{"sendFacebookEvent", "counted", 2.5, R"({"fb_level":"3","fb_success":1})"}.dump()));
    EXPECT_EQ(sdk.GetServiceURL(), "https://service.example");
    EXPECT_TRUE(sdk.IsNotifyEnable(7));
}

TEST_F(OrvSdkCrossTest, ExceptionsAreReportedInTheNextFrame) {
    sdk.InitOnce();
    // Starting twice must not listen to the log twice, or each exception would be reported double.
    sdk.InitOnce();
    const auto log = [&](const char* text) { world.GetLog().Write(Engine::LogLevel::Exception, text); };
    // The log may be written from any thread, yet the device is called only from the next step of
    // the world. The text is split at its first line break: "first" is the condition and "at Sail"
    // the stack trace, while "second" has no trace.
    std::thread([&] { log("first\nat Sail"); }).join();
    log("second");
    world.GetLog().Write(Engine::LogLevel::Error, "no exception");
    EXPECT_THAT(device.Calls(), IsEmpty());
    world.Step();
    EXPECT_THAT(device.Calls(),
                ElementsAre(R"(["bugReport","1.0.0","condition: first stacktrace: at Sail","","","",""])",
                            R"(["bugReport","1.0.0","condition: second stacktrace: ","","","",""])"));

    // A report that fails is not reported in its turn.
    int attempts = 0;
    // The failing method takes the place of the recorder's. If its exception were reported like
    // others, each report would cause the next one, and `attempts` would grow while time is
    // skipped.
    world.Service<Engine::DeviceClasses>().Define("bugReport", [&](std::span<const Engine::Value>) -> Engine::Value {
        ++attempts;
        throw std::runtime_error("no connection");
    });
    log("third");
    world.Skip(1);
    EXPECT_EQ(attempts, 1);
}

}  // namespace
}  // namespace OrvSdk
