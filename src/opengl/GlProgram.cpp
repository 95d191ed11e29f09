/*
 * Turns one text of GLSL into a linked program and feeds its uniforms before a drawing. The
 * constructor compiles the same code twice, as vertex and as fragment stage told apart by defines,
 * and throws BrokenShader with the driver's log when a step fails. After linking it lists the
 * active uniforms and gives each a role, so that Use has just to walk that list. Roles of matrices
 * read the inputs directly, while the others look their name up in the inputs' values, and
 * textures go on to GlTextures.
 */
#include "opengl/GlProgram.h"

#include <fmt/format.h>

#include "engine/render/Texture.h"
#include "opengl/GlMeshes.h"
#include "opengl/GlTextures.h"

namespace Engine {

namespace {

// Put before the shader's code in both stages, so that it can use these undeclared. Those that the
// code does not use are not active after linking, so they are neither listed nor computed.
constexpr std::string_view Matrices = "uniform mat4 _ObjectToWorld, _WorldToCamera, _Projection, _ObjectToClip;\n";

/// Compilers name files by their numbers.
std::string WithFileNames(std::string_view log, const ShaderSource& source) {
    // For a blank log find_last_not_of gives npos, and npos + 1 wraps to 0, which leaves an empty
    // text.
    std::string text(log.substr(0, log.find_last_not_of("\n ") + 1));
    // Counts from 1: files a and b give "File 1 is a, 2 is b" on a line of its own.
    for (std::size_t i = 0; i < source.files.size(); ++i)
        text += fmt::format("{}{} is {}", i == 0 ? "\nFile " : ", ", i + 1, source.files[i]);
    return text;
}

// Takes glGetShaderInfoLog or glGetProgramInfoLog, which have the same signature. A longer log is
// cut to the buffer, and the length leaves out the closing null, so resizing drops it with the
// unused rest.
std::string CompilerLog(GLuint name, PFNGLGETSHADERINFOLOGPROC read) {
    std::string log(4096, '\0');
    GLsizei length = 0;
    read(name, GLsizei(log.size()), &length, log.data());
    log.resize(std::size_t(length));
    return log;
}

/// Answers what is wrong, if anything.
std::optional<std::string> AttachStage(GLuint program, GLenum stage, const std::string& code) {
    const GLuint shader = glCreateShader(stage);
    const char* const text = code.c_str();
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    // Attached before the result is known: a shader that failed can then still be asked for its
    // log after glDeleteShader, and goes away when the constructor deletes the program.
    glAttachShader(program, shader);
    glDeleteShader(shader);  // it lives on with the program
    GLint compiled = GL_FALSE;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &compiled);
    return compiled ? std::nullopt : std::optional(CompilerLog(shader, glGetShaderInfoLog));
}

// Answers the log of the first step that fails, or nothing once the program is linked. Deleting a
// failed program is left to the caller.
std::optional<std::string> BuildProgram(GLuint program, std::string_view code, std::string_view defines) {
    const auto stage = [&](std::string_view own, std::string_view attributes) {
        // GLSL wants #version before all else, and the defines must precede the code whose #ifdef
        // lines test them.
        return fmt::format("#version 330 core\n{}{}{}{}{}", own, defines, Matrices, attributes, code);
    };
    // `varying` becomes `out` here and `in` in the fragment stage, so one declaration in the
    // shared code joins the two.
    const std::string vertex = stage("#define VERTEX\n#define varying out\n", GlMeshes::Attributes);
    if (auto fault = AttachStage(program, GL_VERTEX_SHADER, vertex)) return fault;
    const std::string fragment = stage("#define FRAGMENT\n#define varying in\n", "");
    if (auto fault = AttachStage(program, GL_FRAGMENT_SHADER, fragment)) return fault;
    glLinkProgram(program);
    GLint linked = GL_FALSE;
    glGetProgramiv(program, GL_LINK_STATUS, &linked);
    return linked ? std::nullopt : std::optional(CompilerLog(program, glGetProgramInfoLog));
}

// The order of the values is their precedence. Null means that none has the name; callers hand it
// on to std::get_if, which takes a null pointer and answers null.
const ShaderValues::Content* FindInput(const ShaderInputs& inputs, NameId name) {
    for (const ShaderValues* values : inputs.values)
        if (const ShaderValues::Content* content = values ? values->Find(name) : nullptr) return content;
    return nullptr;
}

// The area is the scale in x and y and the offset in z and w. By default it leaves coordinates as
// they are.
struct SampledTexture {
    const Texture* texture = nullptr;
    Vector4 area{1, 1, 0, 0};
};

SampledTexture FindTexture(const ShaderInputs& inputs, NameId name) {
    static const NameId main = "_MainTex";
    SampledTexture found;
    if (const auto* use = std::get_if<ShaderValues::TextureUse>(FindInput(inputs, name)))
        found = {use->texture.get(), {use->scale.x, use->scale.y, use->offset.x, use->offset.y}};
    // Replaces just the texture; an area that the values have for _MainTex still applies.
    if (name == main && inputs.mainTexture) found.texture = inputs.mainTexture;
    return found;
}

// A texture of 4 by 2 gives {0.25, 0.5, 4, 2}. Null counts as 1 by 1, like the white texture that
// BindSampled puts in its place, and so does a size of 0, which would otherwise divide by zero.
Vector4 TexelSizeOf(const Texture* texture) {
    const auto width = float(texture ? std::max(texture->width, 1) : 1);
    const auto height = float(texture ? std::max(texture->height, 1) : 1);
    return {1 / width, 1 / height, width, height};
}

// The matrix is kept by rows and OpenGL expects columns, hence GL_TRUE. All 16 floats are read
// from the first one's address, so the rows must lie together without gaps.
void SetUniform(GLint location, const Matrix& matrix) {
    glUniformMatrix4fv(location, 1, GL_TRUE, &matrix.rows[0].x);
}

void SetUniform(GLint location, GLenum type, const Vector4& value) {
    switch (type) {
        case GL_FLOAT:
            return glUniform1f(location, value.x);
        case GL_FLOAT_VEC2:
            return glUniform2f(location, value.x, value.y);
        case GL_FLOAT_VEC3:
            return glUniform3f(location, value.x, value.y, value.z);
        case GL_FLOAT_VEC4:
            return glUniform4f(location, value.x, value.y, value.z, value.w);
        case GL_INT:
        case GL_BOOL:
            return glUniform1i(location, GLint(value.x));
    }
}

void SetUniform(GLint location, GLenum type, const ShaderValues::Content* content) {
    if (type == GL_FLOAT_MAT4) {
        const auto* const matrix = std::get_if<Matrix>(content);
        SetUniform(location, matrix ? *matrix : Matrix());
    } else if (const auto* vector = std::get_if<Vector4>(content)) {
        SetUniform(location, type, *vector);
    } else {
        const auto* const number = std::get_if<float>(content);
        SetUniform(location, type, number ? Vector4{*number, *number, *number, *number} : Vector4());
    }
}

}  // namespace

GlProgram::GlProgram(const ShaderSource& source, std::string_view defines) : _name(glCreateProgram()) {
    if (const auto fault = BuildProgram(_name, source.code, defines)) {
        // The destructor does not run for a constructor that throws, so the program must be
        // deleted here.
        glDeleteProgram(_name);
        throw BrokenShader(WithFileNames(*fault, source));
    }
    ListUniforms();
}

GlProgram::~GlProgram() {
    glDeleteProgram(_name);
}

void GlProgram::ListUniforms() {
    using Role = Uniform::Role;
    constexpr std::pair<std::string_view, Role> matrices[] = {{"_ObjectToWorld", Role::ObjectToWorld},
                                                              {"_WorldToCamera", Role::WorldToCamera},
                                                              {"_Projection", Role::Projection},
                                                              {"_ObjectToClip", Role::ObjectToClip}};
    constexpr std::pair<std::string_view, Role> endings[] = {{"_ST", Role::Area}, {"_TexelSize", Role::TexelSize}};
    GLint count = 0;
    glGetProgramiv(_name, GL_ACTIVE_UNIFORMS, &count);
    for (GLint i = 0; i < count; ++i) {
        char text[256];
        GLint size = 0;
        GLenum type = 0;
        glGetActiveUniform(_name, GLuint(i), sizeof text, nullptr, &size, &type, text);
        const std::string_view name = text;
        // The type gives the first guess at the role; the names below override it.
        Uniform uniform{type == GL_SAMPLER_2D || type == GL_SAMPLER_2D_SHADOW ? Role::Sampler : Role::Value, name,
                        glGetUniformLocation(_name, text), type};
        for (const auto& [matrix, role] : matrices)
            if (name == matrix) uniform.role = role;
        for (const auto& [ending, role] : endings)
            if (name.ends_with(ending)) {
                uniform.role = role;
                // `_Foo_ST` is filed under `_Foo`, so that Use finds the texture that it
                // describes.
                uniform.name = name.substr(0, name.size() - ending.size());
            }
        _uniforms.push_back(uniform);
    }
}

void GlProgram::Use(const ShaderInputs& inputs, GlTextures& textures) const {
    // Must come first, since glUniform calls act on the program in use.
    glUseProgram(_name);
    int unit = 0;
    for (const auto& [role, name, location, type] : _uniforms) {
        switch (role) {
            case Uniform::Role::Value:
                SetUniform(location, type, FindInput(inputs, name));
                break;
            case Uniform::Role::Sampler:
                textures.BindSampled(
                    unit, FindTexture(inputs, name).texture,
                    type == GL_SAMPLER_2D_SHADOW ? GlTextures::Reading::Compared : GlTextures::Reading::Plain);
                // A sampler's uniform holds the number of a unit, not a texture. Two samplers get
                // units 0 and 1, in the order of the list.
                glUniform1i(location, unit++);
                break;
            case Uniform::Role::Area:
                SetUniform(location, type, FindTexture(inputs, name).area);
                break;
            case Uniform::Role::TexelSize:
                SetUniform(location, type, TexelSizeOf(FindTexture(inputs, name).texture));
                break;
            case Uniform::Role::ObjectToWorld:
                SetUniform(location, inputs.objectToWorld);
                break;
            case Uniform::Role::WorldToCamera:
                SetUniform(location, inputs.worldToCamera);
                break;
            case Uniform::Role::Projection:
                SetUniform(location, inputs.projection);
                break;
            case Uniform::Role::ObjectToClip:
                // Applied from right to left: object to world, world to camera, camera to clip.
                SetUniform(location, inputs.projection * inputs.worldToCamera * inputs.objectToWorld);
                break;
        }
    }
}

}  // namespace Engine
