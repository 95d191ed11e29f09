/*
 * Lines up pooled ships for a march, one in front and then pairs behind it. InitView shows the
 * first, and UpdateDistance adds or returns ships at the back as the room changes. The length of
 * _usedViewList is also the next free place, so the list changes at its end or is emptied as a
 * whole.
 */
#include "world/scene/marches/WorldMapShipMarchGroup.h"

#include "app/subsystems/SystemManagerExtension.h"
#include "core/types/ToInteger.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "player/system/PlayerSystem.h"
#include "world/fleets/FleetSystem.h"
#include "world/marches/March.h"
#include "world/scene/marches/WorldMapShipFactory.h"

ENGINE_COMPONENT(WorldMapShipMarchGroup);

namespace {

constexpr float BesideOther = 0.7f, BehindOther = 1.5f;

}  // namespace

void WorldMapShipMarchGroup::InitView(std::shared_ptr<::March> march) {
    HOTFIX(InitView, march);
    DoRelease();
    _march = std::move(march);
    _type = ETroopType::eUNKNOWN;
    // If no troop is found yet, the type stays unknown and UpdateDistance tries again.
    if (_march->ShipTypeList.empty()) return FindOwnTroop();
    _type = ETroopType(1);
    AddShipView(0, _march->ShipTypeList.front());
}

void WorldMapShipMarchGroup::FindOwnTroop() {
    HOTFIX(FindOwnTroop);
    const auto* const player = GetSubsystem<PlayerSystem>();
    const auto* const fleets = GetSubsystem<FleetSystem>();
    if (!player || !fleets) return;
    const auto troop = fleets->TroopGroupInst().GetTroop(_march->GetSelfTroopID(player->PlayerName().Value()));
    if (!troop) return;
    _type = troop->Type;
    AddShipView(0, 0);
}

void WorldMapShipMarchGroup::UpdateDistance(float distance) {
    HOTFIX(UpdateDistance, distance);
    if (!_march) return;
    if (_type == ETroopType::eUNKNOWN) FindOwnTroop();
    if (_type == ETroopType::eTRANSPORT_RESOURCE) return;
    const std::vector<int>& kinds = _march->ShipTypeList;
    // The cap comes before the cut to int, so a huge distance cannot overflow. A distance of 3.2
    // gives two rows, hence five ships.
    const int rows = Core::Truncate(std::min(distance / BehindOther, float(KingdomLength)));
    const std::size_t wanted = rows < 1 ? 1 : std::size_t(2 * rows + 1);
    // With no known kinds this adds nothing, and the single ship of an own troop stays because
    // wanted is at least 1.
    while (_usedViewList.size() < std::min(wanted, kinds.size()))
        AddShipView(ShipViewCount(), kinds[_usedViewList.size()]);
    for (; _usedViewList.size() > wanted; _usedViewList.pop_back())
        if (factory && _usedViewList.back()) factory->ReturnView(*_usedViewList.back());
}

void WorldMapShipMarchGroup::AddShipView(int place, int kind) {
    HOTFIX(AddShipView, place, kind);
    // Stored even when null: UpdateDistance counts the entries, and its loop would not end if a
    // failed view added none.
    auto& view = _usedViewList.emplace_back(factory ? factory->GetView(GetTransform()) : nullptr);
    if (!view) return;
    // Places 1 and 2 stand at x -0.35 and 0.35 with z -1.5; places 3 and 4 follow at z -3.
    const float side = place == 0 ? 0 : float(place % 2) - 0.5f;
    const int row = (place + 1) / 2;
    // A lent view may still have a target from before, and SetPosition would turn the ship by it.
    view->lookTarget = nullptr;
    view->InitView(kind + 1);  // kinds begin with the first ship type
    view->SetPosition({-side * BesideOther, 0, float(-row) * BehindOther});
    view->GetTransform().SetLocalRotation({});
    view->Show();
}

void WorldMapShipMarchGroup::DoRelease() {
    HOTFIX(DoRelease);
    for (const auto& view : std::exchange(_usedViewList, {}))
        if (factory && view) factory->ReturnView(*view);
}
