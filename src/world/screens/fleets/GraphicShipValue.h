#pragma once

#include "engine/object/Component.h"
#include "engine/template/Field.h"

class RadarMap;
class ShipSetInfo;
class UITextHandler;

/// What ships of one kind are worth: six numbers and a chart of their scores.
class GraphicShipValue : public Engine::Component {
public:
    /// The chart grows when it is another kind than before.
    void SetShipInfo(const ShipSetInfo& shipInfo);

private:
    Engine::Field<RadarMap> _radarMap{this, "_radarMap"};
    /// Attack, range, defence, hit points, speed and load.
    Engine::FieldList<UITextHandler> _values{this, "_values"};

    int _lastShipId = 0;
};
