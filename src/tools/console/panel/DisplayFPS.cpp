/*
 * Keeps a smoothed frame time and, at intervals of _printFPSTime, turns it into a text that is
 * shared by the displays through a runtime service. OnFrame does the timing and shows the text,
 * Print makes it anew, and AppendExtendString adds further lines, which a subclass can replace.
 */
#include "tools/console/panel/DisplayFPS.h"

#include "core/types/Format.h"
#include "engine/device/Device.h"
#include "engine/loop/Runtime.h"
#include "engine/object/ComponentClass.h"
#include "engine/render/Graphics.h"
#include "engine/template/Operations.h"
#include "engine/ui/Text.h"
#include "services/settings/GameConfig.h"

ENGINE_COMPONENT(DisplayFPS);
ENGINE_OPERATION(DisplayFPS, OnChangeCheckState);

namespace {

/// One text for all displays, since they write to the same place. The last one to make it anew wins.
struct PrintedFrameTime {
    std::string text;
};

}  // namespace

void DisplayFPS::OnChangeCheckState(bool) {}

void DisplayFPS::OnStart() {
    label->SetColor(_textColor);
    // The first text waits a whole interval, since the mean starts at 0 and needs some frames to
    // come near the real frame time.
    _restPrintFpsTime = _printFPSTime;
}

void DisplayFPS::OnFrame() {
    const float delta = GetRuntime().Time().delta;
    // Each frame moves the mean a tenth of the way: from 0, two frames of 20 ms give 2 ms and then
    // 3.8 ms.
    _deltaTime += (delta - _deltaTime) * 0.1f;
    // The countdown also runs while the display is off, so a display switched on after that prints
    // at once if its time is up.
    _restPrintFpsTime = std::max(0.0f, _restPrintFpsTime - delta);
    label->SetEnabled(_ShowDebugInfo);
    if (!_ShowDebugInfo) return;
    if (_restPrintFpsTime <= 0) {
        _restPrintFpsTime = _printFPSTime;
        Print();
    }
    // Set in each frame, because another display may have made the shared text anew.
    label->SetText(GetRuntime().Service<PrintedFrameTime>().text);
}

void DisplayFPS::Print() {
    label->SetFontSize(GetRuntime().Service<Engine::Device>().screen.height * 5 / 100);
    std::string& text = GetRuntime().Service<PrintedFrameTime>().text;
    // A mean of 0.02 seconds gives "20.0 ms (50 fps)".
    text = Core::Format("{0:0.0} ms ({1:0} fps)", _deltaTime * 1000, 1 / _deltaTime);
    if (!_onlyShowFPS) AppendExtendString(text);
}

void DisplayFPS::AppendExtendString(std::string& text) const {
    const Engine::SystemFacts& facts = GetRuntime().Service<Engine::Device>().facts;
    const auto append = [&text](const char* name, const Core::Argument& value) {
        text += Core::Format("\n{0}:{1}", name, value);
    };
    append("QualityLevel", GameConfig::CurrentQuality());
    append("globalMaximumLOD", GetRuntime().Service<Engine::Graphics>().settings.shaderDetail);
    append("graphicsDeviceID", facts.graphicsId);
    append("graphicsDeviceName", facts.graphicsName);
    append("graphicsDeviceType", facts.graphicsType);
    append("graphicsDeviceVersion", facts.graphicsVersion);
    append("graphicsDeviceVendor", facts.graphicsVendor);
    append("graphicsDeviceVendorID", facts.graphicsVendorId);
    append("graphicsShaderLevel", facts.shaderLevel);
    append("maxTextureSize", facts.largestTexture);
    append("systemMemorySize", facts.memory);
    append("graphicMemorySize", facts.graphicsMemory);
    append("SupportMultiThreaded", facts.threadedGraphics);
}
