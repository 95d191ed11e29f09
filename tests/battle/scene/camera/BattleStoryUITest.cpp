/*
 * Opens the battle's story window over small tables and watches what reaches the world around it:
 * where the camera is told to look, and how often the story reports its end. The tables are loaded
 * before the window opens. After that a test moves the story on by hand or lets simulated time
 * pass, and then reads the texts, the portraits or the two records.
 */
#include "battle/scene/camera/BattleStoryUI.h"

#include <gmock/gmock.h>

#include "engine/ObjectNamed.h"
#include "engine/ui/Graphic.h"
#include "events/catalogue/BattleSceneEvents.h"
#include "tables/TestTables.h"
#include "tables/world/StorySettings.h"
#include "ui/windows/WindowWorld.h"

namespace {

using testing::ElementsAre;

constexpr int Duel = 7, Monologue = 8, Unknown = 9;

struct StoryWorld : Utility::UI::WindowWorld {
    StoryWorld() {
        // Story 7 has five rows, but row 2 names speaker 99, who has no role below, so four lines
        // are told. Story 8 has just such a row, and story 9 has none.
        tables.Load<TableManager::StoryLogSettings>("Id|StoryId|Side|SpeakerId|Content|CameraEvent",
                                                    {"1|7|0|1|first|1", "2|7|1|99|lost|1", "3|7|1|1|second|0",
                                                     "4|7|2|1|third|1", "5|7|0|1|fourth|1", "6|8|0|99|alone|0"});
        tables.Load<TableManager::StoryRoleSettings>("Id|RoleName", {"1|Reyes"});
        CommonUtility::EventSystem::EventSystem::Instance().RegisterListener<CameraFocusEvent>(
            [this](CameraFocusEvent& event) { looks.push_back(event.target.x); });
    }
    BattleStoryUI& Tell(int story) {
        const auto data = std::make_shared<BattleStoryData>();
        data->id = story;
        // The told rows 1, 4 and 5 ask for the camera, but there are two spotlights, so the third
        // request moves nothing. The looks expected at 10 and 20 are each 8 less than the x given
        // here.
        data->spotlights = {{{18, 0, 0}, 1}, {{28, 0, 0}, 1}};
        data->onFinished = Engine::Callback<void()>::Unowned([this] { ++ends; });
        return OpenFromContent<BattleStoryUI>(UIName::BattleStoryUI, data);
    }

    TableManager::TestTables tables;
    std::vector<float> looks;
    int ends = 0;
};

TEST(BattleStoryUI, TellsEachLineThatHasASpeakerAndLeadsTheCamera) {
    StoryWorld world;
    BattleStoryUI& window = world.Tell(Duel);
    std::vector<std::string> lines;
    // The first line stands as soon as the window opens, so each text is read before ShowStory
    // goes on. The fourth call finds no further line and ends the story.
    for (int i = 0; i < 4; ++i, window.ShowStory())
        lines.push_back(Engine::ObjectNamed(window.GetObject(), "_content").Get<LanguageSwitcher>()->Text());
    EXPECT_THAT(lines, ElementsAre("first", "second", "third", "fourth"));
    EXPECT_EQ(world.ends, 1);
    world.Skip(0.1, 0.02);
    EXPECT_THAT(world.looks, ElementsAre(10, 20)) << "there are no more spotlights";
}

TEST(BattleStoryUI, EndsOnceWhicheverWay) {
    for (const int story : {Duel, Monologue, Unknown}) {
        StoryWorld world;
        BattleStoryUI& window = world.Tell(story);
        // The other two stories have no line to tell and must end by themselves. The time that
        // follows would bring out a second report.
        if (story == Duel) window.Skip();
        world.Skip(0.1, 0.02);
        EXPECT_EQ(world.ends, 1) << story;
    }
}

TEST(BattleStoryUI, OnlyTheSpeakerIsLitThoughThePortraitsComeLate) {
    StoryWorld world;
    world.tables.Load<TableManager::StoryLogSettings>("Id|StoryId|Side|SpeakerId|Content", {"1|7|0|1|a", "2|7|1|2|b"});
    world.tables.Load<TableManager::StoryRoleSettings>("Id|RolePic", {"1|Roles/Reyes", "2|Roles/Barnaby"});
    BattleStoryUI& window = world.Tell(Duel);
    // The second line begins before any time has passed in which a portrait could load, so both
    // pictures arrive after the speaker has changed.
    window.ShowStory();
    world.Skip(0.5, 0.02);
    const auto isLit = [&](const char* side) {
        const auto* const portrait = Engine::ObjectNamed(window.GetObject(), side).GetInChildren<Engine::Graphic>();
        return portrait && portrait->GetColor() == Engine::Color::White();
    };
    EXPECT_FALSE(isLit("_roleLeftPivot"));
    EXPECT_TRUE(isLit("_roleRightPivot"));
}

}  // namespace
