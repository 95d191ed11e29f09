#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>

#include "engine/assets/Asset.h"
#include "engine/render/ShaderValues.h"

namespace Engine {

class Material;
struct ShaderSource;

/// How a surface is drawn. The programs themselves belong to the graphics device; here stands what the game can know.
class Shader : public Asset {
public:
    /// Where a material stands in the order of drawing; smaller numbers come first.
    enum Queue { Background = 1000, Opaque = 2000, CutOut = 2450, Transparent = 3000 };

    int queue = Opaque;
    ShaderValues defaults;  ///< what a new material starts with
    /// What a graphics device builds its programs from; null without a file.
    std::shared_ptr<const ShaderSource> source;
    /// The same effect on the processor, for devices that draw nothing: fills the target's pixels in a full-screen
    /// pass. Only shaders whose results are read back need it.
    std::function<void(const Material& material, const Texture* source, Texture& target)> paint;
};

/// All shaders by name: `runtime.Service<Shaders>()`.
class Shaders {
public:
    /// Reads "Shaders/<name>.glsl" of the content when the name is first asked for; see ShaderSource. Without that file
    /// the shader is a plain one, which devices draw in magenta.
    const std::shared_ptr<Shader>& Find(std::string_view name);

private:
    std::map<std::string, std::shared_ptr<Shader>, std::less<>> _shaders;
};

/// A shader with its values. A copy is a material of its own.
class Material : public Asset, public ShaderValues {
public:
    explicit Material(std::shared_ptr<Shader> shader);
    explicit Material(std::string_view shaderName);

    const std::shared_ptr<Shader>& GetShader() const { return _shader; }
    void SetShader(std::shared_ptr<Shader> shader) { _shader = std::move(shader); }

    /// Keywords choose between variants of the shader.
    bool HasKeyword(NameId keyword) const;
    void SetKeyword(NameId keyword, bool on);

    int queue;  ///< that of the shader at first; see Shader::Queue

private:
    std::shared_ptr<Shader> _shader;
    std::vector<NameId> _keywords;
};

}  // namespace Engine
