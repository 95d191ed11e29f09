#pragma once

#include <vector>

#include "engine/template/Field.h"

namespace Engine {

/// A point that a curve passes through, and its slopes to the left and to the right of it.
struct CurveKey {
    float time = 0, value = 0;
    float slopeBefore = 0, slopeAfter = 0;
    friend bool operator==(const CurveKey&, const CurveKey&) = default;
};

/// A value over time, drawn through keys. Without keys it is 0 everywhere.
///
/// Data writes it as a list of keys, [time, value] or [time, value, slopeBefore, slopeAfter]; a key without slopes is
/// joined to its neighbours by straight lines. To repeat beyond its ends it is written as
/// {"keys": [...], "before": "Repeat", "after": "BackAndForth"}.
struct Curve {
    /// What the curve does beyond its first and its last key.
    enum class Beyond { Hold, Repeat, BackAndForth };

    std::vector<CurveKey> keys;  ///< in rising time
    Beyond before = Beyond::Hold, after = Beyond::Hold;

    /// Rises or falls evenly from the first point to the second.
    static Curve Straight(Vector2 from = {0, 0}, Vector2 to = {1, 1});

    /// Keeps the keys in order.
    void Add(const CurveKey& key);
    float At(float time) const;

    friend bool operator==(const Curve&, const Curve&) = default;
};

template <>
inline constexpr bool HoldsValue<Curve> = true;
template <>
struct Convert<Curve> {
    static Value To(const Curve& curve);
    static Curve From(const Value& value);
};

}  // namespace Engine
