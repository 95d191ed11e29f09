#pragma once

#include <cstdint>

#include "engine/object/Transform.h"
#include "engine/template/Field.h"

/// A transform that follows another one.
struct SyncTransformData : Engine::Record {
    Engine::Field<Engine::Transform> SyncSource{this, "SyncSource", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::Transform> SyncTarget{this, "SyncTarget", Engine::Unset::StaysEmpty};
    /// The place of the source in the list of an effect's template; negative for none.
    Engine::Field<std::int32_t> matchIndex{this, "matchIndex", -1};
};
