#pragma once

#include "core/types/EnumNames.h"

/// What a window lies on. The canvases' sorting layers bear the same names; see UIManager for their order.
NAMED_ENUM(UISortingLayer, MainUI = 0, FullScreen, Window, MessageHint, Animation, NewbieMask, Message, LoadingView,
           CriticalMessage, DebugLog, FullScreenWith3D);

/// Whether a window there covers the whole screen.
constexpr bool IsFullScreenLayer(UISortingLayer layer) {
    return layer == UISortingLayer::FullScreen || layer == UISortingLayer::FullScreenWith3D;
}
