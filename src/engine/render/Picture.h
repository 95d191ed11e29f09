#pragma once

#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/render/Texture.h"

namespace Engine {

/// The bytes are no picture that can be read; the text says why.
class BrokenPicture : public std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// Reads a PNG or JPEG file, also a stranger's, of up to 8192 pixels each way. Throws BrokenPicture, also for a file
/// that has more pixels than allowed or would take more memory than they need.
std::shared_ptr<Texture> DecodePicture(std::string_view file, std::size_t mostPixels = 8192 * 8192);

enum class PngColors { WithAlpha, WithoutAlpha };
/// The bytes of a PNG file. The texture must have pixels.
std::string EncodePng(const Texture& texture, PngColors colors = PngColors::WithAlpha);

// Places are pixels from the bottom left. Parts outside the picture are left out. A texture without pixels counts as
// black; one that is pasted leaves the other as it is.
Texture Crop(const Texture& texture, int x, int y, int width, int height);
void Paste(const Texture& texture, Texture& into, int x, int y);
Texture Resize(const Texture& texture, int width, int height);

}  // namespace Engine
