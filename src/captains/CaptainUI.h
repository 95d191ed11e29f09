#pragma once

#include <memory>

#include "engine/object/Data.h"

class Captain;
class Medal;

/// The window of one captain is still to come. This is what others open it with.
class CaptainUI {
public:
    struct CaptainInitData : Engine::Data {
        CaptainInitData(std::shared_ptr<Captain> captain, std::shared_ptr<Medal> medal)
            : CaptainRef(std::move(captain)), MedalRef(std::move(medal)) {}

        std::shared_ptr<Captain> CaptainRef;
        std::shared_ptr<Medal> MedalRef;  ///< may be null
    };
};
