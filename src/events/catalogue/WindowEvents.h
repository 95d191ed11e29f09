#pragma once

#include "events/bus/DeclareEvent.h"
#include "ui/UIName.h"

/// A full-screen window covers the scene, or none does any more. Delivered at once.
EVENT(FullScreenEvent, (bool)IsFullScreen,
      (bool)IsWith3D);  ///< the window leaves the scene in sight, which goes on

/// Whether a window asks for effects over it, and the lowest sorting order that lies over all of these.
EVENT(FullScreenUIOrderEvent, (bool)ShowVFX, (int)MaxOrder);

namespace Utility::UI {

/// A window was shown or hidden.
EVENT(OnUIVisibleChangeEvent, (::UIName)UIName, (bool)Visibility);

/// No window took the back key. Delivered at once.
EVENT(UnusedBackKeyEvent);

/// Whether the main HUD is the only thing on the screen. Delivered at once.
EVENT(ShowMainUIOnlyEvent, (bool)IsOnly);

}  // namespace Utility::UI
