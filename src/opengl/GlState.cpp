/*
 * Sets OpenGL's switches for a drawing from a shader's pass and a clip, or for filling an area.
 * The state outlives each call, so the helpers also switch off what is not wanted, and nothing of
 * the drawing before leaks in. Filling needs just the masks and the scissor, since those are what
 * limit a clear.
 */
#include "opengl/GlState.h"

#include <epoxy/gl.h>

namespace Engine {

PixelArea PixelArea::Of(const Rect& rect) {
    constexpr float far = 1 << 24;
    // Limits the edge before the cast, which is undefined for floats beyond int; fmax also turns
    // NaN into -far. Halves go up: 2.5 becomes 3 and -2.5 becomes -2.
    const auto whole = [&](float edge) { return int(std::floor(std::fmin(std::fmax(edge, -far), far) + 0.5f)); };
    const int x = whole(rect.min.x), y = whole(rect.min.y);
    // The size is taken between rounded edges: 0.4 to 1.6 gives x 0 and width 2, where rounding
    // the width 1.2 would give 1.
    return {x, y, std::max(whole(rect.Max().x) - x, 0), std::max(whole(rect.Max().y) - y, 0)};
}

namespace GlState {

namespace {

void Switch(GLenum capability, bool on) {
    (on ? glEnable : glDisable)(capability);
}

void SetScissor(const std::optional<PixelArea>& area) {
    Switch(GL_SCISSOR_TEST, area.has_value());
    if (area) glScissor(area->x, area->y, area->width, area->height);
}

void SetBlend(ShaderPass::Blend blend) {
    Switch(GL_BLEND, blend != ShaderPass::Blend::Off);
    // The target's alpha tells how much of it is covered, so that a render texture can be laid over something else.
    switch (blend) {
        case ShaderPass::Blend::Off:
            return;
        case ShaderPass::Blend::Alpha:
            // Alpha has its own factors so that coverage adds up: 0.5 over 0.5 gives 0.5 + 0.5 *
            // 0.5 = 0.75.
            return glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
        case ShaderPass::Blend::Premultiplied:
            return glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
        case ShaderPass::Blend::Add:
            // Zero and one keep the target's alpha, here and for Multiply.
            return glBlendFuncSeparate(GL_ONE, GL_ONE, GL_ZERO, GL_ONE);
        case ShaderPass::Blend::Multiply:
            return glBlendFuncSeparate(GL_DST_COLOR, GL_ZERO, GL_ZERO, GL_ONE);
    }
}

void SetDepth(ShaderPass::Depth depth) {
    using enum ShaderPass::Depth;
    Switch(GL_DEPTH_TEST, depth != Off);
    // OpenGL writes no depth while the test is off, so Write keeps it on and lets every fragment
    // pass.
    glDepthFunc(depth == Write ? GL_ALWAYS : GL_LEQUAL);
    glDepthMask(depth == On || depth == Write);
}

void SetStencil(UseClip::Stencil stencil, int level) {
    using enum UseClip::Stencil;
    Switch(GL_STENCIL_TEST, stencil != Off);
    if (stencil == Off) return;
    const GLenum change = stencil == Raise ? GL_INCR : stencil == Lower ? GL_DECR : GL_KEEP;
    // Draws just where the stencil equals the level. Raise at level 0 leaves 1 inside the shape,
    // where drawing at level 1 then passes; Lower takes it back.
    glStencilFunc(GL_EQUAL, level, 0xFF);
    glStencilOp(GL_KEEP, change, change);
}

void SetColorWritten(bool written) {
    glColorMask(written, written, written, written);
}

}  // namespace

void ForPass(const ShaderPass& pass, const UseClip& clip, Front front) {
    // Raising and lowering draw a clip's shape into the stencil alone, so colour and depth stay
    // untouched.
    const bool isShape = clip.stencil == UseClip::Stencil::Raise || clip.stencil == UseClip::Stencil::Lower;
    SetColorWritten(pass.writesColor && !isShape);
    SetBlend(pass.blend);
    SetDepth(isShape ? ShaderPass::Depth::Off : pass.depth);
    SetStencil(clip.stencil, clip.level);
    SetScissor(clip.scissor ? std::optional(PixelArea::Of(*clip.scissor)) : std::nullopt);
    Switch(GL_CULL_FACE, pass.cull != ShaderPass::Cull::Off);
    glCullFace(pass.cull == ShaderPass::Cull::Front ? GL_FRONT : GL_BACK);
    glFrontFace(front == Front::Clockwise ? GL_CW : GL_CCW);
}

void ForFilling(const std::optional<PixelArea>& area) {
    SetColorWritten(true);
    glDepthMask(GL_TRUE);
    SetScissor(area);
}

}  // namespace GlState

}  // namespace Engine
