/*
 * Converts the settings of a pass to and from a generic value. Null becomes an empty value and
 * comes back as null.
 */
#include "render/post/IPostEffectData.h"

#include "render/post/ColorGradingPostEffectData.h"
#include "render/post/PostEffectFXAAData.h"
#include "render/post/PostEffectSTDBloomData.h"

namespace Engine {

Value Convert<std::shared_ptr<IPostEffectData>>::To(const std::shared_ptr<IPostEffectData>& data) {
    return data ? Value(DataPtr(data)) : Value();
}

std::shared_ptr<IPostEffectData> Convert<std::shared_ptr<IPostEffectData>>::From(const Value& value) {
    if (value.IsNothing()) return nullptr;
    // An object that is already loaded is taken as it is. One of another kind falls through to the
    // throw.
    if (const auto* const data = value.As<DataPtr>())
        if (auto settings = std::dynamic_pointer_cast<IPostEffectData>(*data)) return settings;
    // Exactly one entry is allowed, because its key picks the type to read; an unknown key also
    // ends in the throw.
    if (const auto* const group = value.As<Value::Map>(); group && group->size() == 1) {
        const auto& [kind, settings] = *group->begin();
        if (kind == "StdBloom") return FromValue<std::shared_ptr<PostEffectSTDBloomData>>(settings);
        if (kind == "ColorGrading") return FromValue<std::shared_ptr<ColorGradingPostEffectData>>(settings);
        if (kind == "FXAA") return FromValue<std::shared_ptr<PostEffectFXAAData>>(settings);
    }
    throw WrongValue(value, "the settings of one pass under its name: StdBloom, ColorGrading or FXAA");
}

}  // namespace Engine
