#pragma once

#include <optional>

#include "engine/object/Component.h"
#include "engine/template/Field.h"
#include "world/rallies/RallyItemInfo.h"

class LanguageSwitcher;
class TroopCountdownSlider;
class UITextHandler;

/// What one side of a battle is, and how many take part. While it is hidden it only keeps the battle.
class ForceInfoItem : public Engine::Component {
public:
    void SetData(const RallyItemInfo& rally);

    void OnEnabled() override;

protected:
    virtual void Draw(const RallyItemInfo& rally) = 0;

    Engine::Field<LanguageSwitcher> TargetName{this, "TargetName", Engine::Unset::StaysEmpty};
    Engine::Field<UITextHandler> ParticipantCount{this, "ParticipantCount"};
    Engine::Field<TroopCountdownSlider> CountdownSlider{this, "CountdownSlider", Engine::Unset::StaysEmpty};
    Engine::Field<GuildBattleMode> BattleSide{this, "BattleSide"};
    /// Marks a port that is defended against another player.
    Engine::Field<Engine::SceneObject> DefenceAlert{this, "DefenceAlert", Engine::Unset::StaysEmpty};

private:
    void UpdateView();

    std::optional<RallyItemInfo> _rallyInfo;
    bool _isInit = false;  ///< the battle is drawn
};
