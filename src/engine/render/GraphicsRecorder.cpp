/*
 * Tracks what textures contain without drawing: a render texture holds either explicit pixels or,
 * while those are empty, one fill colour that stands for them all. Run notes the targets and lets
 * Clear and Fill change that state, and Read turns it into a picture. Orders for meshes, renderers
 * and batches leave the pixels as they are.
 */
#include "engine/render/GraphicsRecorder.h"

#include "engine/render/Picture.h"

namespace Engine {

namespace {

void FillWith(Texture& texture, Pixel pixel) {
    texture.pixels.assign(std::size_t(texture.width) * std::size_t(texture.height), pixel);
}

}  // namespace

void GraphicsRecorder::SetRecording(bool recording) {
    _recording = recording;
    _orders.clear();
}

void GraphicsRecorder::Run(const GraphicsOrder& order) {
    if (_recording) _orders.push_back(order);
    if (const auto* targets = std::get_if<RenderTargets>(&order)) _targets = *targets;
    if (const auto* clear = std::get_if<ClearTargets>(&order)) Clear(*clear);
    if (const auto* pass = std::get_if<FullScreenPass>(&order)) Fill(*pass);
}

void GraphicsRecorder::Clear(const ClearTargets& clear) {
    if (clear.to == ClearTargets::To::NoColor) return;
    const Pixel fill = ToPixel(clear.color);
    if (!_targets.colors[0]) _screen = fill;
    // Emptying the pixels is what makes the fill colour count again; left in place, the old ones
    // would hide it from Read.
    for (const auto& texture : _targets.colors)
        if (auto* target = dynamic_cast<RenderTexture*>(texture.get())) {
            target->pixels.clear();
            target->fill = fill;
        }
}

void GraphicsRecorder::Fill(const FullScreenPass& pass) {
    auto* const target = dynamic_cast<RenderTexture*>(pass.target.get());
    if (!target) return;
    if (pass.material && pass.material->GetShader()->paint) {
        // The paint function works on actual pixels, so a texture that is only a fill colour is
        // spread out first: one of 4 by 2 becomes eight equal pixels.
        if (target->pixels.empty()) FillWith(*target, target->fill);
        pass.material->GetShader()->paint(*pass.material, pass.source.get(), *target);
        return;
    }
    if (!pass.source) return;
    target->pixels.clear();
    if (!pass.source->pixels.empty())
        target->pixels = Resize(*pass.source, target->width, target->height).pixels;
    else if (const auto* source = dynamic_cast<const RenderTexture*>(pass.source.get()))
        target->fill = source->fill;
}

void GraphicsRecorder::Read(const Texture* source, int x, int y, Texture& into) {
    if (source && !source->pixels.empty()) {
        // The offset is negated because the source moves against it: its pixel (3, 2) has to land
        // on (0, 0) of the picture.
        Paste(*source, into, -x, -y);
        return;
    }
    const auto* const target = dynamic_cast<const RenderTexture*>(source);
    FillWith(into, target ? target->fill : _screen);
}

}  // namespace Engine
