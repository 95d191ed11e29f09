/*
 * Keeps the known marches by id and tells the owner's bus of each one that is added, replaced or
 * removed. The marches are shared with callers and events, so a deleted one lives on while
 * somebody holds it. CheckMarch removes stale ones through DeleteMarch, which announces each
 * singly.
 */
#include "world/marches/MarchModel.h"

#include "app/subsystems/SubsystemBase.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "world/marches/March.h"
#include "world/marches/MarchEvents.h"

std::shared_ptr<March> MarchModel::TryGetMarch(std::uint64_t id) const {
    HOTFIX(TryGetMarch, id);
    const auto found = _marches.find(id);
    return found == _marches.end() ? nullptr : found->second;
}

void MarchModel::UpdateMarch(std::shared_ptr<March> march) {
    HOTFIX(UpdateMarch, march);
    // A new id gets an empty entry first, so exchange returns null just for a march that was not
    // known. The argument must not be null.
    if (std::exchange(_marches[march->ID], march))
        _owner.usedEventSystem().SendEvent(MarchUpdateEvent::Allocate(std::move(march)));
    else
        _owner.usedEventSystem().SendEvent(MarchAddEvent::Allocate(std::move(march)));
}

bool MarchModel::DeleteMarch(std::uint64_t id) {
    HOTFIX(DeleteMarch, id);
    if (_marches.erase(id) == 0) return false;
    _owner.usedEventSystem().SendEvent(MarchDeleteEvent::Allocate(id));
    return true;
}

void MarchModel::CheckMarch(std::int64_t updateTime, Engine::Vector2 newRectPos1, Engine::Vector2 newRectPos2,
                            Engine::Vector2 oldRectPos1, Engine::Vector2 oldRectPos2) {
    HOTFIX(CheckMarch, updateTime, newRectPos1, newRectPos2, oldRectPos1, oldRectPos2);
    constexpr auto Crosses = &LineConverttoRectangleClass::IsLineIntersectRect;
    for (const auto& [id, march] : _marches) {  // which may lose entries during a walk
        // With updateTime 100, a march stamped 100 came with the batch and stays; one stamped 90
        // is tested against both areas.
        if (march->UpdateTime < updateTime && Crosses(march->Line(), {newRectPos1, newRectPos2}) &&
            !Crosses(march->Line(), {oldRectPos1, oldRectPos2}))
            DeleteMarch(id);
    }
}

void MarchModel::ClearAll() {
    HOTFIX(ClearAll);
    _owner.usedEventSystem().SendEvent(MarchDeleteAllEvent::Allocate());
    _marches.clear();
}
