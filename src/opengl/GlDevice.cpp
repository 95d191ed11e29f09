/*
 * Carries out graphics orders one by one, with Run choosing the Do that fits. Orders for targets,
 * view and clip are only remembered; those that draw call BindTargets first, which binds as late
 * as possible and tells whether there is an area to fill. Draw and DrawReplaced choose the passes,
 * and DrawPass sets state and program for each and draws. Whatever binds another framebuffer for
 * drawing must reset _targetsAreBound, or later orders land in the wrong place.
 */
#include "opengl/GlDevice.h"

#include <fmt/format.h>

#include "engine/device/Device.h"
#include "engine/loop/Runtime.h"
#include "engine/render/Graphics.h"
#include "engine/view/Renderer.h"

namespace Engine {

namespace {

constexpr int ScreenDepthBits = 24;

PixelArea WholeOf(const Texture& texture) {
    return {0, 0, texture.width, texture.height};
}

// Takes the sign of the determinant of the upper 3x3 part. A scale of (-1, 1, 1) gives -1 and
// mirrors; (-1, -1, 1) gives 1 and is only a turn.
bool Mirrors(const Matrix& placement) {
    const auto axis = [&](std::size_t row) {
        return Vector3(placement.rows[row].x, placement.rows[row].y, placement.rows[row].z);
    };
    return Dot(axis(0), Cross(axis(1), axis(2))) < 0;
}

const std::string* FindTag(const ShaderTags& tags, std::string_view name) {
    const auto found = tags.find(name);
    return found == tags.end() ? nullptr : &found->second;
}

}  // namespace

GlDevice::GlDevice(Runtime& runtime)
    : _log(runtime.GetLog()),
      _graphics(runtime.Service<Graphics>()),
      _screenFacts(runtime.Service<Device>().screen),
      _meshes(_log),
      _shaders(_log),
      _screen(std::make_shared<RenderTexture>(0, 0, ScreenDepthBits)) {}

void GlDevice::Run(const GraphicsOrder& order) {
    std::visit([this](const auto& chosen) { Do(chosen); }, order);
}

// A change of size in the middle of a frame also ends up here, and clears what was drawn so far.
const std::shared_ptr<RenderTexture>& GlDevice::ScreenOfFrame() {
    if (_screenIsOfFrame && _screen->width == _screenFacts.width && _screen->height == _screenFacts.height)
        return _screen;
    _screenIsOfFrame = true;
    _screen->width = _screenFacts.width;
    _screen->height = _screenFacts.height;
    _textures.BindTargets({{_screen}});
    // The screen is bound alone here, which need not be what _targets asks for.
    _targetsAreBound = false;
    // glClear obeys the scissor box and the write masks, which an earlier draw may have narrowed.
    GlState::ForFilling(std::nullopt);
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
    return _screen;
}

bool GlDevice::BindTargets() {
    // Must come before the flag is read, since ScreenOfFrame may bind the screen for clearing and
    // reset it.
    const std::shared_ptr<Texture> first = _targets.colors[0] ? _targets.colors[0] : ScreenOfFrame();
    if (!std::exchange(_targetsAreBound, true)) {
        RenderTargets targets = _targets;
        targets.colors[0] = first;
        _textures.BindTargets(targets);
    }
    // Taken anew each time, as the screen keeps its object when its size changes.
    _wholeTarget = WholeOf(*first);
    const PixelArea viewport = _viewport.value_or(_wholeTarget);
    if (_wholeTarget.IsEmpty() || viewport.IsEmpty()) return false;
    glViewport(viewport.x, viewport.y, viewport.width, viewport.height);
    return true;
}

// Drops the viewport and clip of the targets before, so UseView and UseClip have to follow this
// order. The matrices of the view stay.
void GlDevice::Do(const RenderTargets& targets) {
    _targets = targets;
    _targetsAreBound = false;
    _viewport.reset();
    _clip = {};
}

void GlDevice::Do(const UseView& view) {
    _view = view;
    _viewport = PixelArea::Of(view.viewport);
}

void GlDevice::Do(const ClearTargets& clear) {
    if (!BindTargets()) return;
    // glClear pays no heed to glViewport, so the viewport has to be given as the area to fill.
    GlState::ForFilling(_viewport);
    glClearColor(clear.color.r, clear.color.g, clear.color.b, clear.color.a);
    glClear((clear.to == ClearTargets::To::NoColor ? 0 : GL_COLOR_BUFFER_BIT) |
            (clear.depth ? GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT : 0));
    if (const Material* sky = _graphics.settings.sky.get(); sky && clear.to == ClearTargets::To::Sky) {
        // The triangle of BindWholeView lies in clip space, and this placement takes its corners
        // back into the world.
        const Matrix clipToWorld = (_view.projection * _view.worldToCamera).Inverse();
        Draw(BindWholeView(), {.material = *sky, .placement = clipToWorld, .fillsView = true});
    }
}

void GlDevice::Do(const DrawMesh& draw) {
    if (!draw.mesh || !draw.material || !BindTargets()) return;
    Draw(_meshes.Bind(*draw.mesh, draw.part), {*draw.material, draw.placement, &draw.values, nullptr, draw.pass});
}

void GlDevice::Do(const DrawRenderer& draw) {
    if (!BindTargets()) return;
    _shape.Clear();
    // The shape either names a mesh or brings its own vertices. With 3 parts, part 4 becomes
    // min(4, 2) = 2. A mesh without parts gives -1, for which GlMeshes::Bind returns no corners,
    // so nothing is drawn.
    draw.renderer->FillShape(_shape, _view.worldToCamera);
    // Materials beyond the mesh's parts draw its last one again.
    const auto triangles =
        _shape.mesh
            ? _meshes.Bind(*_shape.mesh, std::min(draw.part, int(_shape.mesh->triangles.size()) - 1), _shape.copies)
            : _meshes.Bind(_shape.vertices, _shape.triangles);
    const Surface surface{*draw.material, _shape.placement, &draw.renderer->values, _shape.texture};
    if (_view.replacementShader)
        DrawReplaced(triangles, surface);
    else
        Draw(triangles, surface);
}

void GlDevice::Do(const DrawBatch& draw) {
    if (!BindTargets()) return;
    Draw(_meshes.Bind(draw.vertices, draw.triangles), {*draw.material, draw.placement, nullptr, draw.texture});
}

void GlDevice::Do(const FullScreenPass& pass) {
    if (pass.source && pass.source == pass.target) {
        // Nothing may be read while it is drawn into.
        const auto* const target = dynamic_cast<const RenderTexture*>(pass.target.get());
        const auto copy = std::make_shared<RenderTexture>(pass.source->width, pass.source->height, 0,
                                                          target ? target->format : RenderTexture::Format::Color);
        copy->filter = pass.source->filter;
        copy->wrap = pass.source->wrap;
        // Has no material, so it is a plain copy. The copy is neither source nor target of the
        // other, so the recursion ends after one level.
        Do(FullScreenPass{pass.source, copy});
        return Do(FullScreenPass{copy, pass.target, pass.material, pass.pass});
    }
    // The empty view keeps the camera's matrices and replacement shader out of the pass. Viewport
    // and clip are saved as well because the order for targets below resets them.
    auto before = std::tuple(std::move(_targets), _viewport, std::exchange(_view, {}), _clip);
    Do(RenderTargets{{pass.target}});
    if (BindTargets()) {
        if (pass.material)
            Draw(BindWholeView(),
                 {.material = *pass.material, .texture = pass.source.get(), .pass = pass.pass, .fillsView = true});
        else if (pass.source)
            Copy(*pass.source, _wholeTarget);
    }
    // The order must match the tuple above.
    std::tie(_targets, _viewport, _view, _clip) = std::move(before);
    _targetsAreBound = false;
}

// One triangle covers the whole view: its long side runs from (-1, 3) to (3, -1) through the
// corner (1, 1). Texture coordinates grow by 2 over 4 units, so they run from 0 to 1 between -1
// and 1, the part that is seen.
GlMeshes::Triangles GlDevice::BindWholeView() {
    constexpr Pixel white = ToPixel(Color::White());
    static constexpr BatchVertex corners[] = {
        {{-1, -1}, white, {0, 0}}, {{-1, 3}, white, {0, 2}}, {{3, -1}, white, {2, 0}}};
    static constexpr std::uint32_t triangle[] = {0, 1, 2};
    return _meshes.Bind(corners, triangle);
}

void GlDevice::Draw(const GlMeshes::Triangles& triangles, const Surface& surface) {
    const std::shared_ptr<const Shader> shader = surface.material.GetShader();
    if (surface.pass != AllPasses) return DrawPass(triangles, surface, shader, surface.pass);
    for (int pass = 0; pass < GlShaders::PassCount(*shader); ++pass) DrawPass(triangles, surface, shader, pass);
}

// Draws those passes of the replacement shader whose tag has the same value as that of the
// material's own shader. If the material's shader lacks the tag, no pass fits.
void GlDevice::DrawReplaced(const GlMeshes::Triangles& triangles, const Surface& surface) {
    const std::shared_ptr<const Shader>& shader = _view.replacementShader;
    const auto& own = surface.material.GetShader()->source;
    const std::string* const wanted = own ? FindTag(own->tags, _view.replacementTag) : nullptr;
    const auto fits = [&](int pass) {
        // All passes fit when no tag is asked for. A replacement without source, or with an error
        // in it, also ends here, before its list of passes is indexed.
        if (_view.replacementTag.empty() || !shader->source || !shader->source->error.empty()) return true;
        const std::string* const tag = FindTag(shader->source->passes[std::size_t(pass)].tags, _view.replacementTag);
        return wanted && tag && *wanted == *tag;
    };
    for (int pass = 0; pass < GlShaders::PassCount(*shader); ++pass)
        if (fits(pass)) DrawPass(triangles, surface, shader, pass);
}

void GlDevice::DrawPass(const GlMeshes::Triangles& triangles, const Surface& surface,
                        const std::shared_ptr<const Shader>& shader, int pass) {
    if (triangles.corners == 0) return;
    const auto [program, settings] = _shaders.Find(shader, pass, {surface.material, _graphics.values});
    using Front = GlState::Front;
    if (surface.fillsView) {
        // Only blending and colour writing are taken from the pass; its settings for depth and
        // culling are overruled.
        GlState::ForPass({.blend = settings.blend,
                          .depth = ShaderPass::Depth::Off,
                          .cull = ShaderPass::Cull::Off,
                          .writesColor = settings.writesColor},
                         _clip, Front::Clockwise);
    } else {
        // Mirroring swaps the winding of a triangle, and so does the setting, so both together
        // cancel out. Only one of the two makes counter-clockwise the front.
        const bool isTurned = _graphics.settings.facesAreInverted != Mirrors(surface.placement);
        GlState::ForPass(settings, _clip, isTurned ? Front::CounterClockwise : Front::Clockwise);
    }
    program.Use({surface.placement,
                 _view.worldToCamera,
                 _view.projection,
                 surface.texture,
                 {surface.values, &surface.material, &shader->defaults, &_graphics.values}},
                _textures);
    triangles.Draw();
}

void GlDevice::Copy(const Texture& source, const PixelArea& to) {
    _textures.BindSource(source);
    GlState::ForFilling(std::nullopt);
    // At equal sizes each pixel meets exactly one other, so nothing needs smoothing. Only a scaled
    // picture whose filter isn't Point is blended.
    const bool isSharp =
        source.filter == Texture::Filter::Point || (source.width == to.width && source.height == to.height);
    glBlitFramebuffer(0, 0, source.width, source.height, to.x, to.y, to.x + to.width, to.y + to.height,
                      GL_COLOR_BUFFER_BIT, isSharp ? GL_NEAREST : GL_LINEAR);
}

void GlDevice::Read(const Texture* source, int x, int y, Texture& into) {
    // Doesn't ask ScreenOfFrame, which could clear the very picture that is to be read.
    if (!source) source = _screen.get();
    into.pixels.resize(std::size_t(into.width) * std::size_t(into.height));
    // Advances even if nothing is read below, since the resize may have changed the pixels.
    into.revision.Advance();
    // Only the overlap is read. With x = -2, a width of 10 and a source 6 wide, columns 0 to 5
    // land in columns 2 to 7. Pixels outside the source aren't written.
    const int left = std::max(x, 0), right = std::min(x + into.width, source->width);
    const int bottom = std::max(y, 0), top = std::min(y + into.height, source->height);
    if (left >= right || bottom >= top) return;
    _textures.BindSource(*source);
    // Rows of the overlap may be shorter than those of the result, so OpenGL has to step by the
    // full width in memory.
    glPixelStorei(GL_PACK_ROW_LENGTH, into.width);
    glReadPixels(left, bottom, right - left, top - bottom, GL_RGBA, GL_UNSIGNED_BYTE,
                 &into.pixels[std::size_t(bottom - y) * std::size_t(into.width) + std::size_t(left - x)]);
}

void GlDevice::EndFrame() {
    // A frame that drew nothing to the screen still has to end black and not with the picture
    // before.
    ScreenOfFrame();
    _screenIsOfFrame = false;
    _textures.DropOrphans();
    _meshes.DropOrphans();
    const GLenum error = glGetError();
    // An error that returns in each frame is logged once, and again only after a frame with none
    // or with another.
    if (std::exchange(_lastError, error) != error && error != GL_NO_ERROR)
        _log.Write(LogLevel::Error, fmt::format("OpenGL refused an order of this frame (error {:#x})", error));
}

void GlDevice::CopyScreenToWindow() {
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    _targetsAreBound = false;
    // Reads _screen directly, because ScreenOfFrame would clear it after EndFrame. Both areas have
    // the same size, so nothing is scaled.
    Copy(*_screen, WholeOf(*_screen));
}

}  // namespace Engine
