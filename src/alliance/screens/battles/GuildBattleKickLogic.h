#pragma once

#include <memory>

#include "engine/object/Component.h"

struct BattleTroopInfo;

/// The button with which the leader of a battle sends a member's troop home.
class GuildBattleKickLogic : public Engine::Component {
public:
    /// Shows the button if the leader looks at a troop that can still be sent home.
    void Init(const std::shared_ptr<BattleTroopInfo>& troopInfo);
    /// The troop has arrived: a reinforcement can leave again.
    void DeliverTroop();

    /// Sends home the troop that is shown now.
    void OnClick();
    void OnClickRecallRally();
    void OnClickRepatriateReinforcement();

private:
    bool IsMembersTroop() const;

    std::shared_ptr<BattleTroopInfo> _troopInfo;
    bool _playerrallyIdOwner = false;  ///< the player leads this battle
};
