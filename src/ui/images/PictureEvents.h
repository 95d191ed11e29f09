#pragma once

#include <memory>

#include "engine/render/Texture.h"
#include "engine/template/Event.h"

// Events that data can bind to what shows pictures and colours.
using SpriteInvokeEvent = Engine::Event<std::shared_ptr<Engine::Sprite>>;
using ColorInvokeEvent = Engine::Event<Engine::Color>;
