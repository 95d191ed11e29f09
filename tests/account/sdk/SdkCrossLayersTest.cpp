/*
 * Two other layers are tested here: the one that stands in when the device has no SDK, and the one
 * for iOS. The first must answer requests by itself, because no device ever will; the second is
 * called directly, to see how it turns the texts of its platform into errors and sessions.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "account/sdk/OrvSdkCross.h"
#include "account/sdk/SdkCrossiOS.h"
#include "engine/TestWorld.h"

namespace OrvSdk {
namespace {

using testing::ElementsAre;

TEST(SdkCrossNotSupport, TheGameRunsWithoutTheSdk) {
    // No device methods are defined before the first use of `OrvSdkCross`, which makes it choose
    // the layer without an SDK.
    Engine::TestWorld world;
    OrvSdkCross& sdk = *OrvSdkCross::Instance();
    std::vector<std::string> heard;

    sdk.Initialize(1000010202, false);
    EXPECT_TRUE(sdk.IsInitFinished());
    ConfigCallback config;
    config.onLoaded =
        Engine::Callback<void(const ORVAppConfig&)>::Unowned([&](const auto&) { heard.push_back("config"); });
    sdk.LoadConfig(config);
    sdk.Translate("de", "ship", OrvSdkCross::TranslateCallback::Unowned([&](int key, const TranslateResult& result) {
                      heard.push_back(std::to_string(key) + " " + result.translatedString);
                  }));
    RealNameVertificationCallback realName;
    realName.onRealNameVerificationFailed =
        Engine::Callback<void(const std::string&)>::Unowned([&](const auto& reason) { heard.push_back(reason); });
    sdk.RequestRealNameVertification(realName);
    sdk.IsVideoSupported("a.mp4", Engine::Callback<void(bool)>::Unowned(
                                      [&](bool supported) { heard.push_back(supported ? "plays" : "does not play"); }));
    sdk.LoadAgreementSigningFile(OrvSdkCross::AgreementFileCallback::Unowned(
        [&](bool success, const auto&, const auto&) { heard.push_back(success ? "agreements" : "none"); }));
    // All five answers are there without a step of the world, in the order of the calls. Only the
    // real name check fails; the others pretend success so that the game can go on.
    EXPECT_THAT(std::exchange(heard, {}),
                ElementsAre("config", "1 ship[Translated]", "Not Supported !!!!", "plays", "agreements"));

    LoginCallback login;
    login.onLoginFailed = Engine::Callback<void(OrvSdkAccountError, const std::string&)>::Unowned(
        [&](OrvSdkAccountError error, const std::string& reason) { heard.push_back(Core::EnumText(error) + reason); });
    sdk.LoginByEmail("a@b.example", "pass", login);
    // A sign-in fails too, but not at once: nothing is heard after 0.4, and the failure has come
    // after 0.6 in all.
    world.Skip(0.4);
    EXPECT_THAT(heard, testing::IsEmpty());
    world.Skip(0.2);
    EXPECT_THAT(heard, ElementsAre("NoneNot Supported !!!!"));
    // `Each` also accepts an empty list, so this allows no foreign complaint but doesn't demand
    // one.
    EXPECT_THAT(world.complaints, testing::Each(testing::HasSubstr("Not Supported !!!!")));
}

TEST(SdkCrossiOS, ReadsTheAnswersOfItsPlatform) {
    Engine::TestWorld world;
    SdkCrossiOS layer;
    // Codes are looked up for each provider separately: 111202 means `HadBound` for Facebook and
    // is `Unknown` for Google.
    EXPECT_EQ(layer.OnLoginFacebookFailed("111201"), OrvSdkAccountError::HadBoundOther);
    EXPECT_EQ(layer.OnLoginFacebookFailed("111202"), OrvSdkAccountError::HadBound);
    // The number in front of the colon decides; the words behind it are not needed.
    EXPECT_EQ(layer.OnLoginGameCenterFailed("111303: too often"), OrvSdkAccountError::GameCenterCancelTooMuch);
    EXPECT_EQ(layer.OnLoginGoogleFailed("111202"), OrvSdkAccountError::Unknown);
    EXPECT_EQ(layer.OnBindFacebookFailed(R"({"code": "111403"})").reason, OrvSdkAccountError::HadBoundOther);
    // A binding that fails with a number outside the table is still told apart from an unreadable
    // one, as `DirectErrorCode`.
    EXPECT_EQ(layer.OnBindGameCenterFailed(R"({"code": "7"})").reason, OrvSdkAccountError::DirectErrorCode);
    layer.OnBindGameCenter(R"({"ORVId": "42"})");
    // The binding set the session to 42, and this answer of a guest's second step doesn't replace
    // it.
    layer.OnLoginGuestStep2(R"({"ORVId": "43"})");
    EXPECT_EQ(layer.OrvId(), "42");
}

}  // namespace
}  // namespace OrvSdk
