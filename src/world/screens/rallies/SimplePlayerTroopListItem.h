#pragma once

#include <memory>

#include "engine/object/Component.h"
#include "engine/template/Field.h"

class LanguageSwitcher;
class PlayerPortraitIconUI;
class TroopCountdownSlider;
struct BattleTroopInfo;

namespace Engine {
class Text;
}

/// A player who takes part in a battle.
class SimplePlayerTroopListItem : public Engine::Component {
public:
    virtual void SetData(const std::shared_ptr<BattleTroopInfo>& troopInfo);

    void OnEnabled() override;

protected:
    /// Does nothing while the row is hidden.
    virtual void RefreshView();

    std::shared_ptr<BattleTroopInfo> _troopInfo;

private:
    void ShowDefenceOrSupportAlert();

    Engine::Field<PlayerPortraitIconUI> PlayerPortraitIcon{this, "PlayerPortraitIcon"};
    Engine::Field<Engine::Text> PlayerName{this, "PlayerName"};
    Engine::Field<TroopCountdownSlider> CountdownSlider{this, "CountdownSlider"};
    Engine::Field<LanguageSwitcher> SupportOrDefenceText{this, "SupportOrDefenceText", Engine::Unset::StaysEmpty};

    bool _isInit = false;  ///< the troop is drawn
};
