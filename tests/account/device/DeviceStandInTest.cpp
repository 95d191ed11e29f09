#include "account/device/DeviceStandIn.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "account/sdk/OrvSdkCross.h"
#include "engine/FullDisk.h"
#include "engine/TestWorld.h"
#include "engine/device/Files.h"

namespace {

using OrvSdk::OrvSdkCross;

class DeviceStandInTest : public testing::Test {
protected:
    /// What a sign-in comes to: the account, "failed", "expired", or nothing yet.
    OrvSdk::LoginCallback Listener() {
        // The former result is cleared, so an answer that fails to come shows as "" and not as the
        // last one.
        outcome.clear();
        OrvSdk::LoginCallback callback;
        callback.onLoginStep2 = {&sdk, [this](const auto& session) { outcome = session.ORVId; }};
        callback.onLoginFailed = {&sdk, [this](auto, const auto&) { outcome = "failed"; }};
        callback.onLoginSessionExpired = {&sdk, [this](const auto&) { outcome = "expired"; }};
        return callback;
    }
    std::string Outcome() {
        world.Step();
        return outcome;
    }
    DeviceRecords OnDisk() const { return DeviceRecords::Read(file); }

    // The members below are initialised from the world, so it has to be declared first.
    Engine::TestWorld world;
    const std::filesystem::path file = world.Service<Engine::Folders>().data / DeviceRecords::FileName;
    DeviceStandIn& device = world.Service<DeviceStandIn>();
    OrvSdkCross& sdk = *OrvSdkCross::Instance();
    std::string outcome;
};

TEST_F(DeviceStandInTest, KeepsItsGuestAndVouchesForTheKeyThatItGaveOut) {
    sdk.Login(Listener());
    EXPECT_EQ(outcome, "") << "never inside the call";
    // The key is read after Outcome(), since the session exists only once the answer has come.
    const std::string guest = Outcome(), key = sdk.CurrentSession().accessKey;
    EXPECT_TRUE(OnDisk().IsAccessKey(guest, key));
    EXPECT_FALSE(OnDisk().IsAccessKey(guest, key + "0"));
    // The file must be able to confirm the key without containing it in plain text.
    EXPECT_THAT(Engine::ReadFile(file), testing::Not(testing::HasSubstr(key)));

    sdk.InvalidateCurrentSession();
    EXPECT_FALSE(OnDisk().IsAccessKey(guest, key));
    // Taking the records from the file imitates a restart: the same guest must come back from what
    // was stored.
    device.Records() = OnDisk();
    sdk.Login(Listener());
    EXPECT_EQ(Outcome(), guest);
    EXPECT_NE(DeviceRecords().AddAccount(), guest) << "another device has another guest";
}

TEST_F(DeviceStandInTest, OnAFullDiskItGivesOutNoKeyAndTheLastOneHolds) {
    const auto failToLogIn = [this] {
        // The disk is full only while this object lives, so the step inside Outcome() must happen
        // within the lambda.
        const Engine::FullDisk full;
        sdk.Login(Listener());
        EXPECT_EQ(Outcome(), "failed");
    };
    failToLogIn();
    sdk.Login(Listener());
    const std::string guest = Outcome(), key = sdk.CurrentSession().accessKey;
    EXPECT_TRUE(OnDisk().IsAccessKey(guest, key));
    // This time an earlier key exists, and the failed sign-in must not replace it.
    failToLogIn();
    // If the failed sign-in had left its new key in memory, this would write it and the old key
    // would no longer match.
    sdk.SetNotifyEnableAll(false);  // stores all records
    EXPECT_TRUE(OnDisk().IsAccessKey(guest, key));
}

TEST_F(DeviceStandInTest, AnOutsideAccountLeadsToTheAccountThatItWasBoundTo) {
    std::string bound;
    OrvSdk::BindCallback binding;
    binding.onBound = {&sdk, [&] { bound += "bound "; }};
    binding.onBindFailed = {&sdk, [&](const auto& failure) { bound += Core::EnumText(failure.reason); }};
    sdk.Login(Listener());
    const std::string guest = Outcome();
    // From here the Google account leads to the guest, which the later steps rely on.
    sdk.BindGoogleAccount(binding);
    world.Step();

    sdk.LoginByEmail("ahab@bowsprit.example", "whale", Listener());
    EXPECT_THAT(Outcome(), testing::Not(testing::AnyOf(guest, "failed", "")));
    // The email account is now signed in, so binding the same Google account must be refused. The
    // collected text shows one success and then one refusal.
    sdk.BindGoogleAccount(binding);
    world.Step();
    EXPECT_EQ(bound, "bound HadBoundOther");
    sdk.LoginByGoogleStep2({}, Listener());
    EXPECT_EQ(Outcome(), guest);
    sdk.InvalidateCurrentSession();
    // In the first test the same two calls return the guest; here he is bound to an outside
    // account, and the session counts as expired instead.
    sdk.Login(Listener());
    EXPECT_EQ(Outcome(), "expired") << "a new guest would seem to have lost his port";
    sdk.LoginByEmail("ahab@bowsprit.example", "squid", Listener());
    EXPECT_EQ(Outcome(), "failed");
}

TEST_F(DeviceStandInTest, AnswersLateNeverOrWithAFailureOnDemand) {
    using enum DeviceStandIn::Manner;
    // The guest is put in place beforehand, so the table can name the account expected from the
    // late answer.
    const std::string guest = device.Records().guest = device.Records().AddAccount();
    struct Case {
        DeviceStandIn::Manner manner;
        std::string atOnce, later;
    };
    for (const Case& c : {Case{Failing, "failed", "failed"}, {Late, "", guest}, {Never, "", ""}}) {
        device.SetManner("login", c.manner);
        sdk.Login(Listener());
        EXPECT_EQ(Outcome(), c.atOnce);
        // One more than LateBy goes past the delay. The late answer must be there by then, while
        // "failed" and "" must stay as they were.
        world.Skip(DeviceStandIn::LateBy + 1);
        EXPECT_EQ(Outcome(), c.later);
    }
}

TEST_F(DeviceStandInTest, AsksForEachVersionOfTheAgreementsOnce) {
    sdk.Login(Listener());
    const auto toSign = [&] {
        // 99 is a count that no answer here gives, so a callback that never runs cannot pass for
        // 0.
        std::size_t count = 99;
        sdk.LoadAgreementSigningFile({&sdk, [&](bool, const auto& due, const auto&) { count = due.agreements.size(); }},
                                     {1, 2});
        world.Step();
        return count;
    };
    EXPECT_EQ(toSign(), 0u);
    device.Records().agreementVersion = 1;
    EXPECT_EQ(toSign(), 2u);
    sdk.SignAgreementFile({});
    EXPECT_EQ(toSign(), 0u);
}

TEST_F(DeviceStandInTest, LeavesADamagedFileAlone) {
    // The first two are broken or lack the accounts; the other four are well-formed but refer to
    // an account "123" that is not among them.
    for (const std::string damaged :
         {"{broken", "{}", R"({"accounts": {}, "guest": "123"})", R"({"accounts": {}, "signedIn": "123"})",
          R"({"accounts": {}, "bindings": [[3, "123"]]})",
          R"({"accounts": {}, "emails": {"ahab": {"account": "123", "salt": "", "passwordDigest": ""}}})"}) {
        Engine::ReplaceFile(file, damaged);
        try {
            DeviceStandIn another(world);
            ADD_FAILURE() << damaged;
        } catch (const std::runtime_error& error) {
            EXPECT_THAT(error.what(), testing::HasSubstr("you begin as a new player")) << damaged;
        }
        // The refusal must not overwrite the file, or what could still be rescued from it would be
        // lost.
        EXPECT_EQ(Engine::ReadFile(file), damaged);
    }
}

}  // namespace
