/*
 * Fills SystemFacts from three sources: the C++ runtime for cores, sysconf for memory and the
 * current OpenGL context for graphics. The two small readers turn OpenGL's answers into a string
 * or an int, and DescribeMachine enters each of them by the same rule.
 */
#include "opengl/Machine.h"

#include <epoxy/gl.h>
#include <unistd.h>

#include <thread>

#include "engine/device/Device.h"

namespace Engine {

namespace {

std::string DriverText(GLenum name) {
    const GLubyte* const text = glGetString(name);
    // glGetString gives null on an error, from which a std::string must not be built.
    return text ? reinterpret_cast<const char*>(text) : "";
}

int DriverNumber(GLenum name) {
    GLint number = 0;
    glGetIntegerv(name, &number);
    return number;
}

bool DrawsOnProcessor(std::string_view renderer) {
    return std::ranges::any_of(std::array{"llvmpipe", "softpipe", "SwiftShader", "Software Rasterizer"},
                               [&](const char* sign) { return renderer.find(sign) != renderer.npos; });
}

}  // namespace

void DescribeMachine(SystemFacts& facts) {
    const SystemFacts usual;
    const auto enter = [&]<class T>(T SystemFacts::*fact, T value) {
        // A fact counts as unset while it equals its default, so one set on purpose to the default
        // is replaced too.
        if (facts.*fact == usual.*fact) facts.*fact = std::move(value);
    };
    enter(&SystemFacts::processorCount, int(std::thread::hardware_concurrency()));
    // Bytes become MiB: 4194304 pages of 4096 bytes give 16384.
    enter(&SystemFacts::memory, int(sysconf(_SC_PHYS_PAGES) * sysconf(_SC_PAGESIZE) >> 20));
    enter(&SystemFacts::graphicsName, DriverText(GL_RENDERER));
    enter(&SystemFacts::graphicsVendor, DriverText(GL_VENDOR));
    enter(&SystemFacts::graphicsVersion, DriverText(GL_VERSION));
    enter(&SystemFacts::graphicsType, std::string("OpenGLCore"));
    enter(&SystemFacts::largestTexture, DriverNumber(GL_MAX_TEXTURE_SIZE));
    // The NVX figure is in KiB, so the shift by 10 makes MiB: 8388608 becomes 8192. With neither
    // branch the fact stays as it came.
    if (DrawsOnProcessor(DriverText(GL_RENDERER)))
        enter(&SystemFacts::graphicsMemory, 0);
    else if (epoxy_has_gl_extension("GL_NVX_gpu_memory_info"))
        enter(&SystemFacts::graphicsMemory, DriverNumber(GL_GPU_MEMORY_INFO_TOTAL_AVAILABLE_MEMORY_NVX) >> 10);
}

}  // namespace Engine
