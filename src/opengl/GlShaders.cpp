/*
 * Finds the program for a pass and a choice of keywords, compiling it on first need and keeping it
 * from then on. Find lets Build answer a kept program or make a new one, and Build throws
 * BrokenShader for whatever stands in the way. Find then marks the shader as broken and falls back
 * to magenta.
 */
#include "opengl/GlShaders.h"

#include <fmt/format.h>

#include "engine/loop/Log.h"

namespace Engine {

namespace {

constexpr const char* MagentaCode = R"(
#ifdef VERTEX
void main() { gl_Position = _ObjectToClip * vec4(position, 1); }
#else
out vec4 result;
void main() { result = vec4(1, 0, 1, 1); }
#endif
)";

}  // namespace

GlShaders::GlShaders(Log& log) : _log(log) {}

// Looks at the source alone, so a shader that fails later, in the compiler, still counts its own
// passes.
int GlShaders::PassCount(const Shader& shader) {
    return shader.source && shader.source->error.empty() ? int(shader.source->passes.size()) : 1;
}

GlShaders::Pass GlShaders::Find(const std::shared_ptr<const Shader>& shader, int pass, const Keywords& keywords) {
    Variants& variants = _shaders[shader];
    try {
        if (!variants.isBroken) {
            const GlProgram& program = Build(*shader, pass, keywords, variants);
            return {program, shader->source->passes[std::size_t(pass)]};
        }
    } catch (const BrokenShader& fault) {
        // Stops all variants of this shader, even those that compiled, and keeps the fault from
        // being logged at each drawing.
        variants.isBroken = true;
        _log.Write(LogLevel::Error, fmt::format("The shader \"{}\" cannot be drawn: {}", shader->name, fault.what()));
    }
    // Static because the answer refers to it.
    static const ShaderPass bothSides{.cull = ShaderPass::Cull::Off};
    if (!_magenta) _magenta.emplace(ShaderSource{.code = MagentaCode}, "");
    return {*_magenta, bothSides};
}

const GlProgram& GlShaders::Build(const Shader& shader, int pass, const Keywords& keywords, Variants& variants) {
    if (!shader.source) throw BrokenShader(fmt::format("there is no file Shaders/{}.glsl", shader.name));
    const ShaderSource& source = *shader.source;
    if (!source.error.empty()) throw BrokenShader(source.error);
    // A negative pass turns into a huge number here and is refused too.
    if (std::size_t(pass) >= source.passes.size()) throw BrokenShader(fmt::format("it has no pass {}", pass));

    // One bit for each keyword by its place in the source: of three, the first and third give 5.
    // Keywords that the source does not list make no new variant.
    std::uint32_t chosen = 0;
    for (std::size_t i = 0; i < source.keywords.size(); ++i)
        if (keywords.Has(source.keywords[i])) chosen |= 1u << i;
    if (const auto found = variants.programs.find({pass, chosen}); found != variants.programs.end())
        return found->second;

    std::string defines = fmt::format("#define PASS_{}\n", source.passes[std::size_t(pass)].name);
    for (const NameId keyword : source.keywords)
        if (keywords.Has(keyword)) defines += fmt::format("#define {}\n", keyword.Text());
    // Built in place, as programs cannot be copied. The map's nodes do not move, so references
    // given out earlier stay valid.
    return variants.programs.try_emplace({pass, chosen}, source, defines).first->second;
}

}  // namespace Engine
