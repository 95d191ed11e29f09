/*
 * Declares the foldable row: both backgrounds and the switch picture follow the IsExpand flag of
 * the troop, and the button flips that flag.
 */
#pragma once

#include "engine/ui/Button.h"
#include "world/screens/rallies/SimplePlayerTroopListItem.h"

class GuildBattleKickLogic;
class SceneObjectSwitch;

/// One on the player's own side. It unfolds to show the ships of his troop.
class BasePlayerTroopListItem : public SimplePlayerTroopListItem {
public:
    void SetData(const std::shared_ptr<BattleTroopInfo>& troopInfo) override;

    void OnClickCollapse();

private:
    // Reads _troopInfo without a check, so a troop must have been set before it runs.
    void RefreshView() override;
    void DoShrink();
    void DoExpand();

    Engine::Field<Engine::SceneObject> ShrinkBackground{this, "ShrinkBackground"};
    Engine::Field<Engine::SceneObject> ExpandBackground{this, "ExpandBackground"};
    Engine::Field<Engine::Button> CollapseButton{this, "CollapseButton", &BasePlayerTroopListItem::OnClickCollapse};
    Engine::Field<SceneObjectSwitch> _collapseImageSwitch{this, "_collapseImageSwitch"};  ///< 0 folded, 1 unfolded
    Engine::Field<Engine::Text> TotalTroopCount{this, "TotalTroopCount"};
    // May be left unset, in which case SetData skips it and the row offers no kicking.
    Engine::Field<GuildBattleKickLogic> KickLogic{this, "KickLogic", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::SceneObject> IsCaptain{this, "IsCaptain", Engine::Unset::StaysEmpty};  ///< marks the leader
};
