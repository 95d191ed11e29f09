#pragma once

#include <chrono>
#include <memory>
#include <string>

#include "opengl/NoGraphics.h"

namespace Engine {

class GlDevice;
class Runtime;

/// Shows the screen in a window of the desktop: `runtime.Service<Window>()`, which throws NoGraphics when it cannot.
///
/// It opens in the size of Device::screen, larger on a large display, or maximised where the display has no room for
/// that, and Device::screen follows it from then on. Before each frame it reports mouse and keys to Input, after each
/// frame it shows the picture, at most as often as the display refreshes. While it is hidden or minimised, frames are
/// few and draw nothing. Closing it quits the runtime. Device::clipboard and Device::browser are those of the desktop.
class Window {
public:
    explicit Window(Runtime& runtime);
    ~Window();

    void SetTitle(const std::string& title);

private:
    struct Video;

    void TakeEvents();
    void FitScreen();
    bool IsHidden() const;
    void Present();
    /// Where the driver does not wait for the display itself.
    void WaitForRefresh(int refreshes);

    Runtime& _runtime;
    std::unique_ptr<Video> _video;
    GlDevice* _device = nullptr;  ///< belongs to Graphics
    int _swapInterval = 0;
    std::chrono::steady_clock::time_point _nextPicture;
    std::string _clipboard;  ///< as the desktop last had it
};

}  // namespace Engine
