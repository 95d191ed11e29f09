/*
 * Keeps a growing pool of markers and lays them over the stages of one chapter, pairing stage and
 * map point by index. Refresh must run before Select, which finds a marker by the stage it
 * carries.
 */
#include "battle/screens/stages/StageHintController.h"

#include "app/CommonNames.h"
#include "battle/screens/stages/StageHintMapping.h"
#include "battle/screens/stages/StageHintView.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/RectTransform.h"
#include "tables/world/StageSettings.h"

ENGINE_COMPONENT(StageHintController);

void StageHintController::Refresh(const TableManager::ChapterSetting& chapter) {
    HOTFIX(Refresh, chapter);
    // Everything goes dark first, so markers left from a longer chapter do not stay on a shorter
    // one. RefreshView then turns on those that are needed.
    HideAllHints();
    const auto* const map = _mapping.Get() ? _mapping.Get()->GetMappingSetting(chapter.ChapterID) : nullptr;
    if (!map) return Debug::LogError("幹哩 什麼巫術");
    UpdateStageHints(TableManager::PVEStageSettings::GetStagesByChaterId(chapter.ChapterID), *map);
}

void StageHintController::HideAllHints() {
    HOTFIX(HideAllHints);
    for (StageHintView* const hint : _hints) hint->GetObject().SetActive(false);
}

void StageHintController::UpdateStageHints(const Stages& stages, const StageMapPoints& map) {
    HOTFIX(UpdateStageHints, stages, map);
    // Pairing by index needs equal counts: with 12 stages and 11 points no marker is placed and
    // all stay hidden.
    if (map.points.Size() != stages.size()) return Debug::LogError("關卡數量和場景座標數不一致");
    for (std::size_t i = 0; i < stages.size(); ++i) {
        StageHintView& hint = GetHint(i);
        hint.RefreshView(*stages[i]);
        hint.GetTransform().AsRect()->SetAnchoredPosition(map.points[i]->AnchoredPosition());
    }
}

// Clones one marker when the index is just past the end, so callers must count up from 0 without
// gaps.
StageHintView& StageHintController::GetHint(std::size_t index) {
    HOTFIX(GetHint, index);
    if (index == _hints.size()) {
        _hints.emplace_back(_hintView->GetObject().Clone(&GetObject()).Get<StageHintView>());
        // The handler is looked up at the click, so OnStageClick may be set after the marker was
        // made.
        _hints.back()->onSelected = {this, [this](const auto& stage) { OnStageClick(stage); }};
    }
    return *_hints[index];
}

void StageHintController::Select(int stageId) {
    HOTFIX(Select, stageId);
    // A group of toggles keeps one of them on, so the new one comes first.
    for (const bool isOn : {true, false})
        for (StageHintView* const hint : _hints)
            if (const auto* const stage = hint->CurStageSetting(); stage && (stage->StageId == stageId) == isOn)
                hint->SetSelected(isOn);
}
