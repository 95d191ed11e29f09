#pragma once

#include "engine/template/Field.h"

namespace ProtocolDefine {
struct Army;
}

class IArmyView {
public:
    virtual void SetArmy(const ProtocolDefine::Army& army) = 0;

protected:
    ~IArmyView() = default;
};

/// Stands where an army may be shown, and shows nothing.
class ArmyView : public Engine::Component, public IArmyView {
public:
    void SetArmy(const ProtocolDefine::Army& army) override;
};
