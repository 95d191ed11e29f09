/*
 * Fills a Device from a JSON file and carries out its few actions. The constructor chooses the
 * file, and Read walks the table Entries, where a name stands beside a function that converts the
 * JSON value through a ReadValue overload and stores it in the device. An entry that has been
 * applied is erased from the parsed JSON, so what is left at the end is a name that the table does
 * not have. Values that the file leaves out keep the defaults of the members.
 */
#include "engine/device/Device.h"

#include <cstdlib>
#include <nlohmann/json.hpp>

#include "engine/device/Files.h"
#include "engine/device/Folders.h"
#include "engine/loop/Runtime.h"

namespace Engine {

namespace {

using Json = nlohmann::json;

constexpr std::pair<Platform, const char*> Platforms[] = {{Platform::MacEditor, "MacEditor"},
                                                          {Platform::Android, "Android"},
                                                          {Platform::IOS, "iOS"},
                                                          {Platform::Windows, "Windows"},
                                                          {Platform::WindowsEditor, "WindowsEditor"}};
constexpr std::pair<Network, const char*> Networks[] = {
    {Network::None, "None"}, {Network::Cellular, "Cellular"}, {Network::Wifi, "Wifi"}};
constexpr std::pair<Screen::Orientation, const char*> Orientations[] = {
    {Screen::Orientation::Portrait, "Portrait"},
    {Screen::Orientation::PortraitUpsideDown, "PortraitUpsideDown"},
    {Screen::Orientation::LandscapeLeft, "LandscapeLeft"},
    {Screen::Orientation::LandscapeRight, "LandscapeRight"}};

// Compares the text with the names exactly, so "android" does not match "Android". When nothing
// matches, or the JSON value is no string, it throws and leaves the value as it was.
template <class T, std::size_t Count>
void ReadName(const Json& json, T& value, const std::pair<T, const char*> (&names)[Count]) {
    const auto text = json.get<std::string>();
    for (const auto& [named, name] : names) {
        if (text == name) {
            value = named;
            return;
        }
    }
    throw std::invalid_argument("\"" + text + "\" is none of the known names");
}

void ReadValue(const Json& json, Platform& value) {
    ReadName(json, value, Platforms);
}
void ReadValue(const Json& json, Network& value) {
    ReadName(json, value, Networks);
}
void ReadValue(const Json& json, Screen::Orientation& value) {
    ReadName(json, value, Orientations);
}
void ReadValue(const Json& json, Rect& value) {
    // The order is x, y, width, height: [0, 40, 1280, 640] leaves the first 40 rows free. A list
    // of fewer than four numbers throws.
    const auto [x, y, width, height] = json.get<std::array<float, 4>>();
    value = {{x, y}, {width, height}};
}
// Overload resolution prefers the plain functions above, so this takes what has none of its own:
// strings, numbers and booleans. An enum without its own overload would land here and be read as a
// number instead of a name.
template <class T>
void ReadValue(const Json& json, T& value) {
    json.get_to(value);
}

/// What the file may set, in the order in which it is applied.
struct Entry {
    // A plain pointer is enough because the functions in the table capture nothing, and it lets
    // the table be a constant.
    const char* name;
    void (*read)(const Json& json, Device& device);
};
#define DEVICE_ENTRY(member, name)                                                     \
    Entry {                                                                            \
        name, [](const Json& json, Device& device) { ReadValue(json, device.member); } \
    }
#define DEVICE_FACT(name) DEVICE_ENTRY(facts.name, #name)
// "screen" must stand before "safeArea", because Resize resets the safe area and would wipe out
// one that was read earlier. A new member of the device can be set from the file only once it has
// a line here.
constexpr Entry Entries[] = {
    DEVICE_FACT(platform),
    DEVICE_FACT(applicationVersion),
    DEVICE_FACT(applicationId),
    DEVICE_FACT(language),
    DEVICE_FACT(minutesEastOfUtc),
    DEVICE_FACT(model),
    DEVICE_FACT(uniqueId),
    DEVICE_FACT(operatingSystem),
    DEVICE_FACT(processor),
    DEVICE_FACT(processorCount),
    DEVICE_FACT(processorFrequency),
    DEVICE_FACT(memory),
    DEVICE_FACT(graphicsName),
    DEVICE_FACT(graphicsVendor),
    DEVICE_FACT(graphicsType),
    DEVICE_FACT(graphicsVersion),
    DEVICE_FACT(graphicsId),
    DEVICE_FACT(graphicsVendorId),
    DEVICE_FACT(graphicsMemory),
    DEVICE_FACT(shaderLevel),
    DEVICE_FACT(largestTexture),
    DEVICE_FACT(instancing),
    DEVICE_FACT(threadedGraphics),
    DEVICE_ENTRY(network, "network"),
    {"screen",
     [](const Json& json, Device& device) {
         // With "screen": [2400, 1080] the safe area becomes the full 2400 by 1080, until a
         // "safeArea" further down the table narrows it.
         const auto [width, height] = json.get<std::array<int, 2>>();
         device.screen.Resize(width, height);
     }},
    DEVICE_ENTRY(screen.dotsPerInch, "dotsPerInch"),
    DEVICE_ENTRY(screen.orientation, "orientation"),
    DEVICE_ENTRY(screen.safeArea, "safeArea"),
};
#undef DEVICE_FACT
#undef DEVICE_ENTRY

// Changes the device entry by entry, so when a value throws, those before it in the table are
// already applied and those after it are not.
void Read(const std::filesystem::path& file, Device& device) {
    Json json = Json::parse(ReadFile(file));
    for (const Entry& entry : Entries) {
        const auto found = json.find(entry.name);
        if (found == json.end()) continue;
        try {
            entry.read(*found, device);
        } catch (const std::exception& error) {
            // The JSON library's message does not tell which setting was meant, so the file and
            // the entry are put in front.
            throw std::runtime_error(file.string() + ": " + entry.name + ": " + error.what());
        }
        json.erase(found);
    }
    // Catches misspelt names, which would otherwise be ignored silently. By now the known entries
    // have all been applied; only the first unknown name is reported.
    if (!json.empty()) throw std::runtime_error(file.string() + ": there is no \"" + json.begin().key() + "\"");
}

}  // namespace

std::string NameOf(Platform platform) {
    for (const auto& [named, name] : Platforms)
        if (named == platform) return name;
    // A number without a name can come from a cast: Platform(5) gives "5".
    return std::to_string(int(platform));
}

// Discards an earlier safe area, so whoever wants notches must set it after the size. The
// orientation stays as it is, even if width and height change places.
void Screen::Resize(int newWidth, int newHeight) {
    width = newWidth;
    height = newHeight;
    safeArea = {{0, 0}, {float(newWidth), float(newHeight)}};
}

Device::Device(Runtime& runtime) {
    const char* const named = std::getenv("BOWSPRIT_DEVICE");
    const auto file = named ? std::filesystem::path(named) : runtime.Service<Folders>().content / "Config/Device.json";
    // The default file may be missing, and the defaults then stand. A file that the variable names
    // is read without that check, so that its absence throws inside Guard instead of passing
    // unnoticed.
    if (named || std::filesystem::exists(file)) runtime.Guard("reading the device's facts", [&] { Read(file, *this); });
}

// The address is recorded before the callbacks run, so it is in openedPages even without a browser
// or when a callback throws.
void Device::OpenPage(const std::string& address) {
    openedPages.push_back(address);
    if (browser) browser(address);
    if (onPageOpened) onPageOpened(address);
}

}  // namespace Engine
