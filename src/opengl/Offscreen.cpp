#include "opengl/Offscreen.h"

#include "engine/loop/Runtime.h"
#include "engine/render/Graphics.h"
#include "opengl/GlDevice.h"

// Keeps the macros of the X headers out.
#define EGL_NO_X11
#include <epoxy/egl.h>

namespace Engine {

namespace {

struct EglContext {
    EGLDisplay display;
    EGLContext context;
};

EglContext OpenEglContext() {
    // Epoxy ends the process when it is asked for a function that no driver has.
    if (!epoxy_has_egl() || !epoxy_has_egl_extension(EGL_NO_DISPLAY, "EGL_MESA_platform_surfaceless"))
        throw NoGraphics("There is no EGL driver that draws without a display (package libegl-mesa0)");
    EGLDisplay display = eglGetPlatformDisplayEXT(EGL_PLATFORM_SURFACELESS_MESA, nullptr, nullptr);
    if (display == EGL_NO_DISPLAY || !eglInitialize(display, nullptr, nullptr) || !eglBindAPI(EGL_OPENGL_API))
        throw NoGraphics("The EGL driver does not start (package libgl1-mesa-dri)");
    // clang-format off
    constexpr EGLint wishes[] = {EGL_CONTEXT_MAJOR_VERSION, 3, EGL_CONTEXT_MINOR_VERSION, 3,
                                 EGL_CONTEXT_OPENGL_PROFILE_MASK, EGL_CONTEXT_OPENGL_CORE_PROFILE_BIT, EGL_NONE};
    // clang-format on
    EGLContext context = eglCreateContext(display, EGL_NO_CONFIG_KHR, EGL_NO_CONTEXT, wishes);
    if (context == EGL_NO_CONTEXT) throw NoGraphics("The graphics driver has no OpenGL 3.3");
    return {display, context};
}

}  // namespace

void DrawOffscreen(Runtime& runtime) {
    // Starting the driver takes longer than most pictures, so one context serves all runtimes of the process.
    static const EglContext egl = OpenEglContext();
    if (!eglMakeCurrent(egl.display, EGL_NO_SURFACE, EGL_NO_SURFACE, egl.context))
        throw NoGraphics("The graphics driver cannot draw without a surface");
    runtime.Service<Graphics>().SetDevice(std::make_unique<GlDevice>(runtime));
}

}  // namespace Engine
