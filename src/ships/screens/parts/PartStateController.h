#pragma once

#include <array>
#include <set>
#include <vector>

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "ships/IShipInfoComponent.h"
#include "tables/ships/ShipTypes.h"

class PartStateHandler;

/// Makes the marks below it pulse, all in step, that stand for parts of the chosen type of ship which the player has
/// not looked at.
class PartStateController : public BaseComponent, public IShipInfoComponent {
public:
    void SetShipInfo(std::shared_ptr<ShipSetInfo> ship) override;
    void Refresh();

    void OnCreated() override;
    void OnEnabled() override;
    void OnFrame() override;

protected:
    void OnDisableFromBase() override { UnregisterAllEvent(); }

private:
    bool IsUnread(const PartStateHandler& handler) const;

    /// How much of its opacity a mark gains in a second; it turns at both ends.
    Engine::Field<float> _delta{this, "_delta"};

    std::vector<Engine::Ref<PartStateHandler>> _allHandlers;
    float _alpha = 0;
    EShipType _shipType = EShipType::EAll;
    std::array<bool, 6> _unreadType{};  ///< by EPartType
    std::set<int> _unreadPartId;
    bool _hasRefreshed = false;  ///< until then the marks keep the look of the template
};
