#pragma once

#include <cstdint>
#include <deque>
#include <filesystem>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/maths/Vector.h"
#include "engine/object/Callback.h"
#include "engine/object/SceneObject.h"
#include "engine/object/ShortLived.h"

namespace Engine {

/// The id that the sound engine gives an event, bank or other object of this name: FNV-1 of the name in lower case.
constexpr std::uint32_t SoundIdOf(std::string_view name) {
    std::uint32_t id = 2166136261;
    for (const char letter : name) {
        id *= 16777619;
        id ^= std::uint8_t(letter >= 'A' && letter <= 'Z' ? letter + ('a' - 'A') : letter);
    }
    return id;
}

enum class SoundResult { Success, FileNotFound, UnknownBank };
std::string NameOf(SoundResult result);

/// One sounding of an event.
using PlayingId = std::uint32_t;

/// What an event's end tells.
struct SoundEnd {
    PlayingId playing = 0;
    std::uint32_t event = 0;
    Ref<SceneObject> object;
};

/// What the sound engine did, for tests and tools.
struct SoundRecord {
    enum class What { PackageLoaded, BankLoaded, BankUnloaded, Posted, Stopped, Ended };
    What what;
    std::string name;  ///< of the package or bank, or of the event when it is known
    std::uint32_t id = 0;
    PlayingId playing = 0;
    std::string object;  ///< the name of the scene object
    Vector3 position;    ///< where it was
};

/// A sound engine without a loudspeaker. It loads packages and banks, keeps what sounds where and for how long, and
/// reports ends; sounds last real time, whatever the time scale.
///
/// The content's "Config/SoundProject.json" tells what is in the sound project:
///     {"seconds": 1, "banks": ["Music"], "events": {"BM": {"loops": true, "group": "music"}, "HORN": {"seconds": 3}}}
/// `seconds` is the length of an event, at the top that of all others. One that loops sounds until it is stopped. Of
/// each group only one event sounds on an object at a time: the next one stops it, which is how an event can mean
/// silence. Without a list of banks every bank is there.
class SoundEngine {
public:
    explicit SoundEngine(Runtime& runtime);

    /// Packages are looked for in the application's data first, then in the folders added here, in order.
    void AddBasePath(const std::filesystem::path& folder);
    /// A package stays loaded; its id is that of its name.
    SoundResult LoadPackage(const std::string& file, std::uint32_t& id);

    using BankLoaded = Callback<void(SoundResult result, std::uint32_t bank)>;
    /// Reports in a later frame, also when it fails.
    void LoadBank(const std::string& name, BankLoaded onLoaded);
    void UnloadBank(const std::string& name);
    bool IsBankLoaded(std::string_view name) const { return _banks.contains(SoundIdOf(name)); }

    using Ended = Callback<void(const SoundEnd& end)>;
    /// Starts an event on an object, at whose place it sounds. Answers 0, and nothing happens, for the event 0.
    PlayingId Post(std::uint32_t event, SceneObject& object, Ended onEnded = {});
    /// The sound ends at once; its end is reported in the next frame, like that of a sound that is over.
    void Stop(PlayingId playing);
    void StopAll();
    bool IsPlaying(PlayingId playing) const;

    /// The latest records, the oldest first.
    const std::pmr::deque<SoundRecord>& Journal() const { return _journal; }
    void ClearJournal() { _journal.clear(); }

private:
    struct EventFacts {
        std::string name;
        double seconds;  ///< endless for one that loops
        std::string group;
    };
    struct Playing {
        SoundEnd end;
        std::string group;
        double until;  ///< in real seconds since the start
        Ended onEnded;
        bool stopped = false;
    };

    void ReadProject(const std::filesystem::path& file);
    void ReportEnds();
    void End(Playing& playing);
    void Note(SoundRecord record);
    void NotePlaying(SoundRecord::What what, const SoundEnd& sound);

    Runtime& _runtime;
    double _seconds = 1;
    std::map<std::uint32_t, EventFacts> _events;
    std::optional<std::vector<std::uint32_t>> _knownBanks;
    std::vector<std::filesystem::path> _basePaths;
    std::set<std::uint32_t> _banks;
    std::vector<Playing> _playing;
    PlayingId _lastPlaying = 0;
    std::pmr::deque<SoundRecord> _journal{&ShortLivedMemory()};
};

}  // namespace Engine
