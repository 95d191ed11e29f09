/*
 * Tests the panel where a player links the account to an outside one or logs in with another. The
 * fixture builds it from a template with one button for each login type, the tests give the SDK's
 * answers, and the outcome is read from the button texts, the masks over the screen and the
 * message boxes. For linking, a click needs a loaded profile and the player's consent before the
 * SDK is asked; for a login it starts the SDK's steps.
 */
#include "account/screens/binding/ThirdPartySelectPanel.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "account/sdk/TestSdk.h"
#include "app/scenes/SceneManager.h"
#include "app/subsystems/TestScreen.h"
#include "engine/device/Device.h"
#include "engine/template/Template.h"
#include "ui/Screen.h"
#include "ui/hints/HintManager.h"
#include "ui/windows/WindowWorld.h"

namespace {

using OrvSdk::ORVLoginType;
using ShowType = ThirdPartySelectPanel::ShowType;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class ThirdPartySelectPanelTest : public testing::Test {
protected:
    ThirdPartySelectPanelTest() {
        const auto start = world.StartRoutine(Utility::MessageBoxManager::Instance()->Initialize());
        const auto hints = world.StartRoutine(HintManager::Instance()->Initialize());
        // Boxes and hints are both set up by routines, and the tests read their texts, so both
        // have to be done before the panel is used.
        EXPECT_TRUE(world.PumpUntil([&] { return start.IsDone() && hints.IsDone(); }));
        std::string buttons, list;
        for (const ORVLoginType type : {ORVLoginType::GUEST, ORVLoginType::GOOGLE_PLAY, ORVLoginType::FACEBOOK,
                                        ORVLoginType::APPLEGAMECENTER, ORVLoginType::TWITTER}) {
            // Each button is named after its login type, which is how the panel's list refers to
            // it and how Shown finds it again.
            const std::string name(Core::EnumName(type));
            buttons += Core::Format(R"({0}{{"name": "{1}",
                "components": {{"Button": {{}}, "ThirdPartySelectButton": {{
                    "panel": "@", "btn": "@{1}", "stateText": "@{1}/stateText", "loginType": {2},
                    "loginString": "in use", "bindString": "linked", "unbindString": "free"}}}},
                "children": [{{"name": "stateText", "components": {{"Text": {{}}, "LanguageSwitcher": {{}}}}}}]}})",
                                    buttons.empty() ? "" : ", ", name, int(type));
            list += Core::Format(R"({0}"@{1}")", list.empty() ? "" : ", ", name);
        }
        const auto widget = world.Service<Engine::Templates>().Read(
            R"({"components": {"ThirdPartySelectPanel": {"btns": [)" + list + R"(]}}, "children": [)" + buttons + "]}",
            "the test");
        panel = widget->Instantiate().Get<ThirdPartySelectPanel>();
    }
    void LoadProfile() {
        OrvSdk::OrvSdkCross::Instance()->LoadUserProfile({});
        sdk.Answer("OnUserProfileLoaded", R"({"orvId": "5", "bindingProfiles": [
            {"type": 2, "displayName": "me at Google", "hasBound": true}, {"type": 4, "hasBound": false}]})");
        // Drops the request for the profile from the SDK's log, so that a test sees only the calls
        // it causes itself.
        sdk.Calls();
    }
    /// What a button shows: "linked me at Google", and a * when it can be pressed.
    std::string Shown(ORVLoginType type) {
        Engine::Transform& button = *panel->GetTransform().Find(std::string(Core::EnumName(type)));
        if (!button.GetObject().IsActive()) return "hidden";
        std::string text;
        // The template has no accountText, so the button has to add it by itself before it can be
        // found here.
        for (const char* part : {"stateText", "accountText"}) {
            const Engine::SceneObject& object = button.Find(part)->GetObject();
            if (object.IsActive()) text += (text.empty() ? "" : " ") + object.Get<Engine::Text>()->GetText();
        }
        return text + (button.GetObject().Get<Engine::Button>()->IsInteractable() ? "*" : "");
    }
    std::vector<std::string> ShownByAll() {
        return {Shown(ORVLoginType::GUEST), Shown(ORVLoginType::GOOGLE_PLAY), Shown(ORVLoginType::FACEBOOK),
                Shown(ORVLoginType::APPLEGAMECENTER)};
    }
    bool Tells(const std::string& text) {
        // A message takes a few frames to appear, so its text is looked for after a short while.
        world.Skip(0.3);
        return ShowsText(world, text);
    }

    Utility::UI::WindowWorld world;
    OrvSdk::TestSdk sdk{world};
    ThirdPartySelectPanel* panel = nullptr;
};

TEST_F(ThirdPartySelectPanelTest, ShowsHowTheAccountStandsToEachKind) {
    sdk.SignIn("5", "2");
    LoadProfile();
    panel->Show(ShowType::ForBind);
    // Type 2 is bound, so its button shows the name and cannot be pressed. Type 4 is not and can
    // be pressed, while the guest's button is free but cannot be used for linking.
    EXPECT_THAT(ShownByAll(), ElementsAre("free", "linked me at Google", "free*", "hidden"));
    panel->Show(ShowType::ForLogin);
    // For a login, the kind of the current session reads "in use", and a bound account can be
    // pressed as well.
    EXPECT_THAT(ShownByAll(), ElementsAre("*", "in use me at Google*", "*", "hidden"));
    // The platform is looked at when the panel is shown, so the same panel swaps Google for the
    // Game Center after the next Show.
    world.Service<Engine::Device>().facts.platform = Engine::Platform::IOS;
    panel->Show(ShowType::ForBind);
    EXPECT_THAT(ShownByAll(), ElementsAre("free", "hidden", "free*", "free*"));
}

TEST_F(ThirdPartySelectPanelTest, LinksAnAccountOnce) {
    panel->Show(ShowType::ForBind);
    panel->OnGoogleClick();  // loads the profile first
    EXPECT_THAT(Utility::OpenMasks(), Contains("LoadUserProfile"));
    LoadProfile();
    EXPECT_THAT(Utility::OpenMasks(), IsEmpty()) << "also when somebody else has asked for the profile meanwhile";
    // The first click only fetched the profile, so the player has to click again. Google is bound
    // in it, which ends the matter without a question.
    panel->OnGoogleClick();
    EXPECT_TRUE(Tells("This account is linked already."));

    panel->OnFacebookClick();
    world.Skip(0.3);
    ASSERT_TRUE(PressButton(world, "OK"));
    EXPECT_THAT(sdk.Calls(), Contains(HasSubstr("bindFacebookAccount")));
    sdk.Answer("OnBindFacebook", R"({"isValid": true, "ORVId": "5"})");
    // The link itself has succeeded by now, so a profile that cannot be loaded again neither hides
    // the good news nor keeps the panel open.
    sdk.Answer("OnUserProfileLoadFailed", "no network");
    EXPECT_TRUE(Tells("The account is linked."));
    EXPECT_FALSE(panel->GetObject().IsActive());
}

TEST_F(ThirdPartySelectPanelTest, ADeviceThatKeepsSilentCoversTheScreenForHalfAMinute) {
    // Exactly this one mask must be open after 29 seconds and none after 31, so the limit lies
    // between the two.
    const auto expectMaskFor = [this](const char* name) {
        world.Skip(29);
        EXPECT_THAT(Utility::OpenMasks(), ElementsAre(name));
        world.Skip(2);
        EXPECT_THAT(Utility::OpenMasks(), IsEmpty());
    };
    panel->Show(ShowType::ForBind);
    panel->OnFacebookClick();
    expectMaskFor("LoadUserProfile");

    LoadProfile();
    panel->OnFacebookClick();
    world.Skip(0.3);
    ASSERT_TRUE(PressButton(world, "OK"));
    expectMaskFor("SdkBindFacebook");
    // The mask has run out, but the late success still counts. It starts another load of the
    // profile with a mask of its own, and the player hears of the link even though that load gets
    // no answer.
    sdk.Answer("OnBindFacebook", R"({"isValid": true, "ORVId": "5"})");  // the player took his time
    expectMaskFor("LoadUserProfile");
    EXPECT_TRUE(Tells("The account is linked."));
}

TEST_F(ThirdPartySelectPanelTest, SaysWhyAnAccountCannotBeLinked) {
    LoadProfile();
    panel->Show(ShowType::ForBind);
    for (const auto& [reason, text] :
         {std::pair(R"({"code": "33"})", "The account could not be linked. Please try again.(33)"),
          std::pair(R"({"code": "x", "message": "this orvId has bound !", "orvId": "8"})",
                    "This account belongs to another game. ORV ID: 8"),
          std::pair(R"({"code": "x"})", "The account could not be linked. Please try again.")}) {
        panel->OnFacebookClick();
        world.Skip(0.3);
        ASSERT_TRUE(PressButton(world, "OK"));
        sdk.Answer("OnBindFacebookFailed", reason);
        EXPECT_TRUE(Tells(text)) << text;
        // Closes the message, so that the next round finds the text of its own failure and not
        // this one.
        ASSERT_TRUE(PressButton(world, "OK"));
    }
}

TEST_F(ThirdPartySelectPanelTest, BeginsTheGameAnewWithAnotherAccount) {
    sdk.SignIn("5", "1");
    LoadProfile();
    panel->Show(ShowType::ForLogin);
    panel->OnDeviceClick();
    EXPECT_THAT(sdk.Calls(), IsEmpty()) << "the player plays as a guest already";
    const char* const question = "There is no game for this account yet. Do you want to begin a new one?";
    // The id "0" in the answer to step one means that the outside account has no game yet, so the
    // player is asked before step two.
    const auto choose = [&] {
        panel->OnGoogleClick();
        sdk.Answer("OnLoginGoogleStep1", R"({"platform": "p", "token": "t", "orvId": "0"})");
        return Tells(question);
    };
    ASSERT_TRUE(choose());
    EXPECT_TRUE(Utility::MessageBoxManager::Instance()->OnEscape());
    EXPECT_FALSE(Tells(question)) << "the back key refuses";
    // After the refusal the whole way has to work again from the click on.
    ASSERT_TRUE(choose());
    ASSERT_TRUE(PressButton(world, "OK"));
    sdk.Answer("OnLoginGoogleStep2", R"({"isValid": true, "ORVId": "9"})");
    // The panel is gone before the scene changes, so the new start must not depend on the panel
    // being alive.
    panel->GetObject().Destroy();
    world.Skip(0.5);
    EXPECT_EQ(Utility::Scene::SceneManager::Instance()->GoingToSceneType(), Utility::Scene::SceneType::InitialScene);
}

}  // namespace
