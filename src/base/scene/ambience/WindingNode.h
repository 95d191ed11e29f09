#pragma once

#include "base/scene/ambience/IWindingNode.h"

/// Makes its object a point of a boats' path, or a place where the folk work.
class WindingNode : public Engine::Component, public IWindingNode {
public:
    Engine::Field<WindingAction> action{this, "action"};
    Engine::Field<float> minTime{this, "minTime", 0.5f};
    Engine::Field<float> maxTime{this, "maxTime", 1};
    Nodes nextNodes{this, "nextNodes"};
    Engine::Field<float> gizmosSize{this, "gizmosSize", 0.2f};  ///< for an editor

    Nodes& NextNodes() override { return nextNodes; }
    float MinTime() const override { return minTime; }
    float MaxTime() const override { return maxTime; }
    WindingAction Action() const override { return action; }
    const std::string& name() const override { return GetObject().Name(); }
    Engine::Vector3 GetPosition() const override;
};
