/*
 * Keeps one opacity that swings between 0 and 1 and hands it to the marks that stand for something
 * unread, while the others get full opacity. Refresh gathers the unread parts of the current ship
 * type, both by id and by part type; it runs on part events and when a ship is set. OnFrame only
 * looks the marks up in what was gathered, so a change of parts shows after the next Refresh.
 */
#include "ships/screens/parts/PartStateController.h"

#include <algorithm>

#include "app/subsystems/SystemManagerExtension.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/PartEvents.h"
#include "ships/ShipSetInfo.h"
#include "ships/parts/MilitarySystem.h"
#include "ships/screens/parts/PartStateHandler.h"

ENGINE_COMPONENT(PartStateController);

void PartStateController::OnCreated() {
    HOTFIX(OnCreated);
    // Inactive marks are collected too, since they may be shown later. The list is made once:
    // marks created below this object afterwards are not in it.
    for (PartStateHandler* const handler : GetObject().GetAllInChildren<PartStateHandler>(Engine::Inactive::Include))
        _allHandlers.emplace_back(handler);
}

void PartStateController::OnEnabled() {
    HOTFIX(OnEnabled);
    RegisterListener<NotifyPartRefresh>([this] { Refresh(); });
    RegisterListener<OnPartReadResponse>([this] { Refresh(); });
}

void PartStateController::SetShipInfo(std::shared_ptr<ShipSetInfo> ship) {
    HOTFIX(SetShipInfo, ship);
    // A null ship keeps the former type, but the unread parts are still gathered anew.
    if (ship) _shipType = ship->Type;
    Refresh();
}

void PartStateController::Refresh() {
    HOTFIX(Refresh);
    _unreadType = {};
    _unreadPartId.clear();
    _hasRefreshed = true;
    const auto* const parts = GetSubsystem<MilitarySystem>();
    if (!parts) return;
    for (const auto& part : parts->Parts()) {
        if (part->ShipType != _shipType || part->Read) continue;
        _unreadPartId.insert(part->Id);
        // A type beyond the array is not marked by type, though its part still counts by id. A
        // negative value turns huge as std::size_t and is dropped by the same test.
        if (const auto type = std::size_t(part->Type); type < _unreadType.size()) _unreadType[type] = true;
    }
}

void PartStateController::OnFrame() {
    HOTFIX(OnFrame);
    if (!_hasRefreshed) return;
    _alpha += _delta * GetRuntime().Time().delta;
    // The overshoot is cut off before the direction turns: at 0.98 with a step of 0.05, 1.03
    // becomes 1, and the next frame gives 0.95.
    if (_alpha >= 1 || _alpha <= 0) {
        _alpha = std::clamp(_alpha, 0.0f, 1.0f);
        _delta = -_delta;
    }
    for (PartStateHandler* const handler : _allHandlers)
        if (handler) handler->UpdateAlpha(IsUnread(*handler) ? _alpha : 1);
}

bool PartStateController::IsUnread(const PartStateHandler& handler) const {
    if (handler.observerType == PartStateHandler::PartStateObserverType::PartId)
        return _unreadPartId.contains(handler.PartId());
    const auto type = std::size_t(handler.partType.Get());
    return type < _unreadType.size() && _unreadType[type];
}
