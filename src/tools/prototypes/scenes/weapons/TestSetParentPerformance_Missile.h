#pragma once

#include "render/devtools/Weapon_Base.h"

class TheMissleControler;

/// Starts several missiles from each slot at once. All of a slot fly at the same hit point.
class TestSetParentPerformance_Missile : public Weapon_Base {
public:
    /// Whether the missiles that are built next are those of the second template.
    void SetUseDepthFlag(bool useFlag) { _useSetParent = useFlag; }

protected:
    void BuildWeapons() override;
    void ProcessAfterStart() override;
    void ProcessReset(int index) override;

private:
    std::vector<Engine::Ref<TheMissleControler>> _theMissleControlers;
    Engine::Field<int> _buildCount{this, "_buildCount", 1};  ///< from each slot
    Engine::Field<bool> _useSetParent{this, "_useSetParent"};
    Engine::Field<std::shared_ptr<Engine::Template>> _targetSetParentTemplate{this, "_targetSetParentTemplate"};
};
