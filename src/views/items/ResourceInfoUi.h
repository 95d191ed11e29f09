#pragma once

#include "engine/template/Field.h"

namespace Engine {
class Image;
class Text;
}  // namespace Engine

/// The widgets that tell of a resource tile on the world map; the tile fills them.
class ResourceInfoUi : public Engine::Component {
public:
    Engine::Field<Engine::Image> bgImage{this, "bgImage"};
    Engine::Field<Engine::Text> levelText{this, "levelText"};
    /// Shows what war weapons do to the tile.
    Engine::Field<Engine::SceneObject> buffDisplayOnObject{this, "buffDisplayOnObject"};
};
