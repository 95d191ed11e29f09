#pragma once

#include <memory>

#include "base/scene/ambience/folk/FolkTypes.h"
#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"

class EffectPlayer;

/// On the template of the walkers: shows their work, and whether a buff makes them hurry.
class FolkAgent : public BaseComponent {
public:
    Engine::Field<float> _effectTime{this, "_effectTime", 2};
    Engine::Field<Engine::SceneObject> _packageGo{this, "_packageGo"};
    Engine::Field<EffectPlayer> _effectScan{this, "_effectScan", Engine::Unset::StaysEmpty};
    Engine::Field<EffectPlayer> _effectWeld{this, "_effectWeld", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::SceneObject> _normalSpeedGo{this, "_normalSpeedGo"};
    Engine::Field<Engine::SceneObject> _speedUpGo{this, "_speedUpGo"};

    /// Seconds that it works at a node.
    float EffectTime() const { return _effectTime; }
    bool IsFever() const { return _isFever; }

    /// Begins without a package, in any area.
    void Initial(FolkArea area);
    /// The work of the area: welding, scanning, or taking up and putting down packages by turns.
    void PlayEffect(FolkArea area);

    void OnEnabled() override;

protected:
    void OnDisableFromBase() override;

private:
    void OnStateChanged(bool previous, bool next);
    void ShowPackage(bool isShown);
    Engine::Routine DoUnLoad(bool state);

    bool _isFever = false;
    std::shared_ptr<CommonUtility::EventSystem::PropertyListener<bool>> _listener;
};
