#pragma once

#include "battle/navigation/authoring/NAVShower.h"
#include "engine/template/Field.h"

/// Puts an obstacle into the navigation mesh 0, at its own place, when the space key is released.
class DynamicObstacle : public Engine::Component {
public:
    /// Takes the obstacle away; the next key puts another one.
    void Destroy();

    void OnFrame() override;
    void OnDestroyed() override { Destroy(); }

private:
    void AddObstacle();

    Engine::Field<NAVShower> _targetNAVShower{this, "_targetNAVShower", Engine::Unset::StaysEmpty};
    int _id = -1;
    float _rebuildAccTime = -1;  ///< seconds until the mesh is shown anew; negative while it need not be
};
