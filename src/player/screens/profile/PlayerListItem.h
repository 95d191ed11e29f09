#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/template/Field.h"
#include "engine/ui/Button.h"
#include "events/component/BaseComponent.h"
#include "protocol/messages/Forward.h"

class TroopListItem;
class WonderScroll;

namespace Engine {
class RectTransform;
class Slider;
class Text;
}  // namespace Engine

/// A member of a rally in a list: how many ships he sends and when they arrive. It unfolds to list them.
class PlayerListItem : public BaseComponent {
public:
    /// Throws for anything but a PlayerTroopInfo.
    void SetData(const Engine::DataPtr& data, bool isExpand);

    void OnClickExpand();
    void OnClickShrink();
    /// Does nothing.
    void OnClickReturnTroop();

    void OnStart() override;

private:
    void CreateTroopItem(const Wire::ShipInfo& ships);
    void ShowFolding(bool isExpand);
    void UpdateTime();

    Engine::Field<WonderScroll> Scroll{this, "Scroll", Engine::Unset::StaysEmpty};  ///< is told the row's height
    Engine::Field<Engine::Button> ExpandButton{this, "ExpandButton", &PlayerListItem::OnClickExpand};
    Engine::Field<Engine::Button> ShrinkButton{this, "ShrinkButton", &PlayerListItem::OnClickShrink};
    Engine::Field<Engine::Text> PlayerName{this, "PlayerName"};
    Engine::Field<Engine::Text> TotalTroopCount{this, "TotalTroopCount"};
    Engine::Field<Engine::Text> RallyState{this, "RallyState"};  ///< shown once they have arrived
    Engine::Field<Engine::Text> RemainTimeText{this, "RemainTimeText"};
    Engine::Field<Engine::Slider> RemainTimeSlider{this, "RemainTimeSlider"};
    Engine::Field<Engine::Button> ReturnButton{this, "ReturnButton", &PlayerListItem::OnClickReturnTroop};
    Engine::Field<Engine::RectTransform> TroopListViewRectTransform{this, "TroopListViewRectTransform"};
    Engine::Field<Engine::SceneObject> TroopItemParent{this, "TroopItemParent"};
    Engine::Field<TroopListItem> TroopItemTemplate{this, "TroopItemTemplate"};

    Engine::Vector2 _size;  ///< of the folded row, and of each row of ships
    std::vector<Engine::Ref<Engine::SceneObject>> _troopGo;
    std::shared_ptr<Wire::PlayerTroopInfo> _data;
    bool _isExpand = false;
    bool _isAssigned = false;  ///< it has started, and knows its size
    int _scheduleId = 0;       ///< 0 without a countdown
};
