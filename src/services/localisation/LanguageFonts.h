#pragma once

#include <functional>
#include <memory>

namespace Engine {
class Material;
class SdfFont;
class SdfText;
}  // namespace Engine

/// The font of the player's language and its materials; a service of the runtime. The localisation fills it in. What is
/// missing, or gives nothing, leaves a text as it is.
struct LanguageFonts {
    std::function<std::shared_ptr<Engine::SdfFont>()> getCurrentLanguageSDF;
    std::function<std::shared_ptr<Engine::Material>()> getCurrentLanguageOutlineMaterial;
    std::function<std::shared_ptr<Engine::Material>()> getCurrentLanguageShadowMaterial;

    /// Gives a text the font, and the material of the same kind as its present one.
    void Dress(Engine::SdfText& text) const;
};
