#pragma once

#include "ui/UIName.h"

/// What both the main HUD and the ring around a building lead to.
namespace HudWindows {

/// The hint of a control behind which no feature stands.
constexpr const char* NoFeature = "function not implement !!!";

/// A window that needs no data; it comes without the loading mask.
void Open(UIName name);
void OpenCaptains();

}  // namespace HudWindows
