/*
 * Plain data: nothing in the record tells which value counts, so its reader must know the kind it
 * wants.
 */
#pragma once

#include <cstdint>
#include <string>

#include "engine/template/Field.h"
#include "engine/ui/Text.h"

/// A named parameter of scene data, with one value of each kind.
struct ParameterData : Engine::Record {
    Engine::Field<std::string> Name{this, "_name"};
    Engine::Field<std::int32_t> IntValue{this, "_intValue"};
    Engine::Field<std::string> StringValue{this, "_stringValue"};
    Engine::Field<bool> BoolValue{this, "_boolValue"};
    Engine::Field<float> FloatValue{this, "_floatValue"};
    // Both references are marked to stay empty when unset, so test them before use.
    Engine::Field<Engine::SceneObject> SceneObjectReference{this, "_sceneObject", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::Text> TextReference{this, "_text", Engine::Unset::StaysEmpty};
};
