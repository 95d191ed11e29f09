#pragma once

// What the tutorial's windows open with.

#include "engine/object/Callback.h"

struct NewbieChapterInfo {
    int ChapterId = 0;
};

struct NewbieRewardInfo {
    int rewardId = 0;
    Engine::Callback<void()> onClose;
};
