#pragma once

#include "engine/ui/Image.h"

/// Covers its parent with the image beside it, whatever proportions the sprite has.
class ImageFullParent : public Engine::Component {
public:
    using Requires = Engine::Companions<Engine::Image>;

    /// A missing sprite changes nothing.
    void SetSprite(std::shared_ptr<Engine::Sprite> sprite);
    const std::shared_ptr<Engine::Sprite>& NowSprite() const { return Get<Engine::Image>()->GetSprite(); }

    void OnStart() override;

private:
    bool _initialized = false;
};
