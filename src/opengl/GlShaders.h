#pragma once

#include <map>

#include "opengl/GlProgram.h"

namespace Engine {

class Log;

/// The device's programs, each compiled when it is first drawn with.
class GlShaders {
public:
    struct Pass {
        const GlProgram& program;
        const ShaderPass& settings;
    };

    /// A keyword is on when the material has it, or when the values of all shaders have a number other than 0 for it.
    struct Keywords {
        const Material& material;
        const ShaderValues& common;

        bool Has(NameId keyword) const { return material.HasKeyword(keyword) || common.Number(keyword) != 0; }
    };

    explicit GlShaders(Log& log);

    /// One for a shader that cannot be drawn.
    static int PassCount(const Shader& shader);
    /// A shader that is unknown, is broken or lacks the pass is logged once, and
    /// draws in magenta from then on.
    Pass Find(const std::shared_ptr<const Shader>& shader, int pass, const Keywords& keywords);

private:
    struct Variants {
        std::map<std::pair<int, std::uint32_t>, GlProgram> programs;  ///< by pass and a bit for each keyword
        bool isBroken = false;
    };

    static const GlProgram& Build(const Shader& shader, int pass, const Keywords& keywords, Variants& variants);

    Log& _log;
    std::map<std::shared_ptr<const Shader>, Variants> _shaders;
    std::optional<GlProgram> _magenta;
};

}  // namespace Engine
