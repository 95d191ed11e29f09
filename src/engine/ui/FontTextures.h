#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/ui/Text.h"

namespace Engine {

/// The pictures from which texts are drawn: `runtime.Service<FontTextures>()`. Nothing is drawn yet; what was asked for
/// is kept.
class FontTextures {
public:
    struct Request {
        std::shared_ptr<const Font> font;
        std::string characters;
        int size;
    };

    /// Draws the characters ahead of their first use, so that no text has to wait for them.
    void Prepare(std::shared_ptr<const Font> font, std::string characters, int size) {
        requests.push_back({std::move(font), std::move(characters), size});
    }
    std::vector<Request> requests;
};

}  // namespace Engine
