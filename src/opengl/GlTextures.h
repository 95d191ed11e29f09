#pragma once

#include "engine/render/GraphicsOrder.h"
#include "opengl/DeviceCopies.h"
#include "opengl/GlObject.h"

namespace Engine {

/// The device's textures: uploads them when they are new or changed, and binds them to be sampled, drawn into or read.
class GlTextures {
public:
    /// A compared depth texture tells whether a given depth is the nearer one.
    enum class Reading { Plain, Compared };

    GlTextures();

    /// For a sampler of this unit; white for null.
    void BindSampled(int unit, const Texture* texture, Reading reading);
    /// As the framebuffer that is drawn into. There must be a colour or a depth texture.
    void BindTargets(const RenderTargets& targets);
    /// As the framebuffer that is read.
    void BindSource(const Texture& texture);

    void DropOrphans() { _copies.DropOrphans(); }
    std::size_t Count() const { return _copies.Size(); }

private:
    struct Copy {
        GlTexture name;
        std::optional<GlRenderbuffer> depth;
        int width = 0, height = 0;
        /// With the anisoLevel.
        std::optional<std::tuple<Texture::Filter, Texture::Wrap, Reading, int>> sampling;
        bool hasMipmaps = false;
    };

    /// May bind it to the active unit.
    Copy& UpToDate(const Texture& texture);
    static void Upload(const Texture& texture, Copy& copy);
    void AttachDepth(const Texture& texture);

    DeviceCopies<Copy> _copies;
    GlFramebuffer _drawn, _read;
    const float _highestAnisoLevel;
    Texture _white{1, 1};
};

}  // namespace Engine
