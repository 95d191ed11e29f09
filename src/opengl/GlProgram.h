#pragma once

#include <stdexcept>

#include "engine/render/ShaderSource.h"
#include "opengl/GlObject.h"

namespace Engine {

class GlTextures;

/// The text is the compiler's.
class BrokenShader : public std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// What a program's uniforms are taken from.
struct ShaderInputs {
    const Matrix &objectToWorld, &worldToCamera, &projection;
    const Texture* mainTexture;                 ///< stands before every other _MainTex; may be null
    std::array<const ShaderValues*, 4> values;  ///< the first that has a name counts; may be null
};

/// One pass of a shader with one choice of keywords, compiled.
class GlProgram {
public:
    /// `defines` are lines that stand before the code. Throws BrokenShader.
    GlProgram(const ShaderSource& source, std::string_view defines);
    ~GlProgram();
    GlProgram(const GlProgram&) = delete;
    GlProgram& operator=(const GlProgram&) = delete;

    /// Makes it the one that draws, and sets all its uniforms.
    void Use(const ShaderInputs& inputs, GlTextures& textures) const;

private:
    struct Uniform {
        enum class Role { Value, Sampler, Area, TexelSize, ObjectToWorld, WorldToCamera, Projection, ObjectToClip };

        Role role;
        NameId name;  ///< for an area or a texel size that of the texture
        GLint location;
        GLenum type;
    };

    void ListUniforms();

    GLuint _name;
    std::vector<Uniform> _uniforms;
};

}  // namespace Engine
