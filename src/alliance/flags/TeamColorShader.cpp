/*
 * Paints a flag pixel by pixel on the processor, as the paint function of the team colour shader.
 * Each of the material's three textures is first cut and stretched to the target's size, so that
 * one index fits them all. The dyed mask then goes over the shape, and the icon over both.
 */
#include "alliance/flags/TeamColorShader.h"

#include "engine/loop/Runtime.h"
#include "engine/render/Material.h"
#include "engine/render/Picture.h"

namespace {

/// The area of one of the material's textures in the size of the target; clear when there is none.
std::vector<Engine::Pixel> LayerOfFlag(const Engine::Material& material, Engine::NameId name,
                                       const Engine::Texture& target) {
    const auto texture = material.GetTexture(name);
    // Zero alpha makes a missing mask or icon leave what is below it unchanged.
    if (!texture || texture->pixels.empty()) return std::vector(target.pixels.size(), Engine::Pixel{0, 0, 0, 0});
    const Engine::Vector2 whole{float(texture->width), float(texture->height)};
    // Offset and scale are fractions of the texture: 0.25 and 0.5 of 256 pixels cut 128 pixels
    // from 64 on.
    const Engine::Vector2 corner = material.AreaOffset(name) * whole, size = material.AreaScale(name) * whole;
    const auto round = [](float pixels) { return int(std::lround(pixels)); };
    Engine::Texture area = Engine::Crop(*texture, round(corner.x), round(corner.y), round(size.x), round(size.y));
    if (area.width != target.width || area.height != target.height)
        area = Engine::Resize(area, target.width, target.height);
    return std::move(area.pixels);
}

/// The same as the shader's file.
void PaintTeamColor(const Engine::Material& material, const Engine::Texture*, Engine::Texture& target) {
    const auto shape = LayerOfFlag(material, "_ShapeTex", target), mask = LayerOfFlag(material, "_MaskTex", target),
               icon = LayerOfFlag(material, "_IconTex", target);
    const Engine::Pixel dye = Engine::ToPixel(material.GetColor("_Color") * material.Number("_multiple"));
    // Adding 127 rounds the division to the nearest: 200 over 0 with cover 128 gives 25727 / 255,
    // so 100.
    const auto mix = [](int below, int above, int cover) {
        return (below * (255 - cover) + above * cover + 127) / 255;
    };
    for (std::size_t i = 0; i < target.pixels.size(); ++i) {
        const auto compose = [&](std::uint8_t Engine::Pixel::*part) {
            // Over black the inner mix is just mask times dye.
            const int cloth = mix(shape[i].*part, mix(0, mask[i].*part, dye.*part), mask[i].a);
            return std::uint8_t(mix(cloth, icon[i].*part, icon[i].a));
        };
        // Alpha is the shape's alone, so the icon cannot show outside the outline.
        target.pixels[i] = {compose(&Engine::Pixel::r), compose(&Engine::Pixel::g), compose(&Engine::Pixel::b),
                            shape[i].a};
    }
}

}  // namespace

std::shared_ptr<Engine::Shader> TeamColorShader() {
    const auto& shader = Engine::Service<Engine::Shaders>().Find("Custom/TeamColor");
    shader->paint = &PaintTeamColor;
    return shader;
}
