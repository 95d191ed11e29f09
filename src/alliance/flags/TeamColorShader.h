#pragma once

#include <memory>

namespace Engine {
class Shader;
}

/// The shader that composes a flag, able to do so also on a device that draws nothing.
std::shared_ptr<Engine::Shader> TeamColorShader();
