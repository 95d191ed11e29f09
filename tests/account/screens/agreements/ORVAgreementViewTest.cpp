/*
 * Checks that ORVAgreementView shows a button only for an agreement that the SDK has assigned, and
 * that a press opens its page. RefreshView decides from the SDK's list which buttons are visible
 * and what they are called, while a press looks the agreement up once more.
 */
#include "account/screens/agreements/ORVAgreementView.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "account/sdk/TestSdk.h"
#include "engine/device/Device.h"
#include "engine/template/Template.h"
#include "engine/ui/Text.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;

TEST(ORVAgreementViewTest, OffersTheAgreementsThatThereAre) {
    Engine::TestWorld world;
    OrvSdk::TestSdk sdk(world);
    const auto widget = world.Service<Engine::Templates>().Read(
        R"({"components": {"ORVAgreementView": {"_refreshOnShow": true, "_buttons": [
                {"button": "@Terms", "type": 1}, {"button": "@Privacy", "type": 2}]}},
            "children": [{"name": "Terms", "components": {"Text": {}, "Button": {}}},
                         {"name": "Privacy", "components": {"Text": {}, "Button": {}}}]})",
        "the test");
    Engine::SceneObject& object = widget->Instantiate();
    const auto button = [&object](const char* name) {
        return object.GetTransform().Find(name)->GetObject().Get<Engine::Button>();
    };
    // No list has arrived yet, so there is nothing for the button to open.
    EXPECT_FALSE(button("Terms")->GetObject().IsActive());

    // The list names type 2 alone, so Privacy appears and Terms stays hidden.
    const auto assign = [&](const std::string& url) {
        sdk.Answer("OnAssignedAgreementsLoaded",
                   R"({"agreements": [{"type": 2, "localizedName": "Our privacy policy", "url": ")" + url + R"("}]})");
    };
    assign("https://old.example");
    object.Get<ORVAgreementView>()->RefreshView();
    EXPECT_FALSE(button("Terms")->GetObject().IsActive());
    EXPECT_TRUE(button("Privacy")->GetObject().IsActive());
    EXPECT_EQ(button("Privacy")->Get<Engine::Text>()->GetText(), "Our privacy policy");

    // No refresh follows, so the new page can only open if the address is read at the press.
    assign("https://new.example");
    button("Privacy")->Press();
    EXPECT_THAT(world.Service<Engine::Device>().openedPages, ElementsAre("https://new.example"));
    // The button is still visible from the last refresh. Its press finds no agreement, opens
    // nothing and leaves a complaint.
    sdk.Answer("OnAssignedAgreementsLoaded", R"({"agreements": []})");
    button("Privacy")->Press();
    EXPECT_EQ(world.Service<Engine::Device>().openedPages.size(), 1u);
    EXPECT_THAT(world.complaints, testing::Contains(HasSubstr("Get agreement by type(ORVAgreementPrivacyPolicy)")));
}

}  // namespace
