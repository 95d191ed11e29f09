#pragma once

#include "events/component/BaseComponent.h"
#include "protocol/messages/Forward.h"
#include "ui/numbers/AmountText.h"

class ReinforceUnitList;
class SceneObjectSwitch;
namespace Utility::UI {
class UIRootHandler;
}

/// The reinforcements in the player's port: who has sent them and which ships they are. He can send them home. It
/// stands beside the window's root, whose events call it.
class ReinforceUI : public BaseComponent {
public:
    void OnShow();
    void OnHide();
    void OnBack();

    void OnSendBackClick(const std::string& playerName);
    void OnSendBackAllClick();

private:
    using Amounts = Engine::FieldList<AmountText>;

    void InitData();
    /// Each text shows the ships of one level, from the first on.
    void ShowShips(const Amounts& texts, int type) const;

    Engine::Field<Utility::UI::UIRootHandler> root{this, "root"};
    Engine::Field<ReinforceUnitList> usedList{this, "usedList"};
    Engine::Field<AmountText> limitReinforce{this, "limitReinforce"};
    Engine::Field<AmountText> nowReinforce{this, "nowReinforce"};
    Amounts displayBtContent{this, "displayBtContent"};    ///< battleships
    Amounts displayDsContent{this, "displayDsContent"};    ///< destroyers
    Amounts displaySubContent{this, "displaySubContent"};  ///< submarines
    Amounts displayArContent{this, "displayArContent"};    ///< carriers
    /// 1 while there are any, otherwise 0.
    Engine::Field<SceneObjectSwitch> buttonSwither{this, "buttonSwither", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::SceneObject> AmountView{this, "AmountView", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::SceneObject> NothingObj{this, "NothingObj", Engine::Unset::StaysEmpty};

    std::vector<std::shared_ptr<Wire::ReinforcementPacket>> _nowReinforceData;
};
