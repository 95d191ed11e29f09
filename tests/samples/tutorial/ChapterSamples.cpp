/*
 * Shows the windows of the newbie quests and the inspector for lessons, each in a chosen state.
 * The logbook samples go through OpenLogbook, which writes the player's progress during login, so
 * that the window finds it in place when it opens. The inspector reads its tables from the content
 * folder instead.
 */
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/device/Folders.h"
#include "engine/ui/Button.h"
#include "protocol/messages/Store.h"
#include "samples/Sample.h"
#include "tables/SettingModule.h"
#include "tables/TableLoader.h"
#include "tools/standin/Rules.h"
#include "tools/standin/Server.h"
#include "tutorial/NewbieQuestGroup.h"
#include "tutorial/NewbieWindowData.h"
#include "tutorial/screens/inspection/NewbieCheckerView.h"

namespace {

using Stage = ENewbieQuestFinishState;

/// The chapters before this one are over, and its quests stand so.
void OpenLogbook(Samples::Stage& stage, int chapter, std::initializer_list<Stage> quests) {
    stage.LogIn([&](Standin::Player& player) {
        auto& progress = player.Kept<Wire::MSG_GS2CL_NEWBIE_QUEST_INFO_RESPONSE>();
        // Only chapters with a lower id are marked; the chapter itself and later ones keep the
        // state they had.
        for (const auto& state : progress.chapterQuestState)
            if (state->chapterQuestId < chapter) state->state = int(Stage::eAwarded);
        // The id is raised before each use, so chapter 1 gets quests 6000101, 6000102, 6000103 and
        // chapter 9 starts at 6000901.
        for (int id = 6'000'000 + chapter * 100; const Stage state : quests) {
            auto& quest = Standin::AddTo(progress.questState);
            quest.questId = ++id;
            quest.state = int(state);
            // Finished and awarded quests count 1, unfinished ones 0.
            quest.value = int(state != Stage::eUnfinished);
        }
    });
    stage.Open(UIName::NewbieQuestUI);
    stage.Settle();
}

}  // namespace

WINDOW_SAMPLE(NewbieQuestUI, begun) {
    OpenLogbook(stage, 1, {Stage::eFinished, Stage::eUnfinished, Stage::eUnfinished});
}

WINDOW_SAMPLE(NewbieQuestUI, claimed) {
    OpenLogbook(stage, 1, {Stage::eFinished, Stage::eUnfinished, Stage::eUnfinished});
    // The first quest is finished but not yet awarded, so there is a reward to claim. Settling
    // again lets the claim run its course.
    stage.Object("_getRewardBtn").Get<Engine::Button>()->Press();
    stage.Settle();
}

WINDOW_SAMPLE(NewbieQuestUI, duel) {
    OpenLogbook(stage, 9, {Stage::eAwarded, Stage::eAwarded, Stage::eAwarded, Stage::eUnfinished, Stage::eUnfinished});
}

WINDOW_SAMPLE(NewbieQuestUI, complete) {
    OpenLogbook(stage, 2, {Stage::eAwarded, Stage::eAwarded});
}

WINDOW_SAMPLE(NewbieChapterUI, open) {
    stage.LogIn();
    stage.Open(UIName::NewbieChapterUI, Engine::MakeData(NewbieChapterInfo{2}));
    // Fifty short steps add up to 5, so the opening plays through frame by frame instead of in one
    // leap.
    for (int frame = 0; frame < 50; ++frame) stage.Step(0.1);
}

WINDOW_SAMPLE(NewbieRewardUI, chapter) {
    stage.Open(UIName::NewbieRewardUI, Engine::MakeData(NewbieRewardInfo{6001, {}}));
}

WINDOW_SAMPLE(NewbieCheckerView, lesson) {
    using Tavrin::Modules::CustomLoadSetting;
    const std::string tables = stage.Service<Engine::Folders>().content / "TableSetting/";
    // Has to outlive the page's use of the tables, so it is a local that lasts to the end of the
    // sample.
    const CustomLoadSetting loader(GameLogic::TableLoader::ReadsFrom(tables),
                                   CustomLoadSetting::Place::InsteadOfOthers);
    auto& page = *stage.OpenTemplate("Editors/TeachInspector").Get<NewbieCheckerView>();
    stage.Step();
    page.OnTeachIdChanged("1");
}
