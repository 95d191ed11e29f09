#pragma once

#include <sys/types.h>

#include <string>

/// An X display of its own, on which the windows of this process and of its children open while it lives. It has no
/// window manager.
class TestDisplay {
public:
    /// Throws std::runtime_error when Xvfb does not start.
    explicit TestDisplay(int width = 1280, int height = 800);
    ~TestDisplay();
    TestDisplay(const TestDisplay&) = delete;
    TestDisplay& operator=(const TestDisplay&) = delete;

    /// Real events of mouse and keyboard, in the words of xdotool. Answers whether it has succeeded.
    static bool Do(const std::string& commands);
    /// The colour that the display shows there, as 0xRRGGBB; y runs down.
    static unsigned long ColorAt(int x, int y);
    /// Asks all windows to close, as a window manager does.
    static void CloseWindows();

private:
    pid_t _server = 0;
};
