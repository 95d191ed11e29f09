#pragma once

#include "engine/object/Callback.h"
#include "ui/lists/RecordRows.h"
#include "ui/windows/UIRootHandler.h"

class ItemInfoBindView;
class PartSettingView;

/// Shows what the player got for a chapter of the tutorial. It opens with a boxed NewbieRewardInfo, whose callback
/// hears when the window closes, before the next window of the sequence opens.
class NewbieRewardUI : public Utility::UI::UIRootHandler {
public:
    void OnShow() override;
    void OnHide() override;

private:
    void RefreshItems();

    Engine::Field<ItemInfoBindView> _itemView{this, "_itemView"};
    Engine::Field<PartSettingView> _partView{this, "_partView"};

    int _rewardId = 0;
    Engine::Callback<void()> _onClose;
    RecordRows _allItems;
};
