#pragma once

#include <cstdint>
#include <vector>

#include "battle/units/base/BaseUnit.h"
#include "core/types/OrderedMap.h"
#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"

class BaseMapUnit;
class ColorConfig;
namespace Engine {
class RectTransform;
}

/// Base of the maps of a battle: a dot for each unit, and a frame around what the camera sees.
class BaseBattleMap : public BaseComponent {
public:
    using Units = std::vector<GameLogic::Handle<GameLogic::IUnit>>;

    /// Of the dots, by camp; for those that are made from now on.
    void SetCampColors(std::shared_ptr<ColorConfig> colors) { _campColors = std::move(colors); }
    /// Shows the units of a battle as the main player sees them, his own over the others.
    virtual void Init(std::uint64_t mainPlayerID, GameLogic::CampType mainCampType, const Units& unitList);
    /// Adds units that have joined the battle.
    void UpdateUnit(const Units& unitList);
    /// Follows the battle from now on, as a map does from its start. Units that died meanwhile are gone.
    void EnableMap();
    virtual void DisableMap();
    /// The dot of the unit whose info has this id, or null.
    BaseMapUnit* GetMapDot(int unitId) const;

    void OnStart() override { EnableMap(); }

protected:
    /// A copy of one of the map's dots.
    virtual BaseMapUnit& CreateUnit(bool isMainPlayer, GameLogic::CampType campType, GameLogic::UnitType type) = 0;
    BaseMapUnit& CopyDot(const BaseMapUnit& original) const;
    /// From a length on the battlefield to one on the map. It stays as it was first.
    virtual float ScaleRatio();
    float MeasureScale() const;

    void OnDestroyFromBase() override;

private:
    void AddDot(GameLogic::IUnit& unit);
    void DoMapUpdate();

    Engine::Field<int> battleRadius{this, "battleRadius", 35};            ///< half of what the background covers
    Engine::Field<float> updatePerSecond{this, "updatePerSecond", 0.3f};  ///< the seconds between two updates
    Engine::Field<Engine::SceneObject> unitParent{this, "unitParent"};
    Engine::Field<Engine::RectTransform> background{this, "background"};
    Engine::Field<Engine::RectTransform> cameraView{this, "cameraView"};

    std::uint64_t _mainPlayerID = 0;
    std::shared_ptr<ColorConfig> _campColors;
    float _scaleRatio = 0;
    std::int32_t _updates = -1;  ///< the key of the timer
    Core::OrderedMap<int, Engine::Ref<BaseMapUnit>> _dotList;
};
