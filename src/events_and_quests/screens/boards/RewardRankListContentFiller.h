/*
 * Declares the list of an activity's rank rewards, which mixes two kinds of rows in one scroll
 * area.
 */
#pragma once

#include <memory>
#include <vector>

#include "protocol/messages/Forward.h"
#include "ui/lists/RecordRows.h"

class PVERewardGroup;
class RankTitleListItem;

/// The places that an activity rewards, with what they win.
class RewardRankListContentFiller : public Engine::Component {
public:
    // The last row of a tier may hold fewer.
    static constexpr std::size_t ItemsInRow = 8;

    void Set(const Wire::ClientActivityInfo& activity);

private:
    void PrepareListData(const Wire::ClientActivityInfo& activity);

    Engine::Field<RankTitleListItem> RankTitle{this, "RankTitle"};
    Engine::Field<PVERewardGroup> RewardContent{this, "RewardContent"};
    Engine::Field<::ListScrollRect> ListScrollRect{this, "ListScrollRect"};

    // Initialised from ListScrollRect, so it must stay declared after it.
    RecordRows _listData{ListScrollRect};
};
