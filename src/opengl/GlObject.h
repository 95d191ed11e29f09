#pragma once

#include <epoxy/gl.h>

namespace Engine {

/// Owns one object of OpenGL, whose context must be current when this begins and ends. Epoxy's functions are pointers
/// that change on their first call, hence the references.
template <auto& Make, auto& Drop>
class GlObject {
public:
    GlObject() { Make(1, &_name); }
    ~GlObject() { Drop(1, &_name); }
    GlObject(const GlObject&) = delete;
    GlObject& operator=(const GlObject&) = delete;

    operator GLuint() const { return _name; }

private:
    GLuint _name = 0;
};

using GlBuffer = GlObject<glGenBuffers, glDeleteBuffers>;
using GlFramebuffer = GlObject<glGenFramebuffers, glDeleteFramebuffers>;
using GlRenderbuffer = GlObject<glGenRenderbuffers, glDeleteRenderbuffers>;
using GlTexture = GlObject<glGenTextures, glDeleteTextures>;
using GlVertexArray = GlObject<glGenVertexArrays, glDeleteVertexArrays>;

}  // namespace Engine
