/*
 * Reads a TGA picture in two steps: the 18 header bytes for size and depth, then the pixels row by
 * row in file order. Read throws when the stream ends before its buffer is full, so a cut-off file
 * gives no texture.
 */
#include "resources/media/TGALoader.h"

#include <fstream>

namespace {

constexpr int HeaderSize = 18;
constexpr int SizePosition = 12;

void Read(std::istream& stream, std::span<std::uint8_t> into) {
    if (!stream.read(reinterpret_cast<char*>(into.data()), std::streamsize(into.size())))
        throw std::runtime_error("TGA texture ends too early.");
}

}  // namespace

std::shared_ptr<Engine::Texture> TGALoader::LoadTGA(const std::filesystem::path& fileName) {
    std::ifstream file(fileName, std::ios::binary);
    if (!file) throw std::runtime_error("Cannot read " + fileName.string());
    return LoadTGA(file);
}

std::shared_ptr<Engine::Texture> TGALoader::LoadTGA(std::istream& stream) {
    std::array<std::uint8_t, HeaderSize> header;
    Read(stream, header);
    const auto size = [&header](int position) {
        // Low byte first: 0 and 4 give 4 << 8 = 1024. From 32768 on the result is negative, and
        // the size check below turns it away.
        return std::int16_t(header[std::size_t(position)] | header[std::size_t(position) + 1] << 8);
    };
    const int width = size(SizePosition), height = size(SizePosition + 2), bits = header[SizePosition + 4];
    if (bits != 32 && bits != 24) throw std::runtime_error("TGA texture had non 32/24 bit depth.");
    if (width <= 0 || height <= 0) throw std::runtime_error("TGA texture has no size.");

    auto texture = std::make_shared<Engine::Texture>(width, height);
    std::vector<std::uint8_t> row(std::size_t(width * bits / 8));
    for (int y = 0; y < height; ++y) {
        Read(stream, row);
        for (std::size_t i = 0; i < row.size(); i += std::size_t(bits / 8)) {
            const std::uint8_t alpha = bits == 32 ? row[i + 3] : 1;
            // The file has blue, green, red, so the bytes are taken in reverse.
            texture->pixels.push_back({row[i + 2], row[i + 1], row[i], alpha});
        }
    }
    return texture;
}
