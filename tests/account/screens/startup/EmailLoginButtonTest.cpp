/*
 * Checks the caption that a login button gives itself from its place in the list and its account
 * tag.
 */
#include "account/screens/startup/EmailLoginButton.h"

#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/template/Template.h"

namespace {

TEST(EmailLoginButtonTest, TheCaptionNumbersTheButtonsAndNamesTheAccount) {
    Engine::TestWorld world;
    struct Case {
        const char *tag, *caption;
    };
    Engine::SceneObject& list = Engine::SceneObject::Create("List");
    // Buttons pile up under one list, and those with a tag count too: the third caption says 3
    // although only one untagged button precedes it.
    for (const auto& [tag, caption] :
         {Case{"", "用户 1"}, Case{"new player", "用户 2(new player)"}, Case{"", "用户 3"}}) {
        const auto widget = world.Service<Engine::Templates>().Read(
            std::string(R"({"components": {"Text": {}, "EmailLoginButton": {"text": "@", "tagName": ")") + tag +
                R"("}}})",
            "the test");
        Engine::SceneObject& button = widget->Instantiate(&list);
        button.Get<EmailLoginButton>()->initializeData();
        EXPECT_EQ(button.Get<Engine::Text>()->GetText(), caption);
    }
}

}  // namespace
