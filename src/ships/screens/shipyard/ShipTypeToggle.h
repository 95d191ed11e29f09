#pragma once

#include <memory>

#include "tables/ships/ShipTypes.h"
#include "ui/binding/ViewContainer.h"
#include "ui/toggles/Latch.h"

class FiniteStateChanger;
class ShipProgressInfo;
class ShipyardController;
class UITextHandler;
namespace Engine {
class Image;
}

/// The tab of a type of ship. It cannot be selected while the player cannot build any such ship. In a shipyard, which
/// names its controller, the tab also marks that such ships are being worked on there.
class ShipTypeToggle : public Latch, public IViewShell<std::shared_ptr<ShipProgressInfo>> {
public:
    using ShipTypeInvokeEvent = Engine::Event<EShipType>;

    EShipType ShipType() const { return _shipType; }
    void Refresh(const std::shared_ptr<ShipProgressInfo>& info) override;
    /// Shows whether it is locked.
    void RefreshView();

protected:
    bool CanSelect() const override;
    void OnRegistered() override;
    void OnUnregistered() override;
    void OnRefreshGraphic() override;

private:
    Engine::Field<ShipyardController> _controller{this, "_controller", Engine::Unset::StaysEmpty};
    // Of the caption and the icon.
    Engine::Field<Engine::Color> _selected{this, "_selected", {1, 1, 1, 1}};
    Engine::Field<Engine::Color> _deselected{this, "_deselected", {1, 1, 1, 0.5f}};
    Engine::Field<EShipType> _shipType{this, "_shipType"};
    Engine::Field<UITextHandler> _caption{this, "_caption"};
    Engine::Field<Engine::Image> _typeIcon{this, "_typeIcon"};
    Engine::Field<Engine::SceneObject> _progressGo{this, "_progressGo"};
    ShipTypeInvokeEvent _shipTypeInvoke{this, "_shipTypeInvoke"};  ///< raised whenever it is shown as the chosen one
    Engine::Field<FiniteStateChanger> _stateChanger{this, "_stateChanger", Engine::Unset::StaysEmpty};
};
