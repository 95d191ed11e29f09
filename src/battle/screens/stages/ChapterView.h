#pragma once

#include "events/component/BaseComponent.h"
#include "ui/binding/InvokeEvents.h"

namespace TableManager {
class ChapterSetting;
}

/// The head of the chapter that is shown: its stars, and the ways to its neighbours.
class ChapterView : public BaseComponent {
public:
    void Refresh(const TableManager::ChapterSetting& setting);

    void OnEnabled() override;

protected:
    void OnDisableFromBase() override { UnregisterAllEvent(); }

private:
    StringInvokeEvent _chapterName{this, "_chapterName"};
    StringInvokeEvent _chapterProgress{this, "_chapterProgress"};
    // Of the rewards that can be claimed.
    BoolInvokeEvent _hasChapterReward{this, "_hasChapterReward"};
    StringInvokeEvent _chapterRewardCount{this, "_chapterRewardCount"};
    BoolInvokeEvent _hasNextChapter{this, "_hasNextChapter"};
    BoolInvokeEvent _hasPrevChapter{this, "_hasPrevChapter"};

    const TableManager::ChapterSetting* _setting = nullptr;
};
