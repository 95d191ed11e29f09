#pragma once

#include <memory>

#include "engine/object/Data.h"

class Captain;

/// Opens the window in which a captain is fed experience items.
struct CaptainExpItemUiInitData : Engine::Data {
    CaptainExpItemUiInitData() = default;
    explicit CaptainExpItemUiInitData(std::shared_ptr<Captain> fed);

    std::shared_ptr<Captain> captain;  ///< null for the player himself
    int exp = 0;                       ///< what was shown last, within the level
};
