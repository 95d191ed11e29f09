/*
 * Translates a stage's spotlight way between the floats of the engine's vectors and the form that
 * the battle logic keeps, in both directions and point by point.
 */
#pragma once

#include <vector>

#include "battle/units/records/StageDataInfo.h"

/// A point on the way of a stage's spotlight, in the floats that an editor works with.
struct EditSpotLightData {
    using StageForm = GameLogic::StageSpotLightBundle::Point;

    EditSpotLightData() = default;
    explicit EditSpotLightData(const StageForm& point)
        : position(Engine::Vector3(point.position)), duration(point.duration) {}
    // Explicit like the constructor, so that neither form slips into the other unnoticed.
    explicit operator StageForm() const { return {BattleField::Utility::Vector3(position), duration}; }

    Engine::Vector3 position;
    float duration = 0;
};

/// The whole way.
struct EditSpotLightBundle {
    using StageForm = GameLogic::StageSpotLightBundle;

    EditSpotLightBundle() = default;
    explicit EditSpotLightBundle(const StageForm& way)
        : startPoint(way.startPoint), endPoint(way.endPoint), points(way.points.begin(), way.points.end()) {}
    explicit operator StageForm() const {
        using Point = StageForm::Point;
        // Building the vector from a pair of iterators constructs each Point directly, which
        // permits the explicit conversion; number and order of the points stay as they are.
        return {Point(startPoint), Point(endPoint), std::vector<Point>(points.begin(), points.end())};
    }

    EditSpotLightData startPoint, endPoint;
    std::vector<EditSpotLightData> points;
};
