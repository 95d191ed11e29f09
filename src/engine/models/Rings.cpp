/*
 * Makes rings of corners and joins them into faces. Circle, Inset and Raised give the rings,
 * AddBand spans two of them and AddLid closes one. All of it rests on one turning direction, from
 * +x towards +z: this decides which way an inset moves, which corners count as convex and to which
 * side a face looks.
 */
#include "engine/models/Rings.h"

#include <algorithm>

namespace Engine::Models {

namespace {

/// Above 0 where the way from a over b to c bends as rings do.
float Bend(const Corner& a, const Corner& b, const Corner& c) {
    return Cross(c.place - a.place, b.place - a.place).y;
}

bool IsConvex(const Ring& ring) {
    for (std::size_t i = 0; i < ring.size(); ++i)
        if (Bend(ring[i], ring[(i + 1) % ring.size()], ring[(i + 2) % ring.size()]) < 0) return false;
    return true;
}

/// Takes away a triangle that lies wholly inside. Empty when the ring crosses itself and has none.
Ring CutEar(Ring& ring) {
    // The ear's own corners give 0 in one of the two strict tests, so they don't count as inside.
    // Another corner right on the cut from ear[2] to ear[0] does count, and that tip is passed
    // over.
    for (std::size_t tip = 0; tip < ring.size(); ++tip) {
        Ring ear{ring[(tip + ring.size() - 1) % ring.size()], ring[tip], ring[(tip + 1) % ring.size()]};
        const auto liesInside = [&ear](const Corner& corner) {
            return Bend(ear[0], ear[1], corner) > 0 && Bend(ear[1], ear[2], corner) > 0 &&
                   Bend(ear[2], ear[0], corner) >= 0;
        };
        if (Bend(ear[0], ear[1], ear[2]) <= 0 || std::ranges::any_of(ring, liesInside)) continue;
        ring.erase(ring.begin() + std::ptrdiff_t(tip));
        return ear;
    }
    return {};
}

}  // namespace

// Four sides put the corners at 135, 225, 315 and 45 degrees, so the edge from the last back to
// the first faces +z.
Ring Circle(float radius, int sides, float y) {
    Ring ring;
    for (int i = 0; i < sides; ++i) {
        const float angle = Pi / 2 + 2 * Pi * (float(i) + 0.5f) / float(sides);
        ring.push_back({{radius * std::cos(angle), y, radius * std::sin(angle)}});
    }
    return ring;
}

Ring Inset(const Ring& ring, float distance) {
    const auto inwardsOf = [&ring](std::size_t edge) {
        return Normalized(Cross(ring[(edge + 1) % ring.size()].place - ring[edge].place, Vector3::Up()));
    };
    Ring inner = ring;
    for (std::size_t i = 0; i < ring.size(); ++i) {
        const Vector3 before = inwardsOf((i + ring.size() - 1) % ring.size()), after = inwardsOf(i);
        constexpr float Sharpest = 0.15f;  // keeps the mitre of a pointed corner short
        // Shifts both edges by the distance. At a right angle Dot is 0 and the corner moves one
        // distance along each normal; on a straight run Dot is 1, which halves the doubled normal.
        inner[i].place += (before + after) * (distance / std::max(1 + Dot(before, after), Sharpest));
    }
    return inner;
}

Ring Raised(Ring ring, float distance, float shade) {
    for (Corner& corner : ring) corner = {corner.place + Vector3::Up() * distance, shade};
    return ring;
}

void AddBand(Facets& facets, PaintId paint, const Ring& from, const Ring& to) {
    for (std::size_t i = 0; i < from.size(); ++i) {
        const std::size_t next = (i + 1) % from.size();
        facets.Add(paint, {from[i], to[i], to[next], from[next]});
    }
}

void AddLid(Facets& facets, PaintId paint, const Ring& ring, Facing facing) {
    const auto add = [&](Ring face) {
        if (facing == Facing::Up) std::ranges::reverse(face);
        facets.Add(paint, face);
    };
    Ring rest = ring;
    // Each cut leaves one corner fewer. When no ear is found, what remains is added as a single
    // face.
    while (!IsConvex(rest)) {
        Ring ear = CutEar(rest);
        if (ear.empty()) break;
        add(std::move(ear));
    }
    add(std::move(rest));
}

}  // namespace Engine::Models
