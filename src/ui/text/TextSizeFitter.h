#pragma once

#include "engine/ui/RectTransform.h"

/// Sizes all translated texts below a rectangle, so that it can be laid out around them.
struct TextSizeFitter {
    enum class PreferredMode {
        FiexedWidth,    ///< keeps the widths and makes the texts as high as their lines need
        FixedHeight,    ///< keeps the heights and makes the texts wider
        PreferredSize,  ///< one line for each text
    };

    static void Rebuild(Engine::RectTransform& rectTrans, PreferredMode preferredMode);
};
