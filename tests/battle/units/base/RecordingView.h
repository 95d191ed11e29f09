/*
 * Records the calls a unit makes to its view as words in one string, each followed by a space, so
 * that a test can compare a whole sequence at once. Reading the record empties it.
 */
#pragma once

#include <stdexcept>
#include <string>
#include <utility>

#include "battle/units/base/IVisibleUnit.h"

namespace GameLogic {

/// A view that notes what it hears: "create moved TriggerEffect:5 destroy ".
class RecordingView final : public IVisibleUnit {
public:
    bool throws = false;

    /// Since the last call.
    std::string Heard() { return std::exchange(_heard, {}); }

    IUnit* Unit() const override { return nullptr; }
    void SetUnit(IUnit*) override {}
    void OnUnitCreate() override { Note("create"); }
    void OnUnitDestroy(bool isDispose) override { Note(isDispose ? "dispose" : "destroy"); }
    void OnPositionChanged(const BattleField::Utility::Vector3&) override { Note("moved"); }
    void OnRotationChanged(const BattleField::Utility::Quaternion&) override { Note("turned"); }
    void OnLogicEvent(LogicEventType type, const LogicEventParameter& parameter) override {
        // Just an integer parameter is written out, as in "TriggerSkill:7"; for others the event's
        // name stands alone.
        const auto* const number = std::get_if<BoxingInt>(&parameter);
        Note(Core::EnumText(type) + (number ? ":" + std::to_string(number->target) : ""));
    }

private:
    void Note(const std::string& text) {
        // Noted before the throw, so failing calls are in the record too.
        _heard += text + " ";
        if (throws) throw std::runtime_error("blind");
    }

    std::string _heard;
};

}  // namespace GameLogic
