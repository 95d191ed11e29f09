/*
 * Holds the way of a stage's spotlight in fields and converts it to and from the form that the
 * stage uses. The explicit conversion builds a new StageForm, while Take overwrites the record in
 * place; the bundle hands each point on to the same pair of the point's own.
 */
#pragma once

#include "battle/units/records/StageDataInfo.h"
#include "engine/template/Field.h"

/// A point on the way of a stage's spotlight, in the floats that an editor works with.
struct EditSpotLightData : Engine::Record {
    using StageForm = GameLogic::StageSpotLightBundle::Point;

    explicit operator StageForm() const { return {BattleField::Utility::Vector3(position.Get()), duration}; }
    void Take(const StageForm& point) {
        position = Engine::Vector3(point.position);
        duration = point.duration;
    }

    Engine::Field<Engine::Vector3> position{this, "position"};
    Engine::Field<float> duration{this, "duration"};  ///< in seconds
};

/// The whole way.
struct EditSpotLightBundle : Engine::Record {
    using StageForm = GameLogic::StageSpotLightBundle;

    explicit operator StageForm() const {
        StageForm way{StageForm::Point(*startPoint), StageForm::Point(*endPoint), {}};
        for (const auto& point : points) way.points.emplace_back(*point);
        return way;
    }
    void Take(const StageForm& way) {
        startPoint->Take(way.startPoint);
        endPoint->Take(way.endPoint);
        // Add only appends, so without this a second Take would leave the old points in front of
        // the new ones.
        points.Resize(0);
        for (const StageForm::Point& point : way.points) points.Add()->Take(point);
    }

    Engine::Field<EditSpotLightData> startPoint{this, "startPoint"}, endPoint{this, "endPoint"};
    Engine::FieldList<EditSpotLightData> points{this, "points"};
};
