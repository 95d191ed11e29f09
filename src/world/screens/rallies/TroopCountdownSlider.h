#pragma once

#include <memory>

#include "core/types/EnumNames.h"
#include "engine/object/Component.h"
#include "engine/template/Field.h"
#include "protocol/messages/Forward.h"
#include "world/screens/rallies/RallyCountdown.h"

class GuildBattleKickLogic;
class LanguageSwitcher;

/// Counts down until a troop arrives, or until the phase of a rally ends.
class TroopCountdownSlider : public Engine::Component {
public:
    NESTED_NAMED_ENUM(CountdownType, RallyCountdown = 0, TroopMarch = 1);

    void SetData(const std::shared_ptr<Wire::PlayerTroopInfo>& troop);
    void SetData(const Wire::RallyInfo& rally);
    /// Shows or hides all that belongs to a time under way.
    void SetActive(bool isActive);

    void OnClickSpeedUp();

private:
    void InitMarchCountdown(std::int64_t startTime, std::int64_t duration);
    void SetTime();
    void UpdateTroopMarchState(bool isTimeUp);
    void UpdateRallyState(int status);

    Engine::Field<CountdownType> Type{this, "Type"};
    Engine::Field<bool> IsSelf{this, "IsSelf"};  ///< of the player's side, whose troops he may speed up
    Engine::Field<UITextHandler> RemainTimeText{this, "RemainTimeText"};
    Engine::Field<LanguageSwitcher> RallyState{this, "RallyState"};
    Engine::Field<Engine::Slider> RemainTimeSlider{this, "RemainTimeSlider"};
    Engine::Field<Engine::SceneObject> SliderBg{this, "SliderBg"};
    Engine::Field<Engine::SceneObject> ArrivalItem{this, "ArrivalItem", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::SceneObject> SpeedUpButton{this, "SpeedUpButton", Engine::Unset::StaysEmpty};
    Engine::Field<GuildBattleKickLogic> KickLogic{this, "KickLogic", Engine::Unset::StaysEmpty};

    RallyCountdown _countdown;
    std::shared_ptr<Wire::PlayerTroopInfo> _playerTroopInfo;  ///< null for a rally
};
