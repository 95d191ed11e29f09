#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "engine/render/Material.h"

namespace Engine {

using ShaderTags = std::map<std::string, std::string, std::less<>>;

/// One drawing of a shader, and what the device does with its results.
struct ShaderPass {
    enum class Blend { Off, Alpha, Premultiplied, Add, Multiply };
    enum class Depth { On, Test, Write, Off };  ///< on is both: tested and written
    enum class Cull { Back, Front, Off };

    std::string name;
    Blend blend = Blend::Off;
    Depth depth = Depth::On;
    Cull cull = Cull::Back;
    bool writesColor = true;
    ShaderTags tags;  ///< see UseView::replacementTag
};

/// A shader's file: GLSL 3.30 for both stages, with lines of our own.
///
///     #pragma queue Transparent            a name of Shader::Queue, or a number
///     #pragma default _Color 1 1 1 1       one number or four
///     #pragma tag RenderType=Transparent   for all passes
///     #pragma keywords GREY SHAPED         defined while the material has them
///     #pragma pass Main blend=alpha depth=test cull=off
///     #include "Lighting.glsl"             from the shaders' folder, once at most
///
///     varying vec2 place;
///     #ifdef VERTEX
///     void main() { place = coordinate; gl_Position = _ObjectToClip * vec4(position, 1); }
///     #else
///     uniform sampler2D _MainTex;
///     out vec4 result;
///     void main() { result = texture(_MainTex, place); }
///     #endif
///
/// A pass takes `blend=` off, alpha, premultiplied, add or multiply, `depth=` on, test, write or off, `cull=` back,
/// front or off, `color=` on or off (the first of each when left out), and tags, which begin with a capital letter.
/// `PASS_Main` is defined while it is drawn. A file without passes has one.
///
/// Vertices bring `position`, `normal`, `tangent`, `color`, `coordinate`, `secondCoordinate` and `thirdCoordinate`. The
/// matrices `_ObjectToWorld`, `_WorldToCamera`, `_Projection` and `_ObjectToClip` are there without being declared.
/// Other uniforms are looked up by name: in the drawing's own values, the material, the shader's defaults and
/// Graphics::values, in this order. What nobody has is zero, or a white texture. A texture `_Name` comes with
/// `vec4 _Name_ST` (scale and offset of its area) and `vec4 _Name_TexelSize` (1/width, 1/height, width, height).
struct ShaderSource {
    /// Reads `<name>.glsl` into the shader, if there is such a file. What is wrong with it is kept in `error`, for the
    /// device that would draw it.
    static void Read(const std::filesystem::path& folder, Shader& shader);

    std::string code;                ///< with all that it includes; its `#line`s count the files below from 1
    std::vector<std::string> files;  ///< below the folder
    std::vector<ShaderPass> passes;
    std::vector<NameId> keywords;
    ShaderTags tags;
    std::string error;  ///< with file and line
};

}  // namespace Engine
