/*
 * Splits the ships a fleet may have among its rows in proportion to their orders, and redraws the
 * rate text each time the split changes.
 */
#include "world/screens/fleets/FleetRationGroup.h"

#include <algorithm>

#include "core/text/ORVUtility.h"
#include "core/types/Format.h"
#include "core/types/ToInteger.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(FleetRationGroup);

void FleetRationGroup::OnRationChanged() {
    HOTFIX(OnRationChanged);
    constexpr Engine::Color Red{1, 0, 0, 1};
    const std::string given = Core::Format("{0:#,0}", MaxValue() - RemainValue());
    _fleetRate.Raise(Core::Format("{0}/{1:#,0}",
                                  ORVUtility::RichTextEffect(given, RemainValue() == 0 ? Engine::Color::White() : Red),
                                  MaxValue()));
    _onFleetModified.Raise();
}

void FleetRationGroup::Distribute() {
    HOTFIX(Distribute);
    const RationObjects rows = Items();
    const auto forEach = [&rows](auto act) {
        for (const auto& row : rows)
            if (row) act(*row);
    };
    if (RemainValue() != MaxValue()) return forEach([this](IRationObject& row) { Set(row, 0); });

    double sum = 0;
    forEach([&sum](const IRationObject& row) { sum += row.Order(); });
    // Keeps the division below from a zero sum; with no orders at all nothing is given out.
    if (sum <= 0) return;
    // Orders of 1, 1 and 2 with a maximum of 10 make 2.5, 2.5 and 5, which round half to even to
    // 2, 2 and 5, and the 1 left goes to the first row below.
    forEach(
        [this, sum](IRationObject& row) { Set(row, Core::RoundHalfToEven(double(row.Order()) * MaxValue() / sum)); });
    int left = RemainValue();
    forEach([this, &left](IRationObject& row) {
        if (left-- > 0) Set(row, row.Amount() + 1);
    });
}
