#pragma once

#include <array>
#include <memory>
#include <string>
#include <vector>

#include "battle/screens/setup/IVisibleUnitView.h"
#include "engine/template/Template.h"
#include "events/component/BaseComponent.h"
#include "ui/binding/InvokeEvents.h"

class BattleShipController;
class OnAerialViewUnitClicked;
struct StageFleetSave;

/// The aerial view in which a stage begins: the player looks at the enemy, chooses captains and starts the battle.
///
/// His fleet is one ship of each type, the best that he can build.
class AerialViewController : public BaseComponent, public IVisibleUnitViewRoot {
public:
    /// Shows the fleet for a stage.
    void Initialize(int stageId);
    const TableManager::PVEStageSetting* StageSetting() const override { return _setting; }
    FullShipViewInfo GetShipViewInfo(EShipType shipType) const override;
    /// The best that he can build, or else the first of the type.
    static int GetShipId(EShipType shipType);

    /// Opens the window in which the captains are chosen.
    void SetCaptain();
    /// Asks the server for the battle.
    void StartBattle();

    void OnCreated() override;
    void OnEnabled() override;

protected:
    void OnDisableFromBase() override;

private:
    using FleetPtr = std::shared_ptr<StageFleetSave>;
    static constexpr float EffectDistance = 0.3f;

    static std::array<int, 4> GetFleetShipIds();
    /// The last choice of this player on the device, or an empty one.
    static FleetPtr GetFleetSave();
    void UpdateHasCaptainSpace();
    void OnCompleted(const FleetPtr& fleetSave);
    void OnAerialViewClicked(const OnAerialViewUnitClicked& eventArgs);

    Engine::Field<BattleShipController> _shipController{this, "_shipController"};
    Engine::Field<Engine::SceneObject> _unitScout{this, "_unitScout"};  ///< the panel about a tapped unit
    /// Stands before the camera.
    Engine::Field<std::shared_ptr<Engine::Template>> _detectEffect{this, "_detectEffect"};
    StringInvokeEvent _maxFleetCount{this, "_maxFleetCount"};
    Engine::Field<Engine::SceneObject> _redHintGo{this, "_redHintGo"};
    StringInvokeEvent _idleCaptainSpace{this, "_idleCaptainSpace"};

    const TableManager::PVEStageSetting* _setting = nullptr;
    Engine::Ref<Engine::SceneObject> _effectGo;
    std::vector<Engine::Ref<IVisibleUnitView>> _visibleUnitViews;
    FleetPtr _fleetSave;
};
