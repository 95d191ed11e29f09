#pragma once

#include <string>

#include "engine/object/Component.h"

namespace Engine {

/// A web page laid over the application's window. Only what the page was told is kept.
class WebView : public Component {
public:
    /// Distances from the edges of the screen, in pixels.
    struct Margins {
        int left = 0, top = 0, right = 0, bottom = 0;
    };

    Margins margins;
    bool visible = false;
    std::string address;
};

}  // namespace Engine
