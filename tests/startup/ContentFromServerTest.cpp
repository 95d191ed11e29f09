/*
 * Lets the client fetch its content from a local content server and follows it from InitialScene
 * up to the login or to the notice of a closed game. The fixture offers two bundles, and
 * UntilServed drives the world until a condition holds. One test holds back the second bundle to
 * read the progress halfway. The other plays the SDK's part, hands the client a maintenance period
 * that is running now, and checks which window lies on top.
 */
#include <gmock/gmock.h>

#include <future>

#include "account/sdk/TestSdk.h"
#include "app/GameApp.h"
#include "app/loading/PatchView.h"
#include "core/text/ORVUtility.h"
#include "engine/ObjectNamed.h"
#include "engine/ui/UiEvents.h"
#include "resources/ContentServer.h"
#include "services/localisation/LanguageSwitcher.h"
#include "startup/TestClient.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/windows/UIManager.h"

namespace {

/// Something that no bundle can pack any smaller.
std::string Noise(std::size_t size) {
    // The fixed seed gives the same bytes in each run, and random bytes do not compress, so the
    // size of a download stays predictable.
    std::mt19937 random(1);
    std::string noise(size, ' ');
    for (char& character : noise) character = char(random());
    return noise;
}

/// The client as it is released: most of its content comes from a server.
class ContentFromServerTest : public TestClient {
protected:
    bool UntilServed(const std::function<bool()>& condition) {
        return world.PumpUntil([&] {
            world.Step(0.01);  // time flies, or the waits would take most of it
            return condition();
        });
    }

    Utility::Resource::ContentServer server{
        world,
        {{.name = "port.assetbundle", .files = {{"Assets/Port.bytes", Noise(2'000'000)}}},
         {.name = "ship.assetbundle", .files = {{"Assets/Ship.bytes", Noise(2'000'000)}}}}};
};

TEST_F(ContentFromServerTest, ThePlayerSeesHowFarTheFirstDownloadIs) {
    std::promise<void> rest;
    // The server waits inside the request for the second bundle until the promise is kept.
    // Returning false leaves the answer itself as it is.
    server.SetTrouble([isDue = rest.get_future().share()](const std::string& file, httplib::Response&) {
        if (file == "game/ship.assetbundle") isDue.wait();
        return false;
    });
    Open("InitialScene");
    Utility::MessageBoxManager::Instance()->lockShow = true;  // the player agrees at once
    const auto progress = [this]() -> std::string {
        const auto* const view = world.GetScenes().FindFirst<PatchView>();
        return view ? ObjectNamed(view->GetObject(), "tipText").Get<LanguageSwitcher>()->Text() : "";
    };
    // Two files of 2,000,000 bytes make about 3,906 KB of 1,024 bytes before what the bundles add
    // themselves. With one of them held back, the view stands at half.
    EXPECT_TRUE(UntilServed([&] { return progress() == "Downloading ... 1,953 KB / 3,907 KB (50 %)"; })) << progress();
    rest.set_value();
    EXPECT_TRUE(UntilServed([] { return IsIn(SceneType::LoginScene); }));
}

TEST_F(ContentFromServerTest, AClosedGameSaysSoOverTheLoadingView) {
    OrvSdk::TestSdk sdk(world);
    Open("InitialScene");
    sdk.Answer("OnInitializeFinish");
    const auto inHours = [](double hours) {
        // The period is written in a time five hours behind UTC. At 12:00 UTC, inHours(-1) gives
        // 06:00 and inHours(1) gives 08:00, with 07:00 as the present between them.
        return Core::DateTime::UtcNow().AddHours(hours - 5).ToString("yyyy-MM-dd HH:mm:ss");
    };
    const nlohmann::json times{{"state", "1"}, {"startAt", inHours(-1)}, {"endAt", inHours(1)}};
    const std::string config = nlohmann::json{{"Update", {{"isMaintain", times}}}}.dump();
    ASSERT_TRUE(UntilServed([&] {
        // Answered anew on each pass, so it does not matter when the client begins to listen. The
        // configuration is JSON packed as a string into another JSON object.
        sdk.Answer("OnConfigLoaded", nlohmann::json{{"rawString", config}}.dump());
        return GameApp::IsInitialized();
    }));
    const auto& windows = *Utility::UI::UIManager::Instance();
    ASSERT_TRUE(UntilServed([&] {
        sdk.SignIn("1");
        return windows.IsShow(UIName::MaintainanceMessageBoxUI);
    }));
    const auto front = [this] {
        const auto& refresh =
            ObjectNamed(Utility::UI::UIManager::Instance()->GetUI(UIName::MaintainanceMessageBoxUI)->GetObject(),
                        "refreshBtn")
                .GetTransform();
        const Engine::Vector3 place = Utility::UI::UIManager::Instance()->GetPositionWorldToScreen(refresh.Position());
        // Asks for what a touch at the button's place would hit first, so a window lying over the
        // button is found, which IsShow alone would not tell.
        const auto& hits = world.Service<Engine::UiEvents>().HitsAt({place.x, place.y});
        return hits.empty() ? "" : ORVUtility::PathOfSceneObject(*hits.front().object);
    };
    world.Step();
    EXPECT_THAT(front(), testing::EndsWith("/refreshBtn"));

    auto urgent = Utility::MessageBoxRequest::CreateDefault();
    urgent.IsSystem = urgent.IsCritical = true;
    Utility::MessageBoxManager::Instance()->Show(urgent);
    world.Skip(0.2);
    EXPECT_THAT(front(), testing::StartsWith("SystemMessageBox/"));
}

}  // namespace
