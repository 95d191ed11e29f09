#pragma once

#include <memory>
#include <vector>

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"

class SceneObjectSwitch;
class WorldMapBattleInfoView;
class WorldMapShipFactory;
class WorldMapShipModel;

/// The ships around a battle on the world map, in rows. Whoever shows the battle gets one from the factory, puts it
/// below the place, and hands it the ships again whenever they change.
///
/// It is not built yet: no ships come, and a bar stays as it is.
class WorldMapShipBattleGroup : public BaseComponent {
public:
    using Models = std::vector<std::shared_ptr<WorldMapShipModel>>;

    Engine::Field<SceneObjectSwitch> effectSwitch{this, "effectSwitch", Engine::Unset::StaysEmpty};  ///< by the extent
    Engine::Field<Engine::Transform> placeRoot{this, "placeRoot"};                                   ///< of the ships
    Engine::Ref<WorldMapShipFactory> factory;

    /// Only attackers are seen; the totals of both sides go to the bar. Without one, the bar before stays.
    void InitControl(Models, WorldMapBattleInfoView*) {}
    /// Gives back the ships and ends with its object.
    void DoRelease();
    /// It is about to end, so do not use it again.
    bool isDestroy() const { return _isDestroy; }

private:
    bool _isDestroy = false;
};
