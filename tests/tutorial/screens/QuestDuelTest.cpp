#include <gmock/gmock.h>

#include "battle/scene/BattleClient.h"
#include "battle/scene/views/units/BaseVisibleUnit.h"
#include "battle/screens/hud/BattleUI.h"
#include "protocol/messages/Store.h"
#include "render/post/RenderSystem.h"
#include "services/localisation/LocalizationManager.h"
#include "tutorial/NewbieSystem.h"
#include "tutorial/screens/quests/NewbieQuestView.h"
#include "views/players/PlayerPortraitIconUI.h"

namespace {

using Chapters = Wire::MSG_GS2CL_NEWBIE_QUEST_INFO_RESPONSE;
using Stage = ENewbieQuestFinishState;

struct QuestDuelTest : BattleClient {
    bool HasHisShipsInTheMiddle() {
        const auto ships = world.GetScenes().FindAll<BaseVisibleUnit>();
        return std::ranges::any_of(ships, [](const BaseVisibleUnit* ship) {
            if (!ship->Unit() || ship->Unit()->UnitInfo()->PlayerId != Get<PlayerSystem>().PlayerId().Value())
                return false;
            const Engine::Vector3 place =
                RenderSystem::GetTargetCamera()->WorldToViewportPoint(ship->GetTransform().Position());
            return place.z > 0 && std::min(place.x, place.y) > 0.33f && std::max(place.x, place.y) < 0.67f;
        });
    }
};

TEST_F(QuestDuelTest, IsWatchedFromThePlayersSideAndLeadsHome) {
    struct Duel {
        int quest, chapter;
        const char* rival;
    };
    for (const Duel& duel : {Duel{6000501, 5, "{PVPStage_1}"}, {6000904, 9, "{PVPStage_2}"}}) {
        auto& progress = OnServer().Kept<Chapters>();
        for (const auto& chapter : progress.chapterQuestState)
            if (chapter->chapterQuestId < duel.chapter) chapter->state = int(Stage::eAwarded);
        progress.questState.clear();
        Command("pm addship 405 60");
        for (const auto& quest : progress.questState)
            if (quest->questId < duel.quest) quest->state = int(Stage::eAwarded);
        Get<NewbieSystem>().RequestNewbieQuestInfo();
        PlayFor(0.5);
        ASSERT_EQ(Get<NewbieSystem>().NewbieQuests().GetQuest(duel.quest)->state, Stage::eUnfinished);

        Windows().Show(UIName::NewbieQuestUI);
        Press(Await(UIName::NewbieQuestUI), "_goPVPBtn");
        Agree();
        ASSERT_TRUE(PlayUntil([] { return IsIn(SceneType::BattleScene); }, 30))
            << testing::PrintToString(world.complaints);
        ASSERT_TRUE(PlayUntil([this] { return Battle().IsBattling(); }));
        Engine::SceneObject& hud = Await(UIName::BattleUI);
        EXPECT_EQ(TextOf(hud, "AttackerNameText"), Localization::LocalizationManager::GetTextValue(duel.rival));
        EXPECT_EQ(TextOf(hud, "DefenderNameText"), Get<PlayerSystem>().PlayerName().Value());
        EXPECT_THAT(
            Find<Engine::Image>(Find<PlayerPortraitIconUI>(hud, "AttackerIcon"), "PortraitIcon").GetSprite()->name,
            testing::HasSubstr("Skarn"));
        EXPECT_TRUE(HasHisShipsInTheMiddle());
        EXPECT_TRUE(PlayUntil([&] { return Get<NewbieSystem>().NewbieQuests().IsComplete(duel.quest); }));

        hud.Get<BattleUI>()->OnBackBtnClick();
        ASSERT_TRUE(PlayUntil([] { return IsIn(SceneType::MainScene); }, 30));
    }
}

}  // namespace
