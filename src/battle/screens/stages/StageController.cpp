/*
 * Keeps one selected stage and brings the chapter map, the markers and the stage details in line
 * with it. SetStage either reselects within the present chapter or starts a routine that loads the
 * map of another one and selects the waiting stage at its end. Clicks on markers come back through
 * OnStageClick and meet the same Select. Scount and Sweep read the selection, check the plays left
 * and pass the request to BattleSystem.
 */
#include "battle/screens/stages/StageController.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "app/scenes/SceneManager.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "battle/screens/stages/ChapterRewardView.h"
#include "battle/screens/stages/ChapterView.h"
#include "battle/screens/stages/StageHintController.h"
#include "battle/screens/stages/StageView.h"
#include "battle/stage/BattleSystem.h"
#include "core/config/ConstantDefine.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "items/MessageBoxUtility.h"
#include "player/system/PlayerSystem.h"
#include "resources/loading/LoadManager.h"
#include "services/audio/AudioPlayerSoundEngine.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/world/StageSettings.h"
#include "views/items/ItemDisplayer.h"

using TableManager::PVEStageSettings;

ENGINE_COMPONENT(StageController);

namespace {

// The places of the sounds.
constexpr int NextBattleSound = 0, SelectionSound = 1;

}  // namespace

void StageController::OnCreated() {
    HOTFIX(OnCreated);
    _canvas->SetEnabled(true);
    _hintController->OnStageClick = {this, &StageController::OnStageClick};
}

void StageController::SetStage(int stageId) {
    HOTFIX(SetStage, stageId);
    _isInitFinish = false;
    const auto* const stages = GetSubsystem<BattleSystem>();
    if (!stages) return;
    // If stage 8 is asked for while it is locked and the latest is 5, stage 5 is looked up
    // instead.
    const Stage* const stage =
        PVEStageSettings::Get(stages->IsStageUnlock(stageId) ? stageId : stages->GetLatestStageId());
    if (!stage) return;
    // A load still under way is dropped first, or its older chapter could be drawn over the newer
    // choice.
    _chapterLoad.Stop();
    if (_curStage && _curStage->Chapter == stage->Chapter) return RefreshStageView(*stage);
    const Chapter* const chapter = TableManager::ChapterSettings::Get(stage->Chapter);
    if (!chapter) return Debug::LogError("幹勒");
    // Set before the routine starts, because OnStageMapLoaded reads it and selects nothing when it
    // is null.
    _targetStage = stage;
    _chapterLoad = StartTask(LoadStageMap(*chapter));
}

void StageController::Refresh() {
    HOTFIX(Refresh);
    const Chapter* const chapter = _curStage ? TableManager::ChapterSettings::Get(_curStage->Chapter) : nullptr;
    if (!chapter) return;
    _chapterView->Refresh(*chapter);
    for (ChapterRewardView* const reward : _chapterRewardViews) reward->Refresh(*chapter);
    RefreshStageView(*_curStage);
}

// From chapter 3 a value of -1 asks for the first stage of chapter 2. SetStage still has the last
// word, so a locked target ends at the latest stage. With nothing selected yet, the value is
// ignored.
void StageController::ChangeChapter(int value) {
    HOTFIX(ChangeChapter, value);
    if (_curStage) return SetStage(PVEStageSettings::GetChapterFirstStageId(_curStage->Chapter + value));
    if (const auto* const stages = GetSubsystem<BattleSystem>()) SetStage(stages->GetLatestStageId());
}

// The routine pauses until the picture is there. A chapter without a picture entry skips the wait,
// and its views are refreshed all the same with the background turned off.
Engine::Routine StageController::LoadStageMap(const Chapter& chapter) {
    HOTFIX_ROUTINE(LoadStageMap, chapter);
    std::shared_ptr<Engine::Sprite> map;
    if (const auto* const picture = TableManager::IconResourcesSettings::Get(chapter.Background)) {
        const auto request = Utility::Resource::LoadManager::Instance()->LoadResource<Engine::Sprite>(picture->Path);
        co_await request;
        map = request->LoadedAsset();
    }
    _background->SetEnabled(map != nullptr);  // or else it would cover the sea
    _background->SetSprite(map);
    _chapterView->Refresh(chapter);
    _hintController->Refresh(chapter);
    OnStageMapLoaded(chapter);
    for (ChapterRewardView* const reward : _chapterRewardViews) reward->Refresh(chapter);
}

void StageController::OnStageMapLoaded(const Chapter& chapter) {
    HOTFIX(OnStageMapLoaded, chapter);
    if (!_targetStage) return;
    // The exchange empties the target as it is used, so one request selects its stage once.
    RefreshStageView(*std::exchange(_targetStage, nullptr));
    // Raised only after the selection, so that clicks reported while the markers are being set
    // make no sound.
    _isInitFinish = true;
}

void StageController::RefreshStageView(const Stage& stage) {
    HOTFIX(RefreshStageView, stage);
    // The stage becomes current before the markers change. If a marker then reports it through
    // OnStageClick, the addresses match and nothing is selected twice.
    Select(stage);
    if (const Chapter* const chapter = TableManager::ChapterSettings::Get(stage.Chapter))
        _hintController->Refresh(*chapter);
    // Markers are matched by the stage they carry, so they must have been refreshed before this.
    _hintController->Select(stage.StageId);
}

void StageController::OnStageClick(const Stage& stage) {
    HOTFIX(OnStageClick, stage);
    if (_isInitFinish) _audioPlayer->PlayByIndex(SelectionSound);
    if (&stage != _curStage) Select(stage);
}

void StageController::Select(const Stage& stage) {
    HOTFIX(Select, stage);
    _curStage = &stage;
    _stageView->Refresh(stage);
    _stageViewContainer.RefreshAll(&stage);
}

void StageController::Scount() {
    HOTFIX(Scount);
    auto* const stages = GetSubsystem<BattleSystem>();
    if (!_curStage || !stages) return;
    // Checked before the request, so a player without plays gets the reason instead of a battle.
    if (stages->GetMaxPlayTime(_curStage->StageId) == 0) return ExplainNoPlays();
    stages->RequestScoutStage(_curStage->StageId);
    if (SceneManager::Instance()->CurrentSceneType() == Utility::Scene::SceneType::BattleScene)
        _audioPlayer->PlayByIndex(NextBattleSound);
}

void StageController::Sweep(bool useMaxTime) {
    HOTFIX(Sweep, useMaxTime);
    auto* const stages = GetSubsystem<BattleSystem>();
    if (!_curStage || !stages || !stages->IsStageCanSweep(_curStage->StageId)) return;
    // With 7 plays left the full sweep runs 7 times, with 25 it stops at 10, and a single sweep
    // takes 1. With none left both give 0 and lead to the explanation.
    const int count = std::min(useMaxTime ? StageView::MostSweeps : 1, stages->GetMaxPlayTime(_curStage->StageId));
    if (count == 0) return ExplainNoPlays();
    stages->RequestSweepStage(_curStage->StageId, count);
}

// Needs a selected stage, which both callers have checked. Too little stamina for one play opens
// the purchase; otherwise the limit of the stage is taken as the reason.
void StageController::ExplainNoPlays() {
    HOTFIX(ExplainNoPlays);
    const auto* const player = GetSubsystem<PlayerSystem>();
    if (player && player->Stamina().Value() < _curStage->Stamina)
        AddStamina();
    else
        MessageBoxUtility::ShowPVEStageLimit();
}

void StageController::AddStamina() {
    HOTFIX(AddStamina);
    _itemDisplayer->ShowBuyItem(ConstantDefine::StaminaItemId, "{UI_Stage_Stamina}");
}
