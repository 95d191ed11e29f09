#pragma once

#include "engine/object/Data.h"

/// Opens the pop-up that shows the piggy bank's gold growing.
struct PiggyPopUiInitData : Engine::Data {
    PiggyPopUiInitData(int c, int p) : prev(p), cur(c) {}

    int prev;
    int cur;
};
