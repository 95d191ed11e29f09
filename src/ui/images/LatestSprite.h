#pragma once

#include "ui/images/ImageLoader.h"

/// Loads the picture of a view that is filled again and again. Whichever load ends last, the one that was asked for
/// last is shown.
class LatestSprite {
public:
    /// Calls back with the sprite; before that with null, unless it is in memory.
    void Load(const std::string& path, ImageLoader::SpriteCallback show);
    /// Shows it there; nothing is shown there until it has come.
    void Load(const std::string& path, Engine::Image& image);
    /// What is still loading will not be shown.
    void Forget() { _show = nullptr; }

private:
    std::shared_ptr<ImageLoader::SpriteCallback> _show;  ///< of the load that is under way
};
