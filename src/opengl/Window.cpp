#include "opengl/Window.h"

#include <SDL2/SDL.h>

#include <thread>

#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/loop/Runtime.h"
#include "engine/render/Graphics.h"
#include "engine/render/GraphicsRecorder.h"
#include "engine/view/Cameras.h"
#include "opengl/GlDevice.h"
#include "opengl/WindowInput.h"

namespace Engine {

namespace {

constexpr int UsualRefreshRate = 60;
/// The interface shrinks with the window. Below this its texts are hard to read, so only a small display gets less.
constexpr int LeastWidth = 960, LeastHeight = 540;
/// The display for which Device::screen is meant. On a larger one the window opens larger.
constexpr float UsualWidth = 1920, UsualHeight = 1080;
/// What the frame around the window takes of the display's height, at most.
constexpr int FrameHeight = 50;
/// Between two frames that nobody sees. The connection needs them.
constexpr int HiddenRefreshes = 6;

[[noreturn]] void ThrowVideoError(const std::string& what) {
    throw NoGraphics(what + " (" + SDL_GetError() + ")");
}

struct VideoDriver {
    VideoDriver() {
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
        SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
        SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
        if (SDL_Init(SDL_INIT_VIDEO) != 0) ThrowVideoError("There is no display");
    }
    ~VideoDriver() { SDL_Quit(); }
};

/// Only pages: what a server sends must not open files or start programs.
void ShowInBrowser(const std::string& address) {
    if (address.starts_with("https://") || address.starts_with("http://")) SDL_OpenURL(address.c_str());
}

}  // namespace

struct Window::Video {
    explicit Video(const Screen& screen) {
        // Without a display SDL takes a driver whose windows nobody sees.
        const std::string_view name = SDL_GetCurrentVideoDriver();
        if (name == "offscreen" || name == "dummy") throw NoGraphics("There is no display");
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
        for (const SDL_GLattr part : {SDL_GL_RED_SIZE, SDL_GL_GREEN_SIZE, SDL_GL_BLUE_SIZE})
            SDL_GL_SetAttribute(part, 8);
        SDL_Rect room;  // without panels
        if (SDL_GetDisplayUsableBounds(0, &room) != 0) ThrowVideoError("There is no display");
        const float scale = std::max(std::min(float(room.w) / UsualWidth, float(room.h) / UsualHeight), 1.f);
        const int width = int(float(screen.width) * scale), height = int(float(screen.height) * scale);
        const bool fits = width <= room.w && height <= room.h - FrameHeight;
        window.reset(SDL_CreateWindow(
            "", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, std::min(width, room.w), std::min(height, room.h),
            SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI | (fits ? 0 : SDL_WINDOW_MAXIMIZED)));
        if (!window) ThrowVideoError("The display has no OpenGL");
        SDL_SetWindowMinimumSize(window.get(), std::min(LeastWidth, room.w),
                                 std::min(LeastHeight, room.h - FrameHeight));
        context.reset(SDL_GL_CreateContext(window.get()));
        if (!context) ThrowVideoError("The display has no OpenGL 3.3");
    }

    VideoDriver driver;
    std::unique_ptr<SDL_Window, void (*)(SDL_Window*)> window{nullptr, &SDL_DestroyWindow};
    std::unique_ptr<void, void (*)(SDL_GLContext)> context{nullptr, &SDL_GL_DeleteContext};
};

Window::Window(Runtime& runtime)
    : _runtime(runtime), _video(std::make_unique<Video>(runtime.Service<Device>().screen)) {
    auto device = std::make_unique<GlDevice>(runtime);
    _device = device.get();
    runtime.Service<Graphics>().SetDevice(std::move(device));
    runtime.Service<Input>();
    runtime.Service<Device>().browser = &ShowInBrowser;
    FitScreen();
    runtime.AddStep(Stage::Clocks, [this] { TakeEvents(); });
    runtime.AddStep(Stage::Destruction, [this] { Present(); });
}

Window::~Window() {
    _runtime.Service<Device>().browser = nullptr;
    // The device must end before its context.
    _runtime.Service<Graphics>().SetDevice(std::make_unique<GraphicsRecorder>());
}

void Window::SetTitle(const std::string& title) {
    SDL_SetWindowTitle(_video->window.get(), title.c_str());
}

void Window::TakeEvents() {
    Device& device = _runtime.Service<Device>();
    if (device.clipboard != _clipboard) SDL_SetClipboardText(device.clipboard.c_str());
    for (SDL_Event event; SDL_PollEvent(&event);) {
        if (event.type == SDL_QUIT) _runtime.Quit();
        if (event.type == SDL_WINDOWEVENT && event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) FitScreen();
        // Asking may have to wait for another program, so it is done only when it counts.
        if (MayPaste(event))
            device.clipboard = std::unique_ptr<char, void (*)(void*)>(SDL_GetClipboardText(), &SDL_free).get();
        ReportToInput(event, *_video->window, _runtime.Service<Input>());
    }
    _clipboard = device.clipboard;
    _runtime.Service<Cameras>().isResting = IsHidden();
}

bool Window::IsHidden() const {
    return (SDL_GetWindowFlags(_video->window.get()) & (SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN)) != 0;
}

void Window::FitScreen() {
    int width = 0, height = 0;
    SDL_GL_GetDrawableSize(_video->window.get(), &width, &height);
    Screen& screen = _runtime.Service<Device>().screen;
    if (width != screen.width || height != screen.height) screen.Resize(width, height);
}

void Window::Present() {
    SDL_Window* const window = _video->window.get();
    // Never without waiting: pictures would tear.
    const int refreshes = std::max(_runtime.Service<Graphics>().settings.framesPerRefresh, 1);
    if (std::exchange(_swapInterval, refreshes) != refreshes) SDL_GL_SetSwapInterval(refreshes);
    if (IsHidden()) return WaitForRefresh(std::max(refreshes, HiddenRefreshes));
    _device->CopyScreenToWindow();
    SDL_GL_SwapWindow(window);
    WaitForRefresh(refreshes);
}

void Window::WaitForRefresh(int refreshes) {
    SDL_DisplayMode mode{};
    SDL_GetCurrentDisplayMode(SDL_GetWindowDisplayIndex(_video->window.get()), &mode);
    // The rate is rounded. With one more, a driver that waits always does so for longer than this.
    const int rate = (mode.refresh_rate > 0 ? mode.refresh_rate : UsualRefreshRate) + 1;
    const auto period = std::chrono::nanoseconds(std::chrono::seconds(refreshes)) / rate;
    _nextPicture = std::max(_nextPicture + period, std::chrono::steady_clock::now());
    std::this_thread::sleep_until(_nextPicture);
}

}  // namespace Engine
