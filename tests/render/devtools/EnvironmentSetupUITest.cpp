/*
 * Walks through two starts of the server choice window. The first waits without limit until a
 * button is pressed, and the second repeats that choice by itself after a countdown. The window is
 * destroyed in between, so the choice has to be kept outside it.
 */
#include "render/devtools/EnvironmentSetupUI.h"

#include <gtest/gtest.h>

#include "app/GameApp.h"
#include "app/settings/StaticGameSetting.h"
#include "engine/ObjectNamed.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "render/environment/EnvironmentWorld.h"
#include "resources/patch/PatchManager.h"
#include "ui/windows/UIManager.h"

namespace {

TEST(EnvironmentSetupUITest, WaitsForTheFirstChoiceAndRepeatsItAfterACountdown) {
    EnvironmentWorld world;
    GameApp::SetInitializing(true);
    auto& version = Utility::StaticGameSetting::Instance()->BuildVersion();
    const auto open = [&] {
        Utility::UI::UIManager::Instance()->Show(UIName::EnvironmentSetupUI, nullptr, {}, true, true);
        world.Skip(0.3);
        return Engine::Ref(world.GetScenes().FindFirst<EnvironmentSetupUI>());
    };

    const auto first = open();
    // With no earlier choice there is no countdown, and the patch manager is still waiting after
    // 10 seconds.
    world.Skip(10);
    ASSERT_TRUE(first);
    EXPECT_FALSE(Utility::Resource::PatchManager::Instance()->IsServerTypeReady());
    const auto buttons = first->GetObject().GetAllInChildren<Engine::Button>();
    ASSERT_EQ(buttons.size(), 8u);  // and no default one
    buttons[3]->onClick.Raise();
    EXPECT_FALSE(first->IsVisible());
    EXPECT_EQ(version.ServerType(), RemoteServerType::QATest);
    EXPECT_TRUE(Utility::Resource::PatchManager::Instance()->IsServerTypeReady());

    Utility::UI::UIManager::Instance()->DestroyUI(UIName::EnvironmentSetupUI, true, false);  // as at the next start
    world.Step();
    // Another type is set so that QATest can come back only through the remembered choice.
    version.SetServerType(RemoteServerType::Public);
    const auto second = open();
    // With the 0.3 seconds of opening this is 4.6, still before the end. The next 0.8 makes 5.4,
    // and the choice has been made.
    world.Skip(4.3);
    EXPECT_EQ(Engine::ObjectNamed(second->GetObject(), "defaultEnv").Get<Engine::Text>()->GetText(), "QATest");
    EXPECT_EQ(version.ServerType(), RemoteServerType::Public);
    world.Skip(0.8);
    EXPECT_EQ(version.ServerType(), RemoteServerType::QATest);
    EXPECT_FALSE(second->IsVisible());
}

}  // namespace
