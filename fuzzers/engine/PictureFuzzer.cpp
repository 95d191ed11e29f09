// Reads broken pictures. Whatever is accepted must come back whole from a file of our own.
#include "../Fuzzing.h"
#include "engine/render/Picture.h"

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    std::shared_ptr<Engine::Texture> picture;
    try {
        picture = Engine::DecodePicture(AsText(data, size), 256 * 256);
    } catch (const Engine::BrokenPicture&) {
        return 0;
    }
    Require(Engine::DecodePicture(Engine::EncodePng(*picture))->pixels == picture->pixels);
    return 0;
}
