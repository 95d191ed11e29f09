/*
 * Fights the duels of the newbie quests from the logbook to the battle scene and back. OpenQuest
 * brings server and client to the wanted quest and opens the logbook, Fight accepts the duel and
 * waits until shots can fall, and Look measures where the ships stand on the screen and how they
 * are coloured. They must be called in this order, each relying on the scene the one before has
 * left. The second test is about the warning for players with too little ship power.
 */
#include <gmock/gmock.h>

#include "battle/scene/BattleClient.h"
#include "battle/scene/views/ships/ShipClient.h"
#include "battle/screens/hud/BattleUI.h"
#include "engine/view/Renderer.h"
#include "protocol/messages/Store.h"
#include "render/post/RenderSystem.h"
#include "services/localisation/LocalizationManager.h"
#include "ships/ShipSystem.h"
#include "tools/standin/rules/ships/Ships.h"
#include "tutorial/NewbieSystem.h"
#include "tutorial/screens/quests/NewbieQuestView.h"
#include "views/players/PlayerPortraitIconUI.h"

namespace {

using Chapters = Wire::MSG_GS2CL_NEWBIE_QUEST_INFO_RESPONSE;
using Stage = ENewbieQuestFinishState;
using testing::Each;
using testing::HasSubstr;

struct QuestDuelTest : BattleClient {
    /// The player is given these ships.
    void OpenQuest(int questId, int chapterId, const std::string& ships) {
        // The server's own record is edited, and the client learns of it only through the request
        // further down.
        auto& progress = OnServer().Kept<Chapters>();
        for (const auto& chapter : progress.chapterQuestState)
            if (chapter->chapterQuestId < chapterId) chapter->state = int(Stage::eAwarded);
        // The order counts: the list is emptied before the command and walked after it, so the
        // loop marks the quests that the server has listed by then. For 6000904 those with lower
        // ids, such as 6000903, become awarded.
        progress.questState.clear();
        Command("pm addship " + ships);
        for (const auto& quest : progress.questState)
            if (quest->questId < questId) quest->state = int(Stage::eAwarded);
        Get<NewbieSystem>().RequestNewbieQuestInfo();
        PlayFor(0.5);
        // A failed ASSERT leaves only this helper, which is why callers wrap it in
        // ASSERT_NO_FATAL_FAILURE.
        ASSERT_EQ(Get<NewbieSystem>().NewbieQuests().GetQuest(questId)->state, Stage::eUnfinished);
        Windows().Show(UIName::NewbieQuestUI);
    }
    /// Answers what he was asked.
    std::string Fight() {
        Press(Await(UIName::NewbieQuestUI), "_goPVPBtn");
        PlayFor(0.6);
        // Read before agreeing, because the box is gone afterwards.
        const std::string question = TextOf(Window(UIName::MessageBox), "_content");
        Agree();
        // EXPECT and not ASSERT, since a fatal check cannot be used in a function that returns a
        // value.
        EXPECT_TRUE(PlayUntil([] { return IsIn(SceneType::BattleScene); }, 30))
            << testing::PrintToString(world.complaints);
        EXPECT_TRUE(PlayUntil([this] { return Battle().IsBattling(); }));
        return question;
    }
    /// How high on the screen his ships are, or those of the others, and whether they are blue.
    struct Sight {
        // One height per ship but one colour per tinted renderer, so the two lists need not be
        // equally long.
        std::vector<float> heights;
        std::vector<bool> isBlue;
    };
    Sight Look(bool atHis) {
        Sight sight;
        for (const ShipClient* const ship : world.GetScenes().FindAll<ShipClient>()) {
            // Skips ships that have no unit yet and those of the side that was not asked for.
            if (!ship->Unit() ||
                (ship->Unit()->UnitInfo()->PlayerId == Get<PlayerSystem>().PlayerId().Value()) != atHis)
                continue;
            // Viewport coordinates run from 0 to 1 whatever the screen's size. The player's own
            // ships must be in front of the camera and at least 5 % away from each edge.
            const Engine::Vector3 place =
                RenderSystem::GetTargetCamera()->WorldToViewportPoint(ship->GetTransform().Position());
            EXPECT_TRUE(!atHis ||
                        (place.z > 0 && std::min(place.x, place.y) > 0.05f && std::max(place.x, place.y) < 0.95f))
                << place.x << ' ' << place.y;
            sight.heights.push_back(place.y);
            // A renderer whose colour is fully transparent says nothing about the side and is left
            // out; for the others, more blue than red counts as blue.
            for (const auto* const renderer : ship->GetObject().GetAllInChildren<Engine::Renderer>())
                if (const Engine::Color color = renderer->values.GetColor("_Color"); color.a > 0)
                    sight.isBlue.push_back(color.b > color.r);
        }
        return sight;
    }
};

TEST_F(QuestDuelTest, IsWatchedFromBehindThePlayersShipsAndLeadsHome) {
    struct Duel {
        int quest, chapter;
        const char* rival;
    };
    for (const Duel& duel : {Duel{6000501, 5, "{PVPStage_1}"}, {6000904, 9, "{PVPStage_2}"}}) {
        ASSERT_NO_FATAL_FAILURE(OpenQuest(duel.quest, duel.chapter, "405 60"));
        EXPECT_THAT(Fight(), HasSubstr("ready?"));
        Engine::SceneObject& hud = Await(UIName::BattleUI);
        // In these duels the rival is the attacker and the player defends, so the names stand on
        // those sides.
        EXPECT_EQ(TextOf(hud, "AttackerNameText"), Localization::LocalizationManager::GetTextValue(duel.rival));
        EXPECT_EQ(TextOf(hud, "DefenderNameText"), Get<PlayerSystem>().PlayerName().Value());
        EXPECT_THAT(
            Find<Engine::Image>(Find<PlayerPortraitIconUI>(hud, "AttackerIcon"), "PortraitIcon").GetSprite()->name,
            HasSubstr("Skarn"));
        PlayFor(1);
        const Sight his = Look(true), others = Look(false);
        // Seen from behind, even the player's highest ship stands lower on the screen than the
        // lowest of the others.
        EXPECT_LT(std::ranges::max(his.heights), std::ranges::min(others.heights));
        EXPECT_THAT(his.isBlue, Each(true));
        EXPECT_THAT(others.isBlue, Each(false));
        // Each() also holds for an empty list, so the colour checks above prove something only
        // together with this one.
        EXPECT_FALSE(his.isBlue.empty() || others.isBlue.empty());
        EXPECT_TRUE(PlayUntil([&] { return Get<NewbieSystem>().NewbieQuests().IsComplete(duel.quest); }));

        hud.Get<BattleUI>()->OnBackBtnClick();
        // The way home must be complete before the next round, which opens the logbook again.
        ASSERT_TRUE(PlayUntil([] { return IsIn(SceneType::MainScene); }, 30));
    }
}

TEST_F(QuestDuelTest, WhoeverIsTooWeakHearsItBeforeAndAfter) {
    ASSERT_NO_FATAL_FAILURE(OpenQuest(6000501, 5, "101 10"));
    // Taken while only the weak ships are there; this is the figure the question has to name
    // later.
    const std::string power = std::to_string(Get<ShipSystem>().ShipPower());
    Command("pm addship 405 60");
    // The strong ships go into hiding. They still count for the total, which is now above 2,400,
    // but not for the duel.
    Standin::MoveShips(OnServer(), {{405, 60}}, EArmyState::eIdle, EArmyState::eHide);
    PlayFor(0.5);
    EXPECT_GT(Get<ShipSystem>().ShipPower(), 2400);
    // The space and the comma around the figure keep it from matching inside a longer number: 450
    // would otherwise be found in "2,450,".
    EXPECT_THAT(Fight(), testing::AllOf(HasSubstr("2,400"), HasSubstr(" " + power + ",")))
        << "ships in the shelter stay there";
    ASSERT_TRUE(FightUntil([] { return Windows().IsShow(UIName::BattleVictoryUI); }, 600, 0.3));
    const Engine::SceneObject& verdict = Await(UIName::BattleVictoryUI);
    // The advice given before the fight is repeated on the result, with the same demand of 2,400.
    EXPECT_TRUE(IsSeen(verdict, "adviceText"));
    EXPECT_THAT(TextOf(verdict, "adviceText"), HasSubstr("2,400"));
}

}  // namespace
