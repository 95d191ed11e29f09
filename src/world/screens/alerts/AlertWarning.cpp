/*
 * Lists the hostile troops under way and offers a shield when a capital is among their targets.
 * Refresh fetches the packets, sorts them, gives each a row of the fitting kind and forgets which
 * rows were open. Rows call back through the container interface: ToggleState flips a packet in
 * the set of open ones, GetItemState reads that set, and LayoutImmediately refreshes the list.
 */
#include "world/screens/alerts/AlertWarning.h"

#include <algorithm>

#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Button.h"
#include "protocol/messages/WorldMap.h"
#include "tables/items/ItemSettings.h"
#include "ui/lists/ListScrollRect.h"
#include "ui/text/UITextHandler.h"
#include "views/items/ItemUseOrBuyView.h"
#include "world/screens/alerts/AlertConflictItem.h"
#include "world/screens/alerts/AlertFleetItem.h"

ENGINE_COMPONENT(AlertWarning);

void AlertWarning::OnCreated() {
    HOTFIX(OnCreated);
    if (const auto* const shield = TableManager::ItemSettings::Get(ShieldItemId))
        _effectDuration->SetText(shield->GetSubInfo());
}

void AlertWarning::Refresh() {
    HOTFIX(Refresh);
    using enum ETroopType;
    _expendedPackets.clear();
    _packets =
        Approaching({eATTACK_PLAYER, eRALLY_ATTACK_PLAYER, eRALLY, eSCOUT, eATTACK_GUILD_BUILDING}, Gatherers::Hostile);
    // Start plus duration is the arrival: 100 + 50 comes before 20 + 200. The sum is made in 64
    // bits so that it cannot overflow, and packets that tie keep their order.
    std::ranges::stable_sort(
        _packets, {}, [](const Packet& packet) { return std::int64_t(packet->startTimeOffset) + packet->duration; });
    for (const Packet& packet : _packets) {
        const auto show = [packet](auto& row) { row.Refresh(packet); };
        // Tested before the troop type, so a scout that counts as a conflict gets the conflict
        // row.
        if (IsConflict(*packet))
            _rows.Add(*_conflictItem, show);
        else if (ETroopType(packet->troopType.Value()) == eSCOUT)
            _rows.Add(*_scoutItem, show);
        else
            _rows.Add(*_warningItem, show);
    }
    _rows.Update();
    _nothing->SetActive(_packets.empty());
    // One capital among the targets is enough. Packets without a target are passed over, and an
    // empty list hides the button.
    _useCapitalShield->GetObject().SetActive(std::ranges::any_of(_packets, [](const Packet& packet) {
        return packet->target && packet->target->type == EBattleTargetType::eCapital;
    }));
}

void AlertWarning::UseCapitalShield() {
    HOTFIX(UseCapitalShield);
    constexpr int Shop = 1;
    _itemUseOrBuyRoot->InitView(ShieldItemId, "{UI_Detect_30}", nullptr, Shop);
}

int AlertWarning::GetAlertState(ETroopType troopType) const {
    HOTFIX(GetAlertState, troopType);
    switch (troopType) {
        case ETroopType::eATTACK_PLAYER:
        case ETroopType::eRALLY_ATTACK_PLAYER:
        case ETroopType::eATTACK_GUILD_BUILDING:
            return 0;
        case ETroopType::eRALLY:
            return 1;
        default:
            return -1;
    }
}

bool AlertWarning::GetItemState(const Packet& packet) const {
    HOTFIX(GetItemState, packet);
    return _expendedPackets.contains(packet);
}

void AlertWarning::ToggleState(const Packet& packet) {
    HOTFIX(ToggleState, packet);
    // A result of 0 means that the packet was not open, so it is opened now. The set compares
    // pointers, not contents.
    if (_expendedPackets.erase(packet) == 0) _expendedPackets.insert(packet);
}

void AlertWarning::LayoutImmediately() {
    HOTFIX(LayoutImmediately);
    _rows.Refresh();
}
