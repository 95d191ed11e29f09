#pragma once

#include <cstdint>

#include "engine/motion/StateBehaviour.h"

/// Sets parameters of the animator for as long as it is in a state.
class AnimatorState_SetParameter : public Engine::StateBehaviour {
public:
    struct InStateAction : Engine::Record {
        enum class StateAction { None, SetParameter };
        enum class ValueType { Float, Int, Bool };

        Engine::Field<Engine::NameId> paramterName{this, "paramterName"};
        Engine::Field<StateAction> stateAction{this, "stateAction"};
        Engine::Field<ValueType> valueType{this, "valueType"};  ///< which of the values counts
        Engine::Field<float> floatValue{this, "floatValue"};
        Engine::Field<std::int32_t> intValue{this, "intValue"};
        Engine::Field<bool> boolValue{this, "boolValue"};
    };
    Engine::FieldList<InStateAction> inStateActions{this, "inStateActions"};

    void OnStateStaying(Engine::Animator& animator) override;
};
