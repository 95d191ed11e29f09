/*
 * Keeps a copy on the device for each texture and binds it to be sampled, drawn into or read. All
 * three ways pass through UpToDate, which uploads first when the copy is stale or its size
 * differs. What is drawn into a render texture lives in the copy, and an upload replaces it.
 * Sampling settings, mipmaps and depth buffers are added to a copy when a binding first needs
 * them.
 */
#include "opengl/GlTextures.h"

#include "engine/render/FloatTexture.h"

namespace Engine {

namespace {

using Format = RenderTexture::Format;

Format FormatOf(const Texture& texture) {
    const auto* const target = dynamic_cast<const RenderTexture*>(&texture);
    return target ? target->format : Format::Color;
}

// Works on the texture bound to the active unit, so it must be bound before.
void SetSampling(Texture::Filter filter, Texture::Wrap wrap, GlTextures::Reading reading) {
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE,
                    reading == GlTextures::Reading::Compared ? GL_COMPARE_REF_TO_TEXTURE : GL_NONE);
    // Magnifying knows no mipmaps, so Trilinear counts as linear here and differs in the filter
    // for minifying.
    const GLint near = filter == Texture::Filter::Point ? GL_NEAREST : GL_LINEAR;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, near);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER,
                    filter == Texture::Filter::Trilinear ? GL_LINEAR_MIPMAP_LINEAR : near);
    for (const GLenum axis : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
        glTexParameteri(GL_TEXTURE_2D, axis, wrap == Texture::Wrap::Repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE);
}

/// 1 where the driver does not know such samples.
float HighestAnisoLevel() {
    GLfloat highest = 1;
    if (epoxy_has_gl_extension("GL_EXT_texture_filter_anisotropic"))
        glGetFloatv(GL_MAX_TEXTURE_MAX_ANISOTROPY_EXT, &highest);
    return highest;
}

}  // namespace

// Asks the driver and makes framebuffers, so a context must be current by now.
GlTextures::GlTextures() : _highestAnisoLevel(HighestAnisoLevel()) {
    _white.pixels = {{255, 255, 255, 255}};
}

GlTextures::Copy& GlTextures::UpToDate(const Texture& texture) {
    const auto [copy, isStale] = _copies.Find(texture.revision);
    if (isStale || copy.width != texture.width || copy.height != texture.height) Upload(texture, copy);
    return copy;
}

void GlTextures::Upload(const Texture& texture, Copy& copy) {
    copy.width = texture.width;
    copy.height = texture.height;
    // The new image fills level 0 alone, so smaller levels have to be made again. The depth buffer
    // goes too, as it may have the old size; AttachDepth makes another.
    copy.hasMipmaps = false;
    copy.depth.reset();
    // OpenGL gets at least 1 by 1, while the copy notes the size as given. Noting the raised one
    // would make UpToDate upload a texture of width 0 each time.
    const int width = std::max(texture.width, 1), height = std::max(texture.height, 1);
    glBindTexture(GL_TEXTURE_2D, copy.name);
    const Format format = FormatOf(texture);
    if (format == Format::Depth) {
        // A null pointer reserves the storage without filling it.
        glTexImage2D(GL_TEXTURE_2D, 0, GL_DEPTH24_STENCIL8, width, height, 0, GL_DEPTH_STENCIL, GL_UNSIGNED_INT_24_8,
                     nullptr);
        return;
    }
    // A table whose colours do not match its size goes on to the path for plain pixels, as the
    // driver would read past its end.
    if (const auto* const table = dynamic_cast<const FloatTexture*>(&texture);
        table && std::ssize(table->colors) == width * height) {
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA16F, width, height, 0, GL_RGBA, GL_FLOAT, table->colors.data());
        return;
    }
    // Stays empty when the texture has a pixel for each place. Otherwise it holds one colour
    // throughout, a render texture's fill or the default Pixel.
    std::vector<Pixel> plain;
    if (const std::size_t count = std::size_t(width) * std::size_t(height); texture.pixels.size() != count) {
        const auto* const target = dynamic_cast<const RenderTexture*>(&texture);
        plain.assign(count, target ? target->fill : Pixel());
    }
    glTexImage2D(GL_TEXTURE_2D, 0, format == Format::HalfFloat ? GL_RGBA16F : GL_RGBA8, width, height, 0, GL_RGBA,
                 GL_UNSIGNED_BYTE, (plain.empty() ? texture.pixels : plain).data());
}

void GlTextures::BindSampled(int unit, const Texture* texture, Reading reading) {
    if (!texture) texture = &_white;
    // Chosen before UpToDate, whose upload binds to the active unit and would otherwise push out
    // another unit's texture.
    glActiveTexture(GLenum(GL_TEXTURE0 + unit));
    Copy& copy = UpToDate(*texture);
    // Needed even after UpToDate, which binds nothing when the copy is current.
    glBindTexture(GL_TEXTURE_2D, copy.name);
    // These settings belong to the texture, not to the unit, so they are sent again just when they
    // differ from the last ones.
    if (const std::tuple sampling(texture->filter, texture->wrap, reading, texture->anisoLevel);
        copy.sampling != sampling) {
        copy.sampling = sampling;
        SetSampling(texture->filter, texture->wrap, reading);
        if (_highestAnisoLevel > 1)
            glTexParameterf(GL_TEXTURE_2D, GL_TEXTURE_MAX_ANISOTROPY_EXT,
                            std::clamp(float(texture->anisoLevel), 1.0f, _highestAnisoLevel));
    }
    // The exchange sets the flag and answers its old value, so the levels are made once, until an
    // upload or BindTargets clears it.
    if (texture->filter == Texture::Filter::Trilinear && !std::exchange(copy.hasMipmaps, true))
        glGenerateMipmap(GL_TEXTURE_2D);
}

void GlTextures::BindTargets(const RenderTargets& targets) {
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, _drawn);
    // Without a depth texture the first colour stands in: with its own depth buffer, or as the
    // depth itself if that is its format.
    const Texture* depth = targets.depth ? targets.depth.get() : targets.colors[0].get();
    std::array<GLenum, std::tuple_size_v<decltype(targets.colors)>> buffers{};
    for (std::size_t i = 0; i < buffers.size(); ++i) {
        const auto attachment = GLenum(GL_COLOR_ATTACHMENT0 + i);
        GLuint name = 0;
        if (const Texture* texture = targets.colors[i].get(); texture && FormatOf(*texture) != Format::Depth) {
            Copy& copy = UpToDate(*texture);
            // The drawing to come makes the smaller levels outdated.
            copy.hasMipmaps = false;
            name = copy.name;
        }
        // The same framebuffer serves all targets, so an unused place must be given 0, or the
        // texture of earlier targets would stay attached.
        glFramebufferTexture2D(GL_DRAW_FRAMEBUFFER, attachment, GL_TEXTURE_2D, name, 0);
        buffers[i] = name ? attachment : GL_NONE;
    }
    glDrawBuffers(GLsizei(buffers.size()), buffers.data());
    AttachDepth(*depth);
}

void GlTextures::AttachDepth(const Texture& texture) {
    Copy& copy = UpToDate(texture);
    const auto* const target = dynamic_cast<const RenderTexture*>(&texture);
    if (target && target->format == Format::Depth) {
        glFramebufferTexture2D(GL_DRAW_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_TEXTURE_2D, copy.name, 0);
        return;
    }
    // Made on first need and kept with the copy, so the depth lasts from one binding to the next.
    if (target && target->depthBits > 0 && !copy.depth) {
        glBindRenderbuffer(GL_RENDERBUFFER, copy.depth.emplace());
        glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8, std::max(texture.width, 1),
                              std::max(texture.height, 1));
    }
    // Zero detaches the depth that earlier targets left.
    glFramebufferRenderbuffer(GL_DRAW_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER,
                              copy.depth ? GLuint(*copy.depth) : 0);
}

// Reading has a framebuffer of its own, so the targets bound for drawing stay as they are.
void GlTextures::BindSource(const Texture& texture) {
    glBindFramebuffer(GL_READ_FRAMEBUFFER, _read);
    glFramebufferTexture2D(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, UpToDate(texture).name, 0);
}

}  // namespace Engine
