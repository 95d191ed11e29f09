#pragma once

#include "engine/template/Field.h"

class ItemDisplayer;
class ItemInfoBindView;

/// The tiles for a reward in the windows of the tutorial: one for each of its first items.
struct RewardViews {
    using Views = Engine::FieldList<ItemInfoBindView>;

    /// Those without an item hide.
    static void Show(Views& views, int rewardId);
    /// A tap explains the item.
    static void ExplainOnTap(Views& views, ItemDisplayer& displayer);
};
