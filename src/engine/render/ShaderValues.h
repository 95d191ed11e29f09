#pragma once

#include <memory>
#include <variant>
#include <vector>

#include "engine/maths/Geometry.h"
#include "engine/maths/Matrix.h"
#include "engine/object/NameId.h"

namespace Engine {

class Texture;

/// Values that shaders read by name: those of a material, of a single draw, or of everything that is drawn.
class ShaderValues {
public:
    void Set(NameId name, float number) { Slot(name) = number; }
    void Set(NameId name, const Vector4& vector) { Slot(name) = vector; }
    void Set(NameId name, const Color& color) { Slot(name) = Vector4{color.r, color.g, color.b, color.a}; }
    void Set(NameId name, const Matrix& matrix) { Slot(name) = matrix; }
    /// Keeps the area that was set for this texture name.
    void Set(NameId name, std::shared_ptr<Texture> texture) { Picture(name).texture = std::move(texture); }
    /// Which part of the texture is drawn: coordinates are multiplied by the scale, then moved.
    void SetArea(NameId name, Vector2 scale, Vector2 offset);

    bool Has(NameId name) const { return Find(name) != nullptr; }
    // Zero, or nothing, when there is no value of this kind.
    float Number(NameId name) const { return As<float>(name); }
    Vector4 Vector(NameId name) const { return As<Vector4>(name); }
    Color GetColor(NameId name) const;
    Matrix GetMatrix(NameId name) const { return As<Matrix>(name); }
    std::shared_ptr<Texture> GetTexture(NameId name) const { return As<TextureUse>(name).texture; }
    Vector2 AreaScale(NameId name) const { return As<TextureUse>(name).scale; }
    Vector2 AreaOffset(NameId name) const { return As<TextureUse>(name).offset; }

    void Clear() { _values.clear(); }

    // For graphics devices.
    struct TextureUse {
        std::shared_ptr<Texture> texture;
        Vector2 scale{1, 1}, offset;
    };
    using Content = std::variant<float, Vector4, Matrix, TextureUse>;
    const Content* Find(NameId name) const;

private:
    Content& Slot(NameId name);
    TextureUse& Picture(NameId name);
    template <class T>
    T As(NameId name) const {
        const Content* const content = Find(name);
        const T* const value = content ? std::get_if<T>(content) : nullptr;
        return value ? *value : T{};
    }

    std::vector<std::pair<NameId, Content>> _values;  ///< a handful, so looking through them is the fastest way
};

}  // namespace Engine
