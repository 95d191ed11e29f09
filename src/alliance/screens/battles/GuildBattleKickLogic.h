#pragma once

#include <memory>

#include "engine/object/Component.h"

struct BattleTroopInfo;

/// The button with which the leader of a battle sends a member's troop home. There is nothing behind it yet, so it
/// stays hidden.
class GuildBattleKickLogic : public Engine::Component {
public:
    void Init(const std::shared_ptr<BattleTroopInfo>& troopInfo);
    /// The troop has arrived.
    void DeliverTroop();
};
