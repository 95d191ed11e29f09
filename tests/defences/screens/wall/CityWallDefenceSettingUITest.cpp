/*
 * Checks when the wall's defence window sends its settings: captains when the editor closes after
 * a change, priorities once the player has paused, and both also when the window closes early.
 * SetUp hires six captains and puts 6 and 5 at the gate, so "pending" starts with the four that
 * are left.
 */
#include "defences/screens/wall/CityWallDefenceSettingUI.h"

#include "defences/wall/CityWallSystem.h"
#include "events/catalogue/CityDefenceEvents.h"
#include "items/ItemWindowClient.h"
#include "protocol/messages/WorldMap.h"
#include "ui/toggles/CommonToggleView.h"
#include "world/screens/fleets/CaptainCrew.h"
#include "world/screens/fleets/FleetCaptainIcon.h"
#include "world/screens/fleets/FleetEditCaptainUI.h"

namespace Standin {
namespace {

using testing::ElementsAre;

class CityWallDefenceSettingUITest : public ItemWindowClient {
protected:
    void SetUp() override {
        HireCrew(OnServer(), {1, 2, 3, 4, 5, 6});
        ItemWindowClient::SetUp();
        Get<CityWallSystem>().SendCaptainSetting({6, 5});
        Settle();
        Open(UIName::CityWallDefenceSetting);
    }
    static CityWallDefenceSettingUI& Screen() {
        return *AllWindows().GetUI(UIName::CityWallDefenceSetting)->GetObject().Get<CityWallDefenceSettingUI>();
    }
    /// The captains at the gate, as the server has them.
    const std::vector<int>& AtGate() { return OnServer().Kept<Wire::MSG_GS2CL_GATE_GET_CAPTAIN_RESPONSE>().captainId; }
    const auto& Priorities() { return OnServer().Kept<Wire::MSG_GS2CL_GATE_GET_BATTLE_PRIORITY_RESPONSE>(); }
    static void Pick(std::size_t row) {
        Engine::SceneObject& list = Find<Engine::Transform>(Screen(), "content").GetObject();
        list.GetAllInChildren<FleetCaptainIcon>().at(row)->OnClick();
    }
    static void Choose(std::string_view row, std::size_t option) {
        Find<CommonToggleView>(Screen(), row).usedToggles[option]->Press();
    }
};

TEST_F(CityWallDefenceSettingUITest, SendsTheCaptainsOnceTheyHaveChanged) {
    EXPECT_EQ(Text(Screen().GetObject(), "pending"), "4");
    const auto& answers = Record<NotifyBattlePriorityRefresh>();
    Screen().OnEditClick();
    Screen().OnBack();
    Settle();
    EXPECT_TRUE(answers.empty());

    Screen().OnEditClick();
    // Row n holds captain 6 - n, so this adds captain 4. The answer that arrives next must not
    // undo the pick, or the gate would end up with 6, 5, 3.
    Pick(2);
    // An answer of earlier meets the open editor.
    Get<CityWallSystem>().SendBattlePriority();
    Settle();
    Pick(3);
    Screen().OnBack();
    Settle();
    EXPECT_THAT(AtGate(), ElementsAre(6, 5, 4, 3));
    EXPECT_EQ(Text(Screen().GetObject(), "pending"), "2");

    // The window may close over the open editor.
    Screen().OnEditClick();
    Pick(4);
    AllWindows().DestroyUI(UIName::CityWallDefenceSetting);
    Settle();
    EXPECT_THAT(AtGate(), ElementsAre(6, 5, 4, 3, 2));
}

TEST_F(CityWallDefenceSettingUITest, AnUntouchedEditorKeepsWhatAnotherDeviceHasSet) {
    Screen().OnEditClick();
    Get<CityWallSystem>().SendCaptainSetting({4, 3, 2});
    Settle();
    // The editor was opened with 6 and 5; sending them back unchanged would overwrite 4, 3, 2.
    Screen().OnBack();
    Settle();
    EXPECT_THAT(AtGate(), ElementsAre(4, 3, 2));
    EXPECT_EQ(Text(Screen().GetObject(), "pending"), "3");
}

TEST_F(CityWallDefenceSettingUITest, PrioritiesThatFollowEachOtherGoOutTogether) {
    Find<CommonToggleView>(Screen(), "pageToggle").InitToggleData(1);
    const auto& answers = Record<NotifyBattlePriorityRefresh>();
    Choose("toggleBt", 1);
    world.Skip(0.6, 0.1);
    // The second choice restarts the wait: 1.2 seconds after the first and 0.6 after the second
    // there is still no answer, and the further 0.6 bring a single one covering both.
    Choose("toggleDs", 2);
    world.Skip(0.6, 0.1);
    EXPECT_TRUE(answers.empty());
    Pass(0.6, 0.1);
    EXPECT_EQ(answers.size(), 1u);
    EXPECT_EQ(Priorities().battleship, 1);
    EXPECT_EQ(Priorities().destroyer, 2);

    Choose("togglePower", 1);
    // Closing at once must send the waiting choice, not drop it with the window.
    AllWindows().CloseAllUIScene();
    Settle();
    EXPECT_EQ(Priorities().power, 1);
}

}  // namespace
}  // namespace Standin
