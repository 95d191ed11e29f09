#include "engine/render/Picture.h"

#include <cassert>
#include <cstdlib>

namespace {

/// No block that the decoder asks for may be larger: packed data can unfold far beyond the picture that it claims.
thread_local std::size_t largestDecoderBlock = 0;

}  // namespace

#define STB_IMAGE_IMPLEMENTATION
#define STB_IMAGE_STATIC
#define STBI_ONLY_PNG
#define STBI_ONLY_JPEG
#define STBI_ONLY_TGA
#define STBI_NO_STDIO
// Pictures also come from strangers: a small file must not claim all memory. No device has larger textures.
#define STBI_MAX_DIMENSIONS 8192
#define STBI_MALLOC(size) STBI_REALLOC(nullptr, size)
#define STBI_REALLOC(block, size) (std::size_t(size) <= largestDecoderBlock ? std::realloc(block, size) : nullptr)
#define STBI_FREE(block) std::free(block)
#define STB_IMAGE_WRITE_IMPLEMENTATION
#define STB_IMAGE_WRITE_STATIC
#define STBI_WRITE_NO_STDIO
#define STB_IMAGE_RESIZE_IMPLEMENTATION
#define STB_IMAGE_RESIZE_STATIC
#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wunused-function"
#include <stb/stb_image.h>
#include <stb/stb_image_resize.h>
#include <stb/stb_image_write.h>
#pragma GCC diagnostic pop

namespace Engine {

namespace {

constexpr int Channels = 4;
static_assert(sizeof(Pixel) == Channels);

/// Picture files begin at the top, textures at the bottom.
void TurnOver(std::vector<Pixel>& pixels, int width, int height) {
    for (int low = 0, high = height - 1; low < high; ++low, --high)
        std::swap_ranges(pixels.begin() + low * width, pixels.begin() + (low + 1) * width,
                         pixels.begin() + high * width);
}

}  // namespace

std::shared_ptr<Texture> DecodePicture(std::string_view file, std::size_t mostPixels) {
    int width = 0, height = 0, channels = 0;
    const auto* const bytes = reinterpret_cast<const stbi_uc*>(file.data());
    constexpr std::size_t BytesPerPixel = 16,
                          Workspace = 1 << 20;  // 16-bit channels, in a buffer that grows by doubling
    largestDecoderBlock = mostPixels * BytesPerPixel + 2 * file.size() + Workspace;
    if (stbi_info_from_memory(bytes, int(file.size()), &width, &height, &channels) &&
        std::size_t(width) * std::size_t(height) > mostPixels)
        throw BrokenPicture("too large a picture: " + std::to_string(width) + " by " + std::to_string(height));
    const std::unique_ptr<stbi_uc, void (*)(void*)> decoded(
        stbi_load_from_memory(bytes, int(file.size()), &width, &height, &channels, Channels), &stbi_image_free);
    if (!decoded) throw BrokenPicture("not a picture: " + std::string(stbi_failure_reason()));

    auto texture = std::make_shared<Texture>(width, height);
    const auto* const pixels = reinterpret_cast<const Pixel*>(decoded.get());
    texture->pixels.assign(pixels, pixels + std::size_t(width) * std::size_t(height));
    TurnOver(texture->pixels, width, height);
    return texture;
}

std::string EncodePng(const Texture& texture, PngColors colors) {
    assert(texture.pixels.size() == std::size_t(texture.width) * std::size_t(texture.height));
    std::vector<Pixel> pixels = texture.pixels;
    TurnOver(pixels, texture.width, texture.height);
    std::vector<std::uint8_t> bytes;
    const int channels = colors == PngColors::WithAlpha ? 4 : 3;
    bytes.reserve(pixels.size() * std::size_t(channels));
    for (const Pixel& pixel : pixels) {
        bytes.insert(bytes.end(), {pixel.r, pixel.g, pixel.b});
        if (colors == PngColors::WithAlpha) bytes.push_back(pixel.a);
    }
    std::string file;
    const auto append = [](void* to, void* data, int size) {
        static_cast<std::string*>(to)->append(static_cast<const char*>(data), std::size_t(size));
    };
    stbi_write_png_to_func(append, &file, texture.width, texture.height, channels, bytes.data(),
                           texture.width * channels);
    return file;
}

void Paste(const Texture& texture, Texture& into, int x, int y) {
    into.pixels.resize(std::size_t(into.width) * std::size_t(into.height));
    into.revision.Advance();
    if (texture.pixels.empty()) return;
    const int left = std::max(x, 0), right = std::min(x + texture.width, into.width);
    if (left >= right) return;
    for (int row = std::max(y, 0); row < std::min(y + texture.height, into.height); ++row)
        std::copy_n(texture.pixels.begin() + (row - y) * texture.width + left - x, right - left,
                    into.pixels.begin() + row * into.width + left);
}

Texture Crop(const Texture& texture, int x, int y, int width, int height) {
    const int left = std::clamp(x, 0, texture.width), bottom = std::clamp(y, 0, texture.height);
    Texture part(std::clamp(x + width, left, texture.width) - left,
                 std::clamp(y + height, bottom, texture.height) - bottom);
    Paste(texture, part, -left, -bottom);
    return part;
}

Texture Resize(const Texture& texture, int width, int height) {
    Texture resized(width, height);
    resized.pixels.resize(std::size_t(width) * std::size_t(height));
    if (texture.pixels.empty() || resized.pixels.empty()) return resized;
    stbir_resize_uint8(&texture.pixels.front().r, texture.width, texture.height, 0, &resized.pixels.front().r, width,
                       height, 0, Channels);
    return resized;
}

}  // namespace Engine
