#pragma once

#include <stdexcept>

namespace Engine {

/// This machine cannot draw: it has no display, no driver or no OpenGL 3.3. The text says which, in one line.
class NoGraphics : public std::runtime_error {
    using std::runtime_error::runtime_error;
};

}  // namespace Engine
