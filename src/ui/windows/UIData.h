#pragma once

#include "engine/object/Data.h"
#include "ui/UIName.h"

namespace Utility::UI {

/// A window to show, with what it is to show.
struct UIData {
    UIName Name = UIName::None;
    Engine::DataPtr Data;
    int Order = 0;  ///< of one that is to come back
};

}  // namespace Utility::UI
