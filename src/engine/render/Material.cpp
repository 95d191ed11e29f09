/*
 * Finds shaders by name, reading each on first request, and builds materials that start with their
 * shader's values, queue and name. Materials made from the same name share one Shader, while
 * values and keywords belong to each material.
 */
#include "engine/render/Material.h"

#include <algorithm>

#include "engine/device/Folders.h"
#include "engine/loop/Runtime.h"
#include "engine/render/ShaderSource.h"

namespace Engine {

const std::shared_ptr<Shader>& Shaders::Find(std::string_view name) {
    auto found = _shaders.find(name);
    if (found == _shaders.end()) {
        found = _shaders.emplace(name, std::make_shared<Shader>()).first;
        found->second->name = name;
        ShaderSource::Read(Service<Folders>().content / "Shaders", *found->second);
    }
    return found->second;
}

// The shader is moved last: `queue` is declared before `_shader`, so it is still read from a valid
// pointer.
Material::Material(std::shared_ptr<Shader> shader)
    : ShaderValues(shader->defaults), queue(shader->queue), _shader(std::move(shader)) {
    name = _shader->name;
}

Material::Material(std::string_view shaderName) : Material(Service<Shaders>().Find(shaderName)) {}

bool Material::HasKeyword(NameId keyword) const {
    return std::ranges::find(_keywords, keyword) != _keywords.end();
}

void Material::SetKeyword(NameId keyword, bool on) {
    // Erasing first keeps a keyword from being listed twice when it is switched on again.
    std::erase(_keywords, keyword);
    if (on) _keywords.push_back(keyword);
}

}  // namespace Engine
