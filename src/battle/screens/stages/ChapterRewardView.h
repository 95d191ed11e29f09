/*
 * Declares the view of one chapter reward, whose number is set in a field of the component.
 * Refresh supplies the chapter, and the listener registered in OnEnabled repeats it with the
 * stored setting.
 */
#pragma once

#include "engine/ui/Button.h"
#include "events/component/BaseComponent.h"
#include "ui/lists/RecordRows.h"

class ItemInfoBindView;
namespace TableManager {
class ChapterSetting;
}

/// One of the three rewards for the stars of a chapter.
class ChapterRewardView : public BaseComponent {
public:
    void Refresh(const TableManager::ChapterSetting& setting);
    /// Claims the reward.
    void OnRequestClick();

    void OnEnabled() override;

protected:
    // Ends the listener from OnEnabled, whose callback captures this view.
    void OnDisableFromBase() override { UnregisterAllEvent(); }

private:
    // Refresh shows the object of exactly one of these states.
    enum class ChapterRewardState { NotEnough = 0, CanGet = 1, GotAlready = 2 };

    void RefreshItems(int rewardId);
    ChapterRewardState CheckState() const;

    Engine::Field<int> _chapterRewardId{this, "_chapterRewardId"};  ///< 1, 2 or 3; each takes 10 stars more
    Engine::Field<ItemInfoBindView> _itemViewTemplate{this, "_itemViewTemplate"};
    Engine::Field<Engine::Button> _requestReward{this, "_requestReward", &ChapterRewardView::OnRequestClick};
    Engine::Field<Engine::SceneObject> _gotAlreadyGo{this, "_gotAlreadyGo"};
    Engine::Field<Engine::SceneObject> _notEnoughGo{this, "_notEnoughGo"};

    // Borrowed, and null until the first Refresh. The setting must outlive its use here, since
    // later events and clicks read it again.
    const TableManager::ChapterSetting* _setting = nullptr;
    RecordRows _itemViewArray;
};
