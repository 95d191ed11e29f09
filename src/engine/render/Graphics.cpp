/*
 * Passes drawing orders on to the current device while remembering the render targets chosen last,
 * and lends render textures from a pool. Borrow takes a matching idle texture or makes one,
 * GiveBack puts it in the idle list stamped with the frame, and EndFrame, run in the Destruction
 * stage, drops those idle too long. EndFrame also forgets the drawings queued by DrawInFrame, so
 * they have to be queued anew for each frame.
 */
#include "engine/render/Graphics.h"

#include "engine/device/Device.h"
#include "engine/loop/Runtime.h"
#include "engine/render/GraphicsRecorder.h"

namespace Engine {

namespace {

/// Textures that nobody borrows for so long are dropped.
constexpr std::uint64_t FramesKept = 30;

}  // namespace

Graphics::Graphics(Runtime& runtime) : _runtime(runtime), _device(std::make_unique<GraphicsRecorder>()) {
    runtime.AddStep(Stage::Destruction, [this] { EndFrame(); });
}

void Graphics::Run(const GraphicsOrder& order) {
    if (const auto* targets = std::get_if<RenderTargets>(&order)) _targets = *targets;
    _device->Run(order);
}

void Graphics::Run(const CommandList& commands) {
    for (const GraphicsOrder& order : commands.orders) Run(order);
}

void Graphics::ReadPixels(int x, int y, Texture& into) const {
    // Without a first colour target this hands over null, which a device takes for the screen.
    _device->Read(_targets.colors[0].get(), x, y, into);
}

Texture Graphics::ReadScreen() const {
    const Screen& screen = _runtime.Service<Engine::Device>().screen;
    Texture picture(screen.width, screen.height);
    _device->Read(nullptr, 0, 0, picture);
    return picture;
}

void Graphics::DrawInFrame(DrawMesh drawing, int layer) {
    _drawnInFrame.push_back({std::move(drawing), layer});
}

std::shared_ptr<RenderTexture> Graphics::Borrow(int width, int height, int depthBits, RenderTexture::Format format) {
    const auto fits = [&](const Idle& idle) {
        const RenderTexture& texture = *idle.texture;
        return texture.width == width && texture.height == height && texture.depthBits == depthBits &&
               texture.format == format;
    };
    std::shared_ptr<RenderTexture> texture;
    if (const auto found = std::ranges::find_if(_idle, fits); found != _idle.end()) {
        texture = std::move(found->texture);
        _idle.erase(found);
        // Size, depth and format already match, but the last borrower may have changed these
        // three, so they go back to fixed values.
        texture->name.clear();
        texture->filter = Texture::Filter::Bilinear;
        texture->wrap = Texture::Wrap::Repeat;
    } else {
        texture = std::make_shared<RenderTexture>(width, height, depthBits, format);
    }
    texture->_lent = true;
    ++_lent;
    return texture;
}

void Graphics::GiveBack(std::shared_ptr<RenderTexture>& texture) {
    if (!texture) return;
    // Testing and clearing the flag in one step means that a second return of the same texture
    // can't enter it in the idle list twice, where two borrowers would get it at once.
    if (std::exchange(texture->_lent, false)) {
        --_lent;
        _idle.push_back({std::move(texture), _runtime.Time().frame});
    } else {
        _runtime.GetLog().Write(LogLevel::Error,
                                "The render texture \"" + texture->name + "\" was not lent, or came back before");
    }
    texture.reset();
}

void Graphics::EndFrame() {
    _drawnInFrame.clear();
    // A texture returned in frame 100 is still kept in frame 130 and dropped in frame 131. Adding
    // to `since` instead of subtracting from `now` keeps the unsigned numbers from wrapping in the
    // first frames.
    std::erase_if(_idle, [now = _runtime.Time().frame](const Idle& idle) { return idle.since + FramesKept < now; });
    _device->EndFrame();
}

}  // namespace Engine
