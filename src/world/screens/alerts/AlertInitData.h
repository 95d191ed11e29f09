#pragma once

/// What the Information Centre opens with, in a box.
struct AlertInitData {
    int tab = 0;  ///< 0 warnings, 1 assistance, 2 settings
};
