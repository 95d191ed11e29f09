/*
 * Each button opens a page and then closes the window: rating opens the game's store entry,
 * complaining the suggestion link from the SDK's configuration.
 */
#include "views/help/RatingUI.h"

#include "account/sdk/OrvSdkCross.h"
#include "engine/device/Device.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "views/help/PageLinks.h"

ENGINE_COMPONENT(RatingUI);

void RatingUI::OnGoRateClicked() {
    HOTFIX(OnGoRateClicked);
    auto& device = Engine::Service<Engine::Device>();
    // The market scheme is Android's link to a store application.
    device.OpenPage("market://details?id=" + device.facts.applicationId);
    DestroyUI();
}

void RatingUI::OnComplainClicked() {
    HOTFIX(OnComplainClicked);
    OpenPageLink(OrvSdk::OrvSdkCross::Instance()->CurrentAppConfig().CustomConfig().PageLink.suggestion);
    DestroyUI();
}
