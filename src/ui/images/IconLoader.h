#pragma once

#include "engine/ui/Image.h"

/// Shows the sprite at a path in an image. While the loader is inactive it only keeps the path.
class IconLoader : public Engine::Component {
public:
    void SetIconPath(const std::string& path);
    /// Shows nothing.
    void Clear();

    void OnEnabled() override;
    void OnStart() override;

private:
    Engine::Routine LoadIcon();

    Engine::Field<Engine::Image> targetImage{this, "targetImage", Engine::Unset::StaysEmpty};  ///< or the own one
    Engine::Field<bool> nativaSizeWhenLoaded{this, "nativaSizeWhenLoaded"};  ///< gives the image the sprite's size
    Engine::Field<std::string> _path{this, "_path"};
    bool _isDirty = true;  ///< the path is still to be loaded
};
