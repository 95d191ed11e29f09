#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "engine/maths/Geometry.h"

namespace Engine {

class Runtime;

/// Where the application runs. Data files name platforms by these numbers.
enum class Platform { MacEditor = 0, Android = 1, IOS = 2, Windows = 3, WindowsEditor = 7 };
/// "Android", "iOS", "Windows" and so on.
std::string NameOf(Platform platform);

/// What the device and the installed application tell about themselves.
struct SystemFacts {
    Platform platform = Platform::Android;
    std::string applicationVersion = "1.0.0";
    std::string applicationId = "bowsprit.client";  ///< the name of the installed package
    std::string language = "English";
    int minutesEastOfUtc = 0;  ///< the device's time zone
    std::string model = "Bowsprit Headless";
    std::string uniqueId = "00000000000000000000000000000000";
    std::string operatingSystem = "Android 13";
    std::string processor = "ARM64";
    int processorCount = 8;
    int processorFrequency = 2400;  ///< MHz
    int memory = 8192;              ///< MB
    std::string graphicsName = "Recorder";
    std::string graphicsVendor = "Bowsprit";
    std::string graphicsType = "OpenGLES3";
    std::string graphicsVersion = "OpenGL ES 3.2";
    int graphicsId = 0;
    int graphicsVendorId = 0;
    int graphicsMemory = 2048;  ///< MB
    int shaderLevel = 50;       ///< 30 is shader model 3.0
    int largestTexture = 8192;
    bool instancing = true;
    bool threadedGraphics = true;
};

struct Screen {
    enum class Orientation { Portrait, PortraitUpsideDown, LandscapeLeft, LandscapeRight };

    int width = 1280, height = 720;
    float dotsPerInch = 326;
    Orientation orientation = Orientation::LandscapeLeft;
    /// In pixels: what notches and rounded corners leave free.
    Rect safeArea{{0, 0}, {1280, 720}};
    /// Seconds without a touch until the screen goes dark.
    int sleepTimeout = SystemSleepTimeout;

    static constexpr int NeverSleep = -1;
    static constexpr int SystemSleepTimeout = -2;  ///< as the device's settings say

    /// A new size without notches.
    void Resize(int newWidth, int newHeight);
};

enum class Network { None, Cellular, Wifi };

/// The device as the application sees it: what it tells about itself, its screen and its small services.
///
/// Facts, screen and network come from the content's "Config/Device.json" or the file that BOWSPRIT_DEVICE names;
/// what the file leaves out is a strong phone. Tests and tools may change everything here at any time.
class Device {
public:
    explicit Device(Runtime& runtime);

    SystemFacts facts;
    Screen screen;
    Network network = Network::Wifi;
    std::string clipboard;

    /// Shows a web page or another address in the device's browser.
    void OpenPage(const std::string& address);
    /// All that were shown, for tests.
    std::vector<std::string> openedPages;
    /// A device without a display has none.
    std::function<void(const std::string& address)> browser;
    /// For telling the player the address: nobody knows whether the browser has really opened.
    std::function<void(const std::string& address)> onPageOpened;
};

}  // namespace Engine
