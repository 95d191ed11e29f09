#pragma once

#include "engine/ui/Image.h"

/// Shows sprites in the image beside it; see ImageLoader.
class ImageGetter : public Engine::Component {
public:
    using Requires = Engine::Companions<Engine::Image>;

    /// By a row of the icon table.
    void Load(int id);
    void Load(const std::string& path);
};
