#pragma once

#include "ui/images/UIPolygon.h"

/// Gives the polygon beside it fixed values.
class UIPolygonSample : public Engine::Component {
public:
    using Requires = Engine::Companions<UIPolygon>;

    Engine::Field<std::vector<float>> ValueArray{this, "ValueArray"};  ///< those that are missing are 0

    void OnStart() override;
};
