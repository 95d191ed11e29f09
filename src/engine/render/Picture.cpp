/*
 * Turns JPEG and PNG bytes into textures of four bytes per pixel, textures back into PNG bytes,
 * and copies, cuts and scales pixels in memory. DecodePicture picks a decoder by the first two
 * bytes, and that decoder lives for one call. Both decoders read the header in one Do, let
 * MakeTexture check the size and allocate, and unpack the rows straight into the texture in a
 * second Do. When a library reports an error, its callback calls Leave, which jumps back to the
 * running Do, and Do throws BrokenPicture. The decoder's destructor then frees what the library
 * holds.
 */
#include "engine/render/Picture.h"

#include <jerror.h>
#include <png.h>

#include <cassert>
#include <csetjmp>
#include <cstdio>
#include <cstring>

#include <jpeglib.h>

#define STB_IMAGE_RESIZE_IMPLEMENTATION
#define STB_IMAGE_RESIZE_STATIC
#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wunused-function"
#include <stb/stb_image_resize.h>
#pragma GCC diagnostic pop

namespace Engine {

namespace {

constexpr int Channels = 4;
// The libraries read and write pixels as plain bytes in the order r, g, b, a, so Pixel must have
// no padding and no further member.
static_assert(sizeof(Pixel) == Channels);

/// The decoders leave a broken file by a jump that runs no destructors, so they are called in steps that have none.
class Decoder {
protected:
    // A jump target is valid only until the function that called setjmp returns, so each step sets
    // it anew, and a library call that may fail belongs inside a step.
    template <class Step>
    void Do(const Step& step) {
        // setjmp gives 0 at first and 1 after Leave has jumped. The exception thus starts here, in
        // a C++ frame, and need not unwind through the C library.
        if (setjmp(_start)) throw BrokenPicture(std::string("not a picture: ") + _reason);
        step();
    }
    [[noreturn]] void Leave(const char* reason) {
        // Copied, because the text may lie in a frame that the jump discards, as the one from
        // error_exit does.
        std::snprintf(_reason, sizeof _reason, "%s", reason);
        std::longjmp(_start, 1);
    }

    static constexpr std::size_t LongestSide = 8192;  ///< no device has larger textures

    static std::shared_ptr<Texture> MakeTexture(std::size_t width, std::size_t height, std::size_t mostPixels) {
        // The sides are compared first: once both are at most 8192, their product is at most
        // 67108864 and cannot overflow.
        if (std::max(width, height) > LongestSide || width * height > mostPixels)
            throw BrokenPicture("too large a picture: " + std::to_string(width) + " by " + std::to_string(height));
        auto texture = std::make_shared<Texture>(int(width), int(height));
        texture->pixels.resize(width * height);
        return texture;
    }
    /// Picture files begin at the top, textures at the bottom.
    static std::uint8_t* Row(Texture& texture, std::size_t fromTop) {
        // In a texture of height 4, row 0 from the top is stored as row 3. The libraries write a
        // whole row of width times four bytes from this address.
        return &texture.pixels[(std::size_t(texture.height) - 1 - fromTop) * std::size_t(texture.width)].r;
    }

private:
    std::jmp_buf _start;
    char _reason[JMSG_LENGTH_MAX] = "";
};

// The library's struct points to the error and progress members and back to this object, so a
// decoder must stay where it was made.
class JpegDecoder : Decoder {
public:
    // The error handlers must be in place before jpeg_create_decompress, which can already fail.
    JpegDecoder() {
        _jpeg.err = jpeg_std_error(&_errors);
        _jpeg.client_data = this;
        // The library's own error_exit would end the process; this one must not return either.
        _errors.error_exit = [](j_common_ptr jpeg) {
            char reason[JMSG_LENGTH_MAX];
            jpeg->err->format_message(jpeg, reason);
            static_cast<JpegDecoder*>(jpeg->client_data)->Leave(reason);
        };
        // Of the warnings only that of a file that is cut off counts.
        _errors.emit_message = [](j_common_ptr jpeg, int) {
            // Otherwise the library would put in an end marker itself and deliver a picture with
            // its missing part made up.
            if (jpeg->err->msg_code == JWRN_JPEG_EOF) jpeg->err->error_exit(jpeg);
        };
        // Each pass over the picture may take only a few bytes.
        _progress.progress_monitor = [](j_common_ptr jpeg) {
            constexpr int MostPasses = 100;
            if (reinterpret_cast<j_decompress_ptr>(jpeg)->input_scan_number > MostPasses)
                static_cast<JpegDecoder*>(jpeg->client_data)->Leave("it has too many passes");
        };
    }
    // Also runs after a failure. If the struct was never created, its memory manager is still null
    // and nothing is freed.
    ~JpegDecoder() { jpeg_destroy_decompress(&_jpeg); }

    std::shared_ptr<Texture> Decode(std::string_view file, std::size_t mostPixels) {
        Do([&] {
            jpeg_create_decompress(&_jpeg);
            // Set only now, because jpeg_create_decompress clears the struct except for err and
            // client_data.
            _jpeg.progress = &_progress;
            constexpr std::size_t BytesPerPixel = 16, Workspace = 1 << 20;
            // For 67108864 pixels this is 1074790400 bytes. Files with several passes make the
            // library keep coefficients of the whole picture, which count towards it.
            _jpeg.mem->max_memory_to_use = long(mostPixels * BytesPerPixel + Workspace);
            jpeg_mem_src(&_jpeg, reinterpret_cast<const unsigned char*>(file.data()), file.size());
            jpeg_read_header(&_jpeg, true);
        });
        // Between the steps, since it allocates and throws. Only the header has been read, so too
        // large a picture is refused before its pixels are unpacked.
        auto texture = MakeTexture(_jpeg.image_width, _jpeg.image_height, mostPixels);
        // Four components are inks, which the library can give as CMYK but not as RGB. They go
        // into r, g, b and a for now and are mixed below.
        const bool isForPrint = _jpeg.num_components == 4;
        _jpeg.out_color_space = isForPrint ? JCS_CMYK : JCS_EXT_RGBA;
        Do([&] {
            jpeg_start_decompress(&_jpeg);
            // jpeg_read_scanlines moves output_scanline on, which ends the loop.
            while (_jpeg.output_scanline < _jpeg.output_height) {
                JSAMPROW row = Row(*texture, _jpeg.output_scanline);
                jpeg_read_scanlines(&_jpeg, &row, 1);
            }
        });
        if (isForPrint)  // by custom with all inks inverted, the black one last
            for (Pixel& pixel : texture->pixels) {
                // Inverted, 255 means no ink, so colour and black multiply. Adding 127 rounds to
                // the nearest: ink 200 under black 128 gives 25727 / 255 = 100.
                const auto under = [black = pixel.a](int ink) { return std::uint8_t((ink * black + 127) / 255); };
                // The alpha that is left out becomes 255, replacing the black ink that was kept
                // there.
                pixel = {under(pixel.r), under(pixel.g), under(pixel.b)};
            }
        return texture;
    }

private:
    jpeg_decompress_struct _jpeg{};
    jpeg_error_mgr _errors{};
    jpeg_progress_mgr _progress{};
};

class PngDecoder : Decoder {
public:
    // Does nothing when creation failed and the pointers are still null.
    ~PngDecoder() { png_destroy_read_struct(&_png, &_info, nullptr); }

    std::shared_ptr<Texture> Decode(std::string_view file, std::size_t mostPixels) {
        _rest = file;
        Do([&] {
            _png = png_create_read_struct(
                PNG_LIBPNG_VER_STRING, this,
                [](png_structp png, png_const_charp reason) {
                    // Jumps to the decoder's own target, so libpng's jump buffer is not used.
                    static_cast<PngDecoder*>(png_get_error_ptr(png))->Leave(reason);
                },
                [](png_structp, png_const_charp) {});
            _info = _png ? png_create_info_struct(_png) : nullptr;
            if (!_info) Leave("no memory");
            png_set_read_fn(_png, this, [](png_structp png, png_bytep to, std::size_t size) {
                std::string_view& rest = static_cast<PngDecoder*>(png_get_io_ptr(png))->_rest;
                // png_error does not return, so the copy below always has enough bytes.
                if (size > rest.size()) png_error(png, "it is cut off");
                std::memcpy(to, rest.data(), size);
                rest.remove_prefix(size);
            });
            // Texts and profiles may unfold to any size.
            png_set_keep_unknown_chunks(_png, PNG_HANDLE_CHUNK_NEVER, nullptr, -1);
            // Chunks with a wrong checksum are used without a warning, both the critical and the
            // optional ones.
            png_set_crc_action(_png, PNG_CRC_QUIET_USE, PNG_CRC_QUIET_USE);
            png_read_info(_png, _info);
        });
        auto texture = MakeTexture(png_get_image_width(_png, _info), png_get_image_height(_png, _info), mostPixels);
        Do([&] {
            // Palettes, greys, 16-bit samples and pictures without alpha all become r, g, b, a, so
            // that a row fits the texture's. This must be asked for before png_read_update_info.
            png_set_expand(_png);
            png_set_strip_16(_png);
            png_set_gray_to_rgb(_png);
            png_set_add_alpha(_png, 255, PNG_FILLER_AFTER);
            // An interlaced file takes 7 passes, others 1. Each pass fills in some pixels of the
            // rows, so it must get the same rows as the one before.
            const int passes = png_set_interlace_handling(_png);
            png_read_update_info(_png, _info);
            for (int pass = 1; pass <= passes; ++pass)
                for (int y = 0; y < texture->height; ++y) {
                    // Once it has the last row, the decoder unpacks whatever follows.
                    if (pass == passes && y == texture->height - 1) _rest = _rest.substr(0, LongestSide * 16);
                    png_read_row(_png, Row(*texture, std::size_t(y)), nullptr);
                }
        });
        return texture;
    }

private:
    png_structp _png = nullptr;
    png_infop _info = nullptr;
    std::string_view _rest;  ///< what is still to be read
};

}  // namespace

// Whatever does not begin like a JPEG goes to the PNG decoder, which refuses other formats and
// empty input with BrokenPicture.
std::shared_ptr<Texture> DecodePicture(std::string_view file, std::size_t mostPixels) {
    return file.starts_with("\xFF\xD8") ? JpegDecoder().Decode(file, mostPixels)
                                        : PngDecoder().Decode(file, mostPixels);
}

std::string EncodePng(const Texture& texture, PngColors colors) {
    assert(texture.pixels.size() == std::size_t(texture.width) * std::size_t(texture.height));
    const bool hasAlpha = colors == PngColors::WithAlpha;
    std::vector<std::uint8_t> bytes;
    bytes.reserve(texture.pixels.size() * Channels);
    for (const Pixel& pixel : texture.pixels) {
        bytes.insert(bytes.end(), {pixel.r, pixel.g, pixel.b});
        if (hasAlpha) bytes.push_back(pixel.a);
    }
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = png_uint_32(texture.width);
    image.height = png_uint_32(texture.height);
    image.flags = PNG_IMAGE_FLAG_FAST;
    image.format = hasAlpha ? PNG_FORMAT_RGBA : PNG_FORMAT_RGB;
    // A negative stride tells libpng that the last row in memory is the top one. A width of 10
    // without alpha gives -30.
    const int fromBottom = -int(PNG_IMAGE_ROW_STRIDE(image));
    // An upper bound, so one write is enough; the write then sets size to the bytes used, and the
    // string is cut to that.
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
    std::string file(size, '\0');
    if (!png_image_write_to_memory(&image, file.data(), &size, false, bytes.data(), fromBottom, nullptr))
        throw std::runtime_error(std::string("Cannot make a PNG file: ") + image.message);
    file.resize(size);
    return file;
}

void Paste(const Texture& texture, Texture& into, int x, int y) {
    // Done before any return, so that a target without pixels becomes opaque black even when
    // nothing is pasted.
    into.pixels.resize(std::size_t(into.width) * std::size_t(into.height));
    into.revision.Advance();
    if (texture.pixels.empty()) return;
    // With x = -2, a texture 5 wide and a target 10 wide, columns 0 to 2 are filled from the
    // texture's columns 2 to 4.
    const int left = std::max(x, 0), right = std::min(x + texture.width, into.width);
    if (left >= right) return;
    for (int row = std::max(y, 0); row < std::min(y + texture.height, into.height); ++row)
        std::copy_n(texture.pixels.begin() + (row - y) * texture.width + left - x, right - left,
                    into.pixels.begin() + row * into.width + left);
}

// The part shrinks at the edges: x = -3 and width 8 on a texture 10 wide leave columns 0 to 4. The
// lower bounds keep a negative width or height from giving a negative size.
Texture Crop(const Texture& texture, int x, int y, int width, int height) {
    const int left = std::clamp(x, 0, texture.width), bottom = std::clamp(y, 0, texture.height);
    Texture part(std::clamp(x + width, left, texture.width) - left,
                 std::clamp(y + height, bottom, texture.height) - bottom);
    // Moves the pixel at left, bottom to the part's origin; Paste drops the rest and allocates the
    // part's pixels.
    Paste(texture, part, -left, -bottom);
    return part;
}

Texture Resize(const Texture& texture, int width, int height) {
    Texture resized(width, height);
    resized.pixels.resize(std::size_t(width) * std::size_t(height));
    // front() needs a pixel on both sides. Without a source the result stays black.
    if (texture.pixels.empty() || resized.pixels.empty()) return resized;
    // A stride of 0 means rows without gaps. Both pictures run from the bottom up, so nothing is
    // turned over.
    stbir_resize_uint8(&texture.pixels.front().r, texture.width, texture.height, 0, &resized.pixels.front().r, width,
                       height, 0, Channels);
    return resized;
}

}  // namespace Engine
