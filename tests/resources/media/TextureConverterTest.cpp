/*
 * Checks the reading of TGA pictures and their conversion into PNG maps. The pictures are built in
 * memory as a header with raw pixel bytes, so each expected value can be followed from byte to
 * pixel. The converter test writes such a file into a content folder of its own and reads the
 * results back from disk.
 */
#include "resources/media/TextureConverter.h"

#include <sstream>

#include "engine/TestWorld.h"
#include "engine/render/Picture.h"
#include "resources/media/TGALoader.h"

namespace {

using Engine::Pixel;
using testing::ElementsAre;

/// A picture of one column.
std::string Tga(std::uint8_t bits, std::string pixels) {
    std::string header(18, '\0');
    header[12] = 1;
    // The height follows from the data: 6 bytes at 24 bits are 6 / 3 = 2 rows.
    header[14] = char(pixels.size() / (bits / 8));
    header[16] = char(bits);
    return header + pixels;
}

std::shared_ptr<Engine::Texture> Read(const std::string& file) {
    std::istringstream stream(file);
    return TGALoader::LoadTGA(stream);
}

TEST(TGALoaderTest, ReadsBothDepthsFromTheLowerLeft) {
    // The file holds blue, green, red, so 0A 14 1E becomes red 30, green 20, blue 10. Without an
    // alpha byte the alpha is 1.
    EXPECT_THAT(Read(Tga(24, "\x0A\x14\x1E\x01\x02\x03"))->pixels,
                ElementsAre(Pixel{30, 20, 10, 1}, Pixel{3, 2, 1, 1}));
    EXPECT_THAT(Read(Tga(32, "\x0A\x14\x1E\x28"))->pixels, ElementsAre(Pixel{30, 20, 10, 40}));
}

TEST(TGALoaderTest, RefusesWhatItCannotRead) {
    EXPECT_THROW(Read(Tga(16, "\x01\x02")), std::runtime_error);
    // The file has 18 + 4 = 22 bytes, and cutting it at 20 leaves half a pixel.
    EXPECT_THROW(Read(Tga(32, "\x01\x02\x03\x04").substr(0, 20)), std::runtime_error);
    std::string negative = Tga(24, "\x01\x02\x03");
    // This is the high byte of the width: 01 FF is -255 as a signed 16-bit number.
    negative[13] = '\xFF';
    EXPECT_THROW(Read(negative), std::runtime_error);
}

TEST(TextureConverterTest, WritesTheMapsOfAModel) {
    Engine::TestWorld world;
    world.Service<Engine::Folders>().content = world.folder.path;
    // The length is given because the pixels contain zero bytes, at which a plain literal would
    // end. The reds are 3 and 76.
    world.folder.Write("Assets/hull.tga", Tga(24, std::string("\0\0\x03\0\0\x4C", 6)));
    auto& converter = Engine::SceneObject::Create("converter").Add<TextureConverter>();
    ASSERT_TRUE(converter.ExportTGATexture(TextureConverter::TEXTURE_TYPE::MATALLIC, "hull.tga"));
    ASSERT_TRUE(converter.ExportTGATexture(TextureConverter::TEXTURE_TYPE::ALBEDO, "hull.tga"));
    EXPECT_FALSE(converter.ExportTGATexture(TextureConverter::TEXTURE_TYPE::ALBEDO, "missing.tga"));

    const auto result = [&](const char* name) {
        return Engine::DecodePicture(
                   Engine::ReadFile(world.folder.path / "Assets/PublicAssets/ToolScene/ConverTGA" / name))
            ->pixels;
    };
    // In the metallic map red 3 becomes 26 and 76 becomes 255, with alpha 1. The albedo map keeps
    // the reds and has alpha 254.
    EXPECT_THAT(result("metallic.png"), ElementsAre(Pixel{26, 0, 0, 1}, Pixel{255, 0, 0, 1}));
    EXPECT_THAT(result("albedo.png"), ElementsAre(Pixel{3, 0, 0, 254}, Pixel{76, 0, 0, 254}));
}

}  // namespace
