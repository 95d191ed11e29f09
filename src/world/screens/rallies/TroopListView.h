#pragma once

#include "world/screens/rallies/SimpleTroopListView.h"

/// The same for the player's own side, where one may have several troops.
class TroopListView : public SimpleTroopListView {
public:
    void Init(const RallyItemInfo& rally) override;

private:
    const std::vector<Troop>& SourceIn(const Wire::RallyInfo& rally) const override;
    std::uint64_t KeyOf(const Wire::PlayerTroopInfo& troop) const override;
    void ClearUnnecessaryCollapseData(const std::vector<Troop>& troops);
};
