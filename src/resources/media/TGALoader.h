#pragma once

#include <filesystem>
#include <iosfwd>
#include <memory>

#include "engine/render/Texture.h"

/// Reads TGA pictures without packing, colour map and text, as the designers' maps are. Alpha is taken as it stands in
/// the file, and the first pixel is the lower left one, whatever the header says.
class TGALoader {
public:
    // Throw std::runtime_error when it is no such picture.
    static std::shared_ptr<Engine::Texture> LoadTGA(const std::filesystem::path& fileName);
    static std::shared_ptr<Engine::Texture> LoadTGA(std::istream& stream);
};
