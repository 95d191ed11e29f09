#pragma once

#include "engine/template/Field.h"
#include "tables/ships/ShipTypes.h"

namespace Engine {
class Graphic;
}

/// The graphic beside it marks parts that the player has not looked at: a part, or all parts of a type. The
/// PartStateController above it makes it pulse.
class PartStateHandler : public Engine::Component {
public:
    NESTED_NAMED_ENUM(PartStateObserverType, PartType = 0, PartId = 1);

    Engine::Field<PartStateObserverType> observerType{this, "observerType"};
    Engine::Field<EPartType> partType{this, "partType"};

    int PartId() const { return _partId; }
    void SetPartId(int id);
    void UpdateAlpha(float alpha);

private:
    Engine::Ref<Engine::Graphic> _graphic;
    int _partId = 0;
};
