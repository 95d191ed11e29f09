#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/SizeFitter.h"

/// A row of a gallery: two pictures from the web, which others load.
class GallaryItem : public Engine::Component {
public:
    Engine::Field<std::string> loadingLeftImageUrl{this, "loadingLeftImageUrl"};
    Engine::Field<std::string> loadingRightImageUrl{this, "loadingRightImageUrl"};
    Engine::Field<Engine::RawImage> leftImage{this, "leftImage"};
    Engine::Field<Engine::RawImage> rightImage{this, "rightImage"};
    // Seen while the pictures load.
    Engine::Field<Engine::SceneObject> leftLoadingText{this, "leftLoadingText"};
    Engine::Field<Engine::SceneObject> rightLoadingText{this, "rightLoadingText"};
    Engine::Field<Engine::AspectRatioFitter> leftAspectRatioFitter{this, "leftAspectRatioFitter"};
    Engine::Field<Engine::AspectRatioFitter> rightAspectRatioFitter{this, "rightAspectRatioFitter"};
};
