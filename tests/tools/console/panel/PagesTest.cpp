/*
 * Opens pages of the debug panel and checks that their controls agree with the state behind them:
 * the log tags, the list of achievements and the sign-in. The first test changes that state from
 * outside as well, to show when a control writes to it and when it doesn't.
 */
#include "account/sdk/TidemootCross.h"
#include "account/sdk/TidemootEvents.h"
#include "app/GameApp.h"
#include "core/debug/DebugController.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Toggle.h"
#include "tools/console/ConsoleClient.h"
#include "tools/console/panel/DebugUILogControl.h"
#include "tools/console/panel/DebugUISocial.h"
#include "tools/console/panel/DebugUITidemoot.h"

namespace Standin {
namespace {

using DebugPagesTest = ConsoleClient;

TEST_F(DebugPagesTest, ASwitchOfTheLogIsForAllLevelsOfItsTag) {
    auto& tags = GameApp::Instance()->GetObject().GetInChildren<Utility::Log::DebugController>()->TagList();
    // Set before the page opens, because the switch takes its first position from the tag's Info
    // level.
    tags[0]->visible->Info = false;
    const auto toggles = OpenPage("Log", "logs").GetAllInChildren<Engine::Toggle>();
    ASSERT_EQ(toggles.size(), tags.Size());
    EXPECT_EQ(toggles[1]->GetObject().GetInChildren<Engine::Text>()->GetText(), tags[1]->tagName.Get());
    EXPECT_FALSE(toggles[0]->IsOn());

    const auto& pack = *tags[0]->visible.Get();
    // One press sets all four levels alike, whatever they were before. The next press clears all
    // four.
    toggles[0]->Press();
    EXPECT_TRUE(pack.Info && pack.Warning && pack.Error && pack.Exception);
    toggles[0]->Press();
    EXPECT_FALSE(pack.Info || pack.Warning || pack.Error || pack.Exception);
    // Info is turned on behind the switch's back. The press then asks for what Info already says,
    // so nothing is written and Warning stays off.
    tags[0]->visible->Info = true;
    toggles[0]->Press();
    EXPECT_FALSE(pack.Warning) << "it is as the switch says already";
}

TEST_F(DebugPagesTest, AnAchievementIsKnownByItsId) {
    const auto& page = *OpenPage("Games", "social").Get<DebugUISocial>();
    auto& list = Find<Engine::Dropdown>(page, "achievementIds");
    EXPECT_EQ(page.GetAchieventId(), "achievement_first_upgrade");
    EXPECT_EQ(Text(page.GetObject(), "socialState"), "未登入");
    // With no options left there is no chosen entry to read, and the id must come back empty.
    list.ClearOptions();
    EXPECT_EQ(page.GetAchieventId(), "");
}

TEST_F(DebugPagesTest, ThePageOfTheCommunityFollowsTheSignIn) {
    const Engine::SceneObject& page = OpenPage("Community", "community");
    EXPECT_EQ(Text(page, "stateText"), "未登入");
    // The page is open already and is not opened again. The flag is set before the event, so the
    // state is complete when the page hears of it.
    Tidemoot::TidemootCross::Instance()->HasSignedIn = true;
    Bus().SendEvent(Tidemoot::OnTidemootInitializedEvent::Allocate(true), true);
    EXPECT_EQ(Text(page, "stateText"), "已登入");
}

}  // namespace
}  // namespace Standin
