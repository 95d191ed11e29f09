/*
 * A list row that shows both sides of a battle, with its counts, phase and remaining time. The
 * list's owner calls SetData, and clicks arrive through the two buttons, which are tied to their
 * handlers where the fields are declared. UpdateView and the methods it calls read _itemInfo
 * unchecked, so a battle must be set before they run.
 */
#pragma once

#include <optional>

#include "engine/object/Component.h"
#include "engine/template/Field.h"
#include "engine/ui/Button.h"
#include "world/rallies/RallyItemInfo.h"
#include "world/screens/rallies/RallyCountdown.h"

class AttackOrDefenceTargetIcon;
class LanguageSwitcher;
class LocationTextUI;
class SceneObjectSwitch;

/// A battle in the alliance's list, with a quick way to take part.
class RallyListItem : public Engine::Component {
public:
    void SetData(const RallyItemInfo& itemInfo);

    void OnClickItem();
    void OnClickFastJoin();

    void OnEnabled() override;

private:
    // Leaves _isInit false while the row is inactive, which is how OnEnabled knows that there is
    // work left.
    void UpdateView();
    void UpdateStatus();
    void InitRallyCountdown();
    void SetTime();
    bool CanJoinFast() const;
    // Static, so that it rests on the battle given and not on the one the row holds by then.
    static void DoFastJoin(const RallyItemInfo& battle);

    Engine::Field<Engine::Button> ListItemButton{this, "ListItemButton", &RallyListItem::OnClickItem};
    Engine::Field<Engine::Button> FastJoinButton{this, "FastJoinButton", &RallyListItem::OnClickFastJoin};
    Engine::Field<AttackOrDefenceTargetIcon> SelfTarget{this, "SelfTarget"};
    Engine::Field<LanguageSwitcher> SelfTargetNameText{this, "SelfTargetNameText"};
    Engine::Field<UITextHandler> PlayerArmyCountText{this, "PlayerArmyCountText"};
    Engine::Field<UITextHandler> PlayerCountText{this, "PlayerCountText"};
    Engine::Field<AttackOrDefenceTargetIcon> EnemyTarget{this, "EnemyTarget"};
    Engine::Field<LanguageSwitcher> EnemyTargetNameText{this, "EnemyTargetNameText"};
    Engine::Field<UITextHandler> EnemyCountText{this, "EnemyCountText"};
    Engine::Field<Engine::Slider> RemainTimeSlider{this, "RemainTimeSlider"};
    Engine::Field<UITextHandler> RemainTimeText{this, "RemainTimeText"};
    Engine::Field<LanguageSwitcher> TimeStateText{this, "TimeStateText"};
    Engine::Field<LocationTextUI> SelfCoordinate{this, "SelfCoordinate"};
    Engine::Field<LocationTextUI> EnemyCoordinate{this, "EnemyCoordinate"};
    Engine::Field<SceneObjectSwitch> BKSwitch{this, "BKSwitch"};  ///< by BattleMode
    Engine::Field<Engine::SceneObject> JoinedIcon{this, "JoinedIcon"};

    RallyCountdown _countdown;
    // Empty until the first SetData; OnEnabled and both click handlers check for that.
    std::optional<RallyItemInfo> _itemInfo;
    bool _isInit = false;  ///< the battle is drawn
};
