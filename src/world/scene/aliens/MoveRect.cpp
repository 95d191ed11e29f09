/*
 * Divides the square from -1.5 to 1.5 into nine cells and draws random neighbours and points from
 * them. The grid is built at the first call of At and shared from then on; its cells point to each
 * other, so it must stay in place.
 */
#include "world/scene/aliens/MoveRect.h"

#include <algorithm>
#include <array>

#include "engine/device/Random.h"
#include "engine/loop/Runtime.h"

/// What all aliens share.
struct MoveRect::Area {
    static constexpr int Side = 3;
    static constexpr float Start = -1.5f;

    Area() {
        // Row by row: cell 5 is column 2 of row 1, with its corner at 0.5, -0.5.
        for (int i = 0; i < Side * Side; ++i)
            allMoveRect[std::size_t(i)].content = {{Start + float(i % Side), Start + float(i / Side)}, {1, 1}};
        // The corners are exact halves, so comparing with 1 is exact too. Diagonal neighbours are
        // farther apart and drop out.
        for (MoveRect& cell : allMoveRect)
            for (const MoveRect& other : allMoveRect)
                if (Distance(cell.content.min, other.content.min) == 1) cell.refMoveRect.push_back(&other);
    }

    std::array<MoveRect, Side * Side> allMoveRect;
};

const MoveRect* MoveRect::At(const Engine::Vector3& position) {
    static const Area area;
    const auto found =
        std::ranges::find_if(area.allMoveRect, [&position](const MoveRect& cell) { return cell.IsInside(position); });
    return found == area.allMoveRect.end() ? nullptr : &*found;
}

const MoveRect& MoveRect::GetNextRect(const MoveRect* pre) const {
    // Even a corner cell has two neighbours, so one is left without `pre`. Null or a cell that is
    // no neighbour takes nothing off.
    const int choice = int(refMoveRect.size()) - int(std::ranges::count(refMoveRect, pre));
    int drawn = Engine::Service<Engine::Random>().Between(0, choice);
    // `drawn` counts down only on cells other than `pre`.
    return **std::ranges::find_if(refMoveRect, [&](const MoveRect* cell) { return cell != pre && drawn-- == 0; });
}

Engine::Vector3 MoveRect::GetRandomInside() const {
    constexpr float LowerMargin = 0.2f, UpperMargin = 0.4f;
    const auto along = [](float low, float length) {
        return Engine::Service<Engine::Random>().Between(low + LowerMargin, low + length - UpperMargin);
    };
    const float x = along(content.min.x, content.size.x);
    return {x, 0, along(content.min.y, content.size.y)};
}
