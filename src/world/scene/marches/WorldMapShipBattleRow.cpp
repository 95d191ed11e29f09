/*
 * Keeps one row of ships in order and slides them forward when a gap opens. A ship at index i
 * belongs on point i and comes from point i + 1. RemoveModel sets the marks, Refresh hands them
 * on, and UpdatePosition moves the marked ships.
 */
#include "world/scene/marches/WorldMapShipBattleRow.h"

#include <algorithm>

#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "world/scene/marches/WorldMapShipModel.h"

ENGINE_COMPONENT(WorldMapShipBattleRow);

std::vector<WorldMapShipBattleRow::Model>::iterator WorldMapShipBattleRow::Find(int serialIdx) {
    return std::ranges::find(nowUseModel, serialIdx, [](const Model& model) { return model->serialIdx; });
}

// Needs a row with fewer than MostShips: the third ship starts on allPoints[3], the last point.
// This does not mark the ship with needUpdate.
Engine::Vector3 WorldMapShipBattleRow::AddModel(const Model& model) {
    HOTFIX(AddModel, model);
    nowUseModel.push_back(model);
    return allPoints[nowUseModel.size()]->LocalPosition();
}

bool WorldMapShipBattleRow::RemoveModel(int serialIdx) {
    HOTFIX(RemoveModel, serialIdx);
    const auto found = Find(serialIdx);
    if (found == nowUseModel.end()) return false;
    // Marked before the erase, which invalidates these iterators. When the front one of three
    // leaves, the others slide from points 1 and 2 to points 0 and 1.
    for (auto behind = found; behind != nowUseModel.end(); ++behind) (*behind)->needUpdate = true;
    nowUseModel.erase(found);
    return true;
}

bool WorldMapShipBattleRow::Refresh(const Model& model) {
    HOTFIX(Refresh, model);
    const auto found = Find(model->serialIdx);
    if (found == nowUseModel.end()) return false;
    // A new model starts unmarked, so without this a ship on its way would stop halfway.
    model->needUpdate = (*found)->needUpdate;
    *found = model;
    return true;
}

void WorldMapShipBattleRow::UpdatePosition(float progress) {
    HOTFIX(UpdatePosition, progress);
    const float part = std::clamp(progress, 0.f, 1.f);
    for (std::size_t i = 0; i < nowUseModel.size(); ++i)
        if (nowUseModel[i]->needUpdate)
            nowUseModel[i]->SetShipPosition(
                Engine::Mix(allPoints[i + 1]->LocalPosition(), allPoints[i]->LocalPosition(), part));
}
