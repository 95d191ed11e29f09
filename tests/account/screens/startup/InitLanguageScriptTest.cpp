/*
 * Checks that the language event makes the component hand the notification texts to the device
 * through the SDK.
 */
#include "account/screens/startup/InitLanguageScript.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "account/sdk/TestSdk.h"
#include "app/tables/TableEvents.h"
#include "events/bus/EventSystemEntry.h"
#include "tables/TestTables.h"
#include "tables/player/NotificationSettings.h"

namespace {

TEST(InitLanguageScriptTest, TheDeviceGetsTheTextsOfItsNotificationsWithEveryNewContent) {
    TableManager::TestTables tables;
    Engine::TestWorld world;
    OrvSdk::TestSdk sdk(world);
    EventSystemEntry::Instance()->Initialize();
    Engine::SceneObject::Create("Application").Add<InitLanguageScript>();
    // The title key stays the same and only the info key changes. Both texts are expected on each
    // pass, so unchanged ones are sent again too.
    for (const auto& [key, text] : {std::pair{"MainUI_Start", "Start"}, {"MainUI_Help", "Help"}}) {
        tables.Load<TableManager::NotificationSettings>("NotificationID|Title|Info",
                                                        {"1|MainUI_Cancel|" + std::string(key)});
        // Drops earlier calls, because the comparison below demands exactly two, with the info
        // text ahead of the title.
        sdk.Calls();
        CommonUtility::EventSystem::EventSystem::Instance().SendEvent(InitLanguageEvent::Allocate());
        world.Skip(0.5);
        EXPECT_THAT(sdk.Calls(),
                    testing::ElementsAre(std::string(R"(["exportLanguageText",")") + key + R"(",")" + text + R"("])",
                                         R"(["exportLanguageText","MainUI_Cancel","Cancel"])"));
    }
}

}  // namespace
