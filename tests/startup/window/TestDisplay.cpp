#include "startup/window/TestDisplay.h"

#include <signal.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <memory>
#include <span>
#include <stdexcept>

// Last, and compiled apart from the tests: they define plain words such as None as macros.
#include <X11/Xlib.h>
#include <X11/Xutil.h>

namespace {

std::unique_ptr<Display, int (*)(Display*)> Connect() {
    Display* const display = XOpenDisplay(nullptr);
    if (!display) throw std::runtime_error("The test's display does not answer");
    return {display, &XCloseDisplay};
}

}  // namespace

// When a window closes, SDL unloads the drivers of the display, and what they have kept looks like a leak that no
// suppression can name. So the sanitizer looks for none in this program, nor in the clients that it starts.
extern "C" int __lsan_is_turned_off() {
    return 1;
}

TestDisplay::TestDisplay(int width, int height) {
    setenv("LSAN_OPTIONS", "detect_leaks=0", 1);
    // The server finds a free number, and writes it to the pipe when it is ready.
    int ends[2];
    if (pipe(ends) != 0) throw std::runtime_error("There is no pipe for Xvfb");
    const std::string written = std::to_string(ends[1]);
    const std::string size = std::to_string(width) + "x" + std::to_string(height) + "x24";
    _server = fork();
    if (_server == 0) {
        prctl(PR_SET_PDEATHSIG, SIGTERM);
        execlp("Xvfb", "Xvfb", "-displayfd", written.c_str(), "-screen", "0", size.c_str(), "-nolisten", "tcp",
               "-noreset", nullptr);
        _exit(1);
    }
    close(ends[1]);
    std::string name = ":";
    for (char digit; read(ends[0], &digit, 1) == 1 && digit != '\n';) name += digit;
    close(ends[0]);
    if (name == ":") throw std::runtime_error("Xvfb does not start");
    setenv("DISPLAY", name.c_str(), 1);
    setenv("SDL_VIDEODRIVER", "x11", 1);
}

TestDisplay::~TestDisplay() {
    unsetenv("DISPLAY");
    unsetenv("SDL_VIDEODRIVER");
    kill(_server, SIGTERM);
    waitpid(_server, nullptr, 0);
}

bool TestDisplay::Do(const std::string& commands) {
    return std::system(("timeout 60 xdotool " + commands + " >/dev/null").c_str()) == 0;
}

unsigned long TestDisplay::ColorAt(int x, int y) {
    const auto display = Connect();
    XImage* const image = XGetImage(display.get(), DefaultRootWindow(display.get()), x, y, 1, 1, AllPlanes, ZPixmap);
    const unsigned long color = XGetPixel(image, 0, 0) & 0xFFFFFF;
    XDestroyImage(image);
    return color;
}

void TestDisplay::CloseWindows() {
    const auto display = Connect();
    Window root = 0, parent = 0, *windows = nullptr;
    unsigned count = 0;
    XQueryTree(display.get(), DefaultRootWindow(display.get()), &root, &parent, &windows, &count);
    for (const Window window : std::span(windows, count)) {
        XEvent event{};
        event.xclient = {.type = ClientMessage,
                         .window = window,
                         .message_type = XInternAtom(display.get(), "WM_PROTOCOLS", False),
                         .format = 32};
        event.xclient.data.l[0] = long(XInternAtom(display.get(), "WM_DELETE_WINDOW", False));
        XSendEvent(display.get(), window, False, NoEventMask, &event);
    }
    XFree(windows);
}
