/*
 * Keeps the attackers' ships of one battle in rows and moves them to new places after an update.
 * InitControl shows the totals of both sides, finishes a move in progress and calls
 * RefreshOneSide, which matches models to views by serialIdx and starts the timer that OnFrame
 * runs on. When the time is up, ResetUpdatePosition puts the ships in place and switches the
 * frames off. Views are borrowed from the factory, and ReleaseAllContent gives them back and stops
 * the sound.
 */
#include "world/scene/marches/WorldMapShipBattleGroup.h"

#include <algorithm>

#include "engine/loop/Runtime.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "ui/switches/SceneObjectSwitch.h"
#include "world/scene/entry/WorldMapAudioManager.h"
#include "world/scene/entry/WorldMapBattleInfoView.h"
#include "world/scene/marches/WorldMapShipBattleRow.h"
#include "world/scene/marches/WorldMapShipFactory.h"
#include "world/scene/marches/WorldMapShipModel.h"
#include "world/scene/marches/WorldMapShipSingleView.h"
#include "world/sync/WorldMapSystem.h"

ENGINE_COMPONENT(WorldMapShipBattleGroup);

void WorldMapShipBattleGroup::InitControl(Models models, WorldMapBattleInfoView* infoView) {
    HOTFIX(InitControl, models, infoView);
    if (_isDestroy || !factory) return;
    if (infoView) _infoView = infoView;
    if (!_sound && (_sound = GetObject().GetInParents<WorldMapAudioManager>())) _sound->PlayBattleSound();
    // The totals need both sides, so they come before the defenders are removed.
    ShowTotals(models);

    std::erase_if(models, [](const auto& model) { return model->campType != GameLogic::CampType::Attacker; });
    // A Fisher-Yates shuffle. The models come in order of type, and new ships are given to rows in
    // the order of this list, so without it ships of one type would be placed one after another.
    for (std::size_t left = models.size(); left > 1; --left)
        std::swap(models[std::size_t(factory->Random.Next(int(left)))], models[left - 1]);
    // Must run before RefreshOneSide: it clears needUpdate, hides the effects and switches the
    // frames off, and the refresh then sets these anew.
    ResetUpdatePosition();
    RefreshOneSide(models);
    if (effectSwitch) effectSwitch->Switch(WorldMapSystem::GetBattleExtent(int(models.size())));
}

void WorldMapShipBattleGroup::ShowTotals(const Models& models) const {
    HOTFIX(ShowTotals, models);
    if (!_infoView) return;
    std::int64_t attackers = 0, defenders = 0;
    for (const auto& model : models)
        (model->campType == GameLogic::CampType::Attacker ? attackers : defenders) += model->TotalFleetSize();
    _infoView->InitView(attackers, defenders);
}

void WorldMapShipBattleGroup::RefreshOneSide(const Models& models) {
    HOTFIX(RefreshOneSide, models);
    for (const auto& [serialIdx, view] : _serialIdToView) {  // which may lose entries during a walk
        // A copy, because the key goes with the entry that is erased at the end of this step.
        const int gone = serialIdx;
        if (std::ranges::any_of(models, [gone](const auto& model) { return model->serialIdx == gone; })) continue;
        for (WorldMapShipBattleRow* const row : allPoints)
            if (row && row->RemoveModel(gone)) break;
        if (view) factory->ReturnView(*view);
        _serialIdToView.erase(gone);
    }
    for (const auto& model : models) {
        const auto found = _serialIdToView.find(model->serialIdx);
        if (found == _serialIdToView.end()) {
            InitOneView(model);
            continue;
        }
        for (WorldMapShipBattleRow* const row : allPoints)
            if (row && row->Refresh(model)) break;
        const auto& view = found->second;
        if (!view) continue;
        // The new model starts from where the ship is now, so a ship that stays on does not jump.
        model->SetShipPosition(view->GetTransform().LocalPosition());
        model->onRefreshPosition = {view.Get(), &WorldMapShipSingleView::SetPosition};
        if (model->needUpdate) view->ShowVFX();
    }
    _runTime = 0;
    SetEnabled(true);
}

void WorldMapShipBattleGroup::InitOneView(const std::shared_ptr<WorldMapShipModel>& model) {
    HOTFIX(InitOneView, model);
    WorldMapShipBattleRow* shortest = nullptr;
    for (WorldMapShipBattleRow* const row : allPoints)
        if (row &&
            row->nowUseModel.size() < (shortest ? shortest->nowUseModel.size() : WorldMapShipBattleRow::MostShips))
            shortest = row;
    WorldMapShipSingleView* const view = shortest ? factory->GetView(*placeRoot) : nullptr;
    if (!view) return;
    _serialIdToView[model->serialIdx] = view;
    view->InitView(int(model->ShipType));
    view->lookTarget = placeRoot.Get();
    model->onRefreshPosition = {view, &WorldMapShipSingleView::SetPosition};
    model->SetShipPosition(shortest->AddModel(model));
    model->needUpdate = true;
    view->Show();
    view->ShowVFX();
}

// Moving.

void WorldMapShipBattleGroup::OnFrame() {
    HOTFIX(OnFrame);
    constexpr float Speed = 0.7692308f;  // ships take 1.3 seconds to the next place
    // With frames of 0.5 seconds the time reads 0.385, 0.769 and 1.154; the frame after that sets
    // the rows to exactly 1 and stops.
    if (_runTime >= 1) return ResetUpdatePosition();
    _runTime += GetRuntime().Time().delta * Speed;
    for (WorldMapShipBattleRow* const row : allPoints)
        if (row) row->UpdatePosition(_runTime);
}

void WorldMapShipBattleGroup::ResetUpdatePosition() {
    HOTFIX(ResetUpdatePosition);
    SetEnabled(false);
    for (WorldMapShipBattleRow* const row : allPoints) {
        if (!row) continue;
        row->UpdatePosition(1);
        for (const auto& model : row->nowUseModel) model->needUpdate = false;
    }
    for (const auto& [serialIdx, view] : _serialIdToView)
        if (view) view->HideVFX();
}

// The end.

void WorldMapShipBattleGroup::ReleaseAllContent() {
    HOTFIX(ReleaseAllContent);
    // The views are taken out of the member first, and the sound likewise, so a second call, from
    // OnDestroyFromBase after DoRelease, finds nothing left to return or stop.
    for (const auto& [serialIdx, view] : std::exchange(_serialIdToView, {}))
        if (view && factory) factory->ReturnView(*view);
    if (const auto sound = std::exchange(_sound, nullptr)) sound->StopBattleSound();
}

void WorldMapShipBattleGroup::DoRelease() {
    HOTFIX(DoRelease);
    // From here on InitControl refuses new models. The views go back to the factory before this
    // object is destroyed, so that they can be used again.
    _isDestroy = true;
    ReleaseAllContent();
    // It stays until the end of the frame, where nobody sees it.
    constexpr float Away = -10000;
    GetTransform().SetParent(nullptr);
    GetTransform().SetPosition({Away, Away, Away});
    GetObject().Destroy();
}

void WorldMapShipBattleGroup::OnDestroyFromBase() {
    HOTFIX(OnDestroyFromBase);
    ReleaseAllContent();
}
