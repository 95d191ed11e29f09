#pragma once

#include "engine/object/Callback.h"
#include "engine/object/Data.h"

/// What the window of a picture story opens with.
struct PerformPictureInitData : Engine::Data {
    int Id = 0;  ///< of the set of pictures
    Engine::Callback<void()> onEnd;
};
