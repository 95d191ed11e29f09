#pragma once

#include <memory>

#include "engine/object/Data.h"

class March;

/// The panel about the march that the camera follows. So far there is only what it opens with.
class TroopFocusUI {
public:
    struct TroopFocusInitData : Engine::Data {
        explicit TroopFocusInitData(std::shared_ptr<March> march) : MarchInst(std::move(march)) {}

        std::shared_ptr<March> MarchInst;
        bool IsInit = true;  ///< the panel has not shown it yet
    };
};
