#include <gmock/gmock.h>

#include "battle/scene/BattleClient.h"
#include "battle/screens/hud/BattleUI.h"
#include "protocol/messages/Store.h"
#include "services/localisation/LocalizationManager.h"
#include "tutorial/NewbieSystem.h"
#include "tutorial/screens/quests/NewbieQuestView.h"

namespace {

using Chapters = Wire::MSG_GS2CL_NEWBIE_QUEST_INFO_RESPONSE;
using Stage = ENewbieQuestFinishState;

struct QuestDuelTest : BattleClient {
    static constexpr int Duel = 6000501;
};

TEST_F(QuestDuelTest, IsWatchedFromThePlayersSideAndLeadsHome) {
    auto& progress = OnServer().Kept<Chapters>();
    for (const auto& chapter : progress.chapterQuestState)
        if (chapter->chapterQuestId < 5) chapter->state = int(Stage::eAwarded);
    progress.questState.clear();
    Command("pm addship 405 60");
    Get<NewbieSystem>().RequestNewbieQuestInfo();
    PlayFor(0.5);
    ASSERT_EQ(Get<NewbieSystem>().NewbieQuests().GetQuest(Duel)->state, Stage::eUnfinished);

    Windows().Show(UIName::NewbieQuestUI);
    Press(Await(UIName::NewbieQuestUI), "_goPVPBtn");
    Agree();
    ASSERT_TRUE(PlayUntil([] { return IsIn(SceneType::BattleScene); }, 30)) << testing::PrintToString(world.complaints);
    ASSERT_TRUE(PlayUntil([this] { return Battle().IsBattling(); }));
    Engine::SceneObject& hud = Await(UIName::BattleUI);
    EXPECT_EQ(TextOf(hud, "AttackerNameText"), Localization::LocalizationManager::GetTextValue("{PVPStage_1}"));
    EXPECT_EQ(TextOf(hud, "DefenderNameText"), Get<PlayerSystem>().PlayerName().Value());
    EXPECT_TRUE(PlayUntil([] { return Get<NewbieSystem>().NewbieQuests().IsComplete(Duel); }));

    hud.Get<BattleUI>()->OnBackBtnClick();
    EXPECT_TRUE(PlayUntil([] { return IsIn(SceneType::MainScene); }, 30));
}

}  // namespace
