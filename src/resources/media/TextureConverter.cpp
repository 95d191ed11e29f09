/*
 * Turns two TGA maps from the asset folder into PNG files with fixed names, so each run replaces
 * the last result. OnStart asks for both, and ExportTGATexture loads, changes and writes one. A
 * missing source is passed over, while one that cannot be read throws.
 */
#include "resources/media/TextureConverter.h"

#include "engine/device/Files.h"
#include "engine/device/Folders.h"
#include "engine/loop/Runtime.h"
#include "engine/render/Picture.h"
#include "resources/media/TGALoader.h"

ENGINE_COMPONENT(TextureConverter);

void TextureConverter::OnStart() {
    ExportTGATexture(TEXTURE_TYPE::ALBEDO, _albedoFilePathName);
    ExportTGATexture(TEXTURE_TYPE::MATALLIC, _metallicFilePathName);
}

bool TextureConverter::ExportTGATexture(TEXTURE_TYPE type, const std::string& filePathName) const {
    const std::filesystem::path assets = Engine::Service<Engine::Folders>().Assets();
    const std::filesystem::path source = assets / filePathName;
    if (!std::filesystem::is_regular_file(source)) return false;
    const auto texture = TGALoader::LoadTGA(source);
    ConverTexture(type, *texture);
    const char* const name = type == TEXTURE_TYPE::ALBEDO ? "albedo.png" : "metallic.png";
    Engine::ReplaceFile(assets / "PublicAssets/ToolScene/ConverTGA" / name, Engine::EncodePng(*texture));
    return true;
}

void TextureConverter::ConverTexture(TEXTURE_TYPE type, Engine::Texture& texture) const {
    for (Engine::Pixel& pixel : texture.pixels) {
        if (type == TEXTURE_TYPE::ALBEDO) {
            pixel.a = std::uint8_t(255 - pixel.a);
        } else {
            // Scales red, then raises it to the minimum. With the field defaults 0.1 and 5, red 20
            // becomes 20 / 255 * 5 = 0.39 and is stored as 100.
            const float red =
                std::max<float>(_miniMetallic, std::min(1.0f, float(pixel.r) / 255 * _powerRatioMetallic));
            // Without the clamp, a minimum above 1 would not fit the byte.
            pixel.r = std::uint8_t(std::lround(std::clamp(red, 0.0f, 1.0f) * 255));
        }
    }
}
