#pragma once

#include <memory>
#include <vector>

#include "core/types/OrderedMap.h"
#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"

class SceneObjectSwitch;
class WorldMapAudioManager;
class WorldMapBattleInfoView;
class WorldMapShipBattleRow;
class WorldMapShipFactory;
class WorldMapShipModel;
class WorldMapShipSingleView;

/// The ships around a battle on the world map, in rows, with its effects and its sound. Whoever shows the battle gets
/// one from the factory, puts it below the place, and hands it the ships again whenever they change: those that stay
/// keep their places, others slide in from behind.
class WorldMapShipBattleGroup : public BaseComponent {
public:
    using Models = std::vector<std::shared_ptr<WorldMapShipModel>>;

    Engine::Field<SceneObjectSwitch> effectSwitch{this, "effectSwitch", Engine::Unset::StaysEmpty};  ///< by the extent
    Engine::Field<Engine::Transform> placeRoot{this, "placeRoot"};                                   ///< of the ships
    Engine::FieldList<WorldMapShipBattleRow> allPoints{this, "allPoints"};
    Engine::Ref<WorldMapShipFactory> factory;

    /// Only attackers are seen; the totals of both sides go to the bar. Without one, the bar before stays. Attackers
    /// for whom no row has room are not seen either, until one has.
    void InitControl(Models models, WorldMapBattleInfoView* infoView);
    /// Gives back the ships and ends with its object.
    void DoRelease();
    /// It is about to end, so do not use it again.
    bool isDestroy() const { return _isDestroy; }

    void OnFrame() override;

protected:
    void OnDestroyFromBase() override;

private:
    void RefreshOneSide(const Models& models);
    /// At the end of the shortest row, unless all are full.
    void InitOneView(const std::shared_ptr<WorldMapShipModel>& model);
    void ShowTotals(const Models& models) const;
    /// Ends all movement at once.
    void ResetUpdatePosition();
    void ReleaseAllContent();

    Engine::Ref<WorldMapBattleInfoView> _infoView;
    Engine::Ref<WorldMapAudioManager> _sound;  ///< while it plays for this battle
    Core::OrderedMap<int, Engine::Ref<WorldMapShipSingleView>> _serialIdToView;
    float _runTime = 0;  ///< how far the ships have moved, from 0 to 1
    bool _isDestroy = false;
};
