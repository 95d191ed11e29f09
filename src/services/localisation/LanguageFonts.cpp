/*
 * Puts the language's font on a text through getters that may be unset, and picks the outline or
 * shadow material by a word in the present material's name.
 */
#include "services/localisation/LanguageFonts.h"

#include "engine/ui/Text.h"

void LanguageFonts::Dress(Engine::SdfText& text) const {
    const auto font = getCurrentLanguageSDF ? getCurrentLanguageSDF() : nullptr;
    if (!font) return;
    const std::string style = text.GetMaterial() ? text.GetMaterial()->name : std::string();
    text.SetFont(font);
    // Here nullptr becomes an empty function, which is tested before the call.
    const auto& getMaterial = style.find("Outline") != std::string::npos  ? getCurrentLanguageOutlineMaterial
                              : style.find("Shadow") != std::string::npos ? getCurrentLanguageShadowMaterial
                                                                          : nullptr;
    if (const auto material = getMaterial ? getMaterial() : nullptr) text.SetMaterial(material);
}
