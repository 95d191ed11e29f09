#pragma once

#include <cstdint>

#include "engine/object/Transform.h"
#include "engine/template/Field.h"

/// A transform that follows another one.
struct SyncTransformData : Engine::Record {
    Engine::Field<Engine::Transform> SyncSource{this, "SyncSource", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::Transform> SyncTarget{this, "SyncTarget", Engine::Unset::StaysEmpty};
    /// Which of the transforms of an EffectTemplateHolder is the source; negative for none.
    Engine::Field<std::int32_t> matchIndex{this, "matchIndex", -1};
};
