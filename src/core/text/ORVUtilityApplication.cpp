/*
 * Answers questions about the running program and its surroundings: version, platform, help page,
 * error texts, build time and an object's place in the scene. Device facts and text callbacks are
 * fetched from the runtime's services on each call, so nothing is stored between calls. Absent
 * text callbacks lead to a fallback, while an unknown platform or an unreadable program file
 * throws.
 */
#include <array>
#include <fstream>

#include "core/text/ORVUtility.h"
#include "core/text/ParseInteger.h"
#include "engine/device/Device.h"
#include "engine/loop/Runtime.h"
#include "engine/object/SceneObject.h"

namespace ORVUtility {

std::string GetErrorCodeDescription(EErrorCode errorCode) {
    // The callback may be unset, or may know no description for this code; both cases end in the
    // text with the bare number.
    const auto& describe = Engine::Service<TextSources>().errorCodeDescription;
    const std::optional<std::string> description = describe ? describe(errorCode) : std::nullopt;
    return description ? *description : "unknown error code: " + std::to_string(std::int32_t(errorCode));
}

ApplicationVersion ConvertToVersion(std::string_view ver) {
    ApplicationVersion version;
    // Takes one part per turn, so "2.14.3" gives 2, 14 and 3. A part that is no number becomes 0,
    // and text after a third dot is ignored. With fewer dots the loop ends early and leaves the
    // later parts as ApplicationVersion initialises them.
    for (std::int32_t* const part : {&version.major, &version.minor, &version.patch}) {
        const std::size_t end = ver.find('.');
        *part = Core::ParseInteger<std::int32_t>(ver.substr(0, end)).value_or(0);
        if (end == ver.npos) break;
        ver.remove_prefix(end + 1);
    }
    return version;
}

ApplicationVersion GetApplicationVersion() {
    return ConvertToVersion(Engine::Service<Engine::Device>().facts.applicationVersion);
}

RuntimePlatform GetRuntimePlatform() {
    switch (Engine::Service<Engine::Device>().facts.platform) {
        case Engine::Platform::MacEditor:
            return RuntimePlatform::MacEditor;
        case Engine::Platform::Android:
            return RuntimePlatform::Android;
        case Engine::Platform::IOS:
            return RuntimePlatform::IOSPlayer;
        case Engine::Platform::Windows:
            return RuntimePlatform::WindowsPlayer;
        case Engine::Platform::WindowsEditor:
            return RuntimePlatform::WindowsEditor;
    }
    throw std::logic_error("The device runs on an unknown platform");
}

std::string GetHelpURL() {
    const TextSources& sources = Engine::Service<TextSources>();
    const bool isEnglish = sources.currentLanguageCode && sources.currentLanguageCode() == "en";
    // Both choices are members of the same service, so the reference stays valid and copies no
    // function.
    const auto& getUrl = isEnglish ? sources.getLivechatURL : sources.getServiceURL;
    return getUrl ? getUrl() : std::string();
}

Core::DateTime GetLinkerTime(const std::string& assembly) {
    std::ifstream file(assembly, std::ios::binary);
    std::array<char, 2048> bytes;
    file.read(bytes.data(), bytes.size());
    // A file shorter than the buffer also ends the read in a failed state, so only a real read
    // error or an empty result counts. A file that could not be opened yields zero bytes and lands
    // here too.
    if (file.bad() || file.gcount() == 0) throw std::runtime_error("Cannot read the program file " + assembly);
    const std::string_view head(bytes.data(), std::size_t(file.gcount()));
    const auto numberAt = [&](std::size_t place) {
        if (place + 4 > head.size()) throw std::runtime_error("There is no Windows program in " + assembly);
        std::uint32_t number = 0;
        // Runs from the last byte to the first because the number is stored with its lowest byte
        // first: 80 00 00 00 gives 128.
        for (std::size_t i = 4; i-- > 0;) number = number << 8 | std::uint8_t(head[place + i]);
        return number;
    };
    // In a Windows program, offset 60 holds the position of the PE header, and the link time
    // stands 8 bytes into that header. Both must lie within the bytes read above, or numberAt
    // throws.
    const std::size_t header = numberAt(60);
    // The stamp counts seconds in UTC; the fixed shift gives the time at UTC+8, whatever zone the
    // device is in.
    return Core::DateTime::FromUnixSeconds(numberAt(header + 8)) + std::chrono::hours(8);
}

std::string PathOfSceneObject(const Engine::SceneObject& go) {
    std::string path = go.Name();
    // Climbs to the root and puts each parent in front, so the outermost name comes first, as in
    // "Root/Panel/Button".
    for (const Engine::SceneObject* parent = go.Parent(); parent; parent = parent->Parent())
        path = parent->Name() + "/" + path;
    return path;
}

}  // namespace ORVUtility
