#pragma once

#include <vector>

#include "engine/template/Field.h"

/// Brings copies of an object on in turn, so that one can begin anew while others are still at work.
class TakeTurnObject : public Engine::Component {
public:
    Engine::Field<Engine::SceneObject> Target{this, "Target", Engine::Unset::StaysEmpty};
    Engine::Field<int> TurnCount{this, "TurnCount", 5};  ///< how many there are, the target included

    void Play();

private:
    std::vector<Engine::Ref<Engine::SceneObject>> _list;
    int _index = 0;  ///< of the next one
};
