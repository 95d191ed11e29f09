/*
 * Keeps values in an unsorted list with one entry per name, whose value and kind are replaced when
 * it is set again. Find searches, Slot appends what is not found, and Picture makes the entry a
 * texture use.
 */
#include "engine/render/ShaderValues.h"

#include <algorithm>

namespace Engine {

void ShaderValues::SetArea(NameId name, Vector2 scale, Vector2 offset) {
    TextureUse& use = Picture(name);
    use.scale = scale;
    use.offset = offset;
}

Color ShaderValues::GetColor(NameId name) const {
    const Vector4 v = Vector(name);
    return {v.x, v.y, v.z, v.w};
}

const ShaderValues::Content* ShaderValues::Find(NameId name) const {
    const auto found = std::ranges::find(_values, name, &std::pair<NameId, Content>::first);
    return found == _values.end() ? nullptr : &found->second;
}

// The reference holds only until another name is added, which may move the list.
ShaderValues::Content& ShaderValues::Slot(NameId name) {
    if (const Content* content = Find(name)) return const_cast<Content&>(*content);
    return _values.emplace_back(name, Content()).second;
}

ShaderValues::TextureUse& ShaderValues::Picture(NameId name) {
    Content& content = Slot(name);
    if (!std::holds_alternative<TextureUse>(content)) content = TextureUse();
    return std::get<TextureUse>(content);
}

}  // namespace Engine
