#pragma once

#include <limits>
#include <memory>
#include <optional>

#include "events/component/BaseComponent.h"
#include "ships/ShipManufactureType.h"
#include "tables/ships/ShipTypes.h"
#include "ui/binding/InvokeEvents.h"
#include "ui/binding/ViewContainer.h"

class ShipProgressInfo;
class ShipSetInfo;
class ShipTypeToggleGroup;
struct ShipyardInitInfo;
enum class EScheduleType : int;

/// The hub of a shipyard's screen. It tells all views which type of ship was chosen, which ships are shown in detail
/// and what the shipyard is working on, and sends what the player asks for. It listens only while it is enabled.
class ShipyardController : public BaseComponent {
public:
    NESTED_NAMED_ENUM(ShipyardState,
                      List = 0,    // the ships of the chosen type
                      Detail = 1)  // one kind of ship

    void Initialize(const ShipyardInitInfo& initInfo);

    ShipyardState CurrentState() const { return _curState; }
    ShipManufactureType ManufactureType() const { return _manufactureType; }
    /// Of the jobs that this screen starts.
    EScheduleType GetScheduleType() const;

    // What the views show; they register while they are there.
    ViewContainer<EShipType>& ShipTypeViewContainer() { return _shipTypeViewContainer; }
    /// Null while the shipyard is idle.
    ViewContainer<std::shared_ptr<ShipProgressInfo>>& ProgressViewContainer() { return _progressViewContainer; }
    ViewContainer<std::shared_ptr<ShipSetInfo>>& ShipInfoContainer() { return _shipInfoContainer; }

    void ShowShipType(EShipType shipType);
    void ShowShip(std::shared_ptr<ShipSetInfo> ship);
    /// From the detail to the list, from there out of the screen.
    void Return();

    /// Starts the work, or has it done at once for gold. A second request within 0.6 seconds is dropped.
    void RequestManufacture(int shipId, int count, bool immediately, int gold);
    /// Asks first.
    void RequestCancelSchedule();
    void RequestDismissShip(int shipId, int count);

    void RefreshInfoView() { OnRefreshRequest(); }
    void RefreshAllToggles();

    void OnEnabled() override;

protected:
    void OnDisableFromBase() override { UnregisterAllEvent(); }

private:
    void SetState(ShipyardState state);
    void OnRefreshRequest();
    void RefreshProgressInfo();
    void ShowProgressShipType(EShipType shipType);
    /// Under which the device keeps the type that was worked on last.
    std::string LastShipTypeKey() const;

    Engine::Field<ShipTypeToggleGroup> _toggleGroup{this, "_toggleGroup"};
    IntInvokeEvent _shipyardState{this, "_shipyardState"};             ///< tells the ShipyardState
    Engine::Event<> _onClose{this, "_onClose"};                        ///< the screen is to close
    StringInvokeEvent _onManufactureType{this, "_onManufactureType"};  ///< "Produce" or "Upgrade"

    ShipyardState _curState = ShipyardState::List;
    ShipManufactureType _manufactureType = ShipManufactureType::Produce;
    int _spaceId = 0;
    std::optional<int> _shipId;  ///< shown in detail last
    double _lastManufactureTime = -std::numeric_limits<double>::infinity();

    ViewContainer<EShipType> _shipTypeViewContainer{false};
    ViewContainer<std::shared_ptr<ShipProgressInfo>> _progressViewContainer{true};
    ViewContainer<std::shared_ptr<ShipSetInfo>> _shipInfoContainer{false};
};
