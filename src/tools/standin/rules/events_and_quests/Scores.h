#pragma once

// What players do, as far as statistics, profiles, quests and activities count it.

#include <cstdint>

namespace Standin {

class Player;

/// The comments say what `what` is.
enum class Deed {
    Scout,
    WinAttack,
    LoseAttack,
    WinDefence,
    LoseDefence,
    SinkShips,    ///< their EShipType
    AttackAlien,  ///< its level; the last blow is an attack too
    DefeatAlien,  ///< its level
    Gather,       ///< the resource's item id; `times` is the amount
    HelpMember,
    Donate,
    BuildShips,  ///< their id
    LoseShips,
    DamageShips,
    RepairShips,
    SendGoods,  ///< the resource's item id; `times` is the amount
    ClearStage,
    TradeAtPort,
    SpendGold,
    BuyPackage,
};

/// Counts it everywhere and tells the client. For somebody other than who asked, call Server::NoteChanged as well.
void ReportDeed(Player& player, Deed deed, int what = 0, std::int64_t times = 1);

}  // namespace Standin
