#pragma once

#include <cstdint>
#include <string>

#include "engine/object/Data.h"

/// The window in which resources are sent to another player. So far there is only what it opens with.
class TransportUI {
public:
    struct TransportUIInitData : Engine::Data {
        TransportUIInitData(std::uint64_t id, int x, int y, std::string name)
            : AreaObjID(id), X(x), Y(y), Name(std::move(name)) {}

        // Of the receiver's port.
        std::uint64_t AreaObjID;
        int X, Y;
        std::string Name;
    };
};
