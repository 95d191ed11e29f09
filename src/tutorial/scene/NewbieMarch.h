#pragma once

#include "tutorial/hooks/NewbieBehaviour.h"
#include "world/marches/March.h"

/// Ships that sail from one place of the tutorial's sea to another. The step waits until they arrive.
class NewbieMarch : public NewbieBehaviour {
public:
    Engine::Routine Execute(const TableManager::PerformSetting& setting) override;

private:
    void OnMarchEnd();

    Engine::Field<Engine::Transform> _from{this, "_from"};
    Engine::Field<Engine::Transform> _to{this, "_to"};
    Engine::Field<int> _duration{this, "_duration"};  ///< in seconds
    Engine::Field<March::MarchRelation> _relation{this, "_relation"};
    bool _hasReached = false;
};
