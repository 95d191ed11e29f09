/*
 * Tracks the enabled latches and the last one turned on, and lets a new one displace it.
 */
#include "ui/toggles/LatchGroup.h"

#include "engine/script/Hotfix.h"
#include "ui/toggles/Latch.h"

ENGINE_COMPONENT(LatchGroup);

void LatchGroup::CloseAll() {
    HOTFIX(CloseAll);
    const auto latches = _latches;  // some may leave meanwhile
    for (const auto& latch : latches)
        if (latch) latch->SetIsOn(false);
}

void LatchGroup::Register(Latch& latch) {
    HOTFIX(Register, latch);
    // Registering twice leaves one entry, but the hook below runs both times.
    if (std::find(_latches.begin(), _latches.end(), &latch) == _latches.end()) _latches.emplace_back(latch);
    OnRegistered(latch);
}

void LatchGroup::Unregister(Latch& latch) {
    HOTFIX(Unregister, latch);
    if (std::erase(_latches, &latch) == 0) return;
    if (_lastSelected == &latch) _lastSelected = nullptr;
    OnUnregistered(latch);
}

void LatchGroup::NotifyLatchOn(Latch& latch, bool doInvoke) {
    HOTFIX(NotifyLatchOn, latch, doInvoke);
    // _lastSelected still names the former latch while its listeners run. Turning off does not
    // notify the group, so this does not call itself again.
    if (_lastSelected && _lastSelected != &latch) _lastSelected->SetIsOn(false);
    _lastSelected = latch;
    OnSelectedChanged(latch);
    if (doInvoke) _onLatchSelected.Raise(&latch);
}
