/*
 * Imitates a sound engine by keeping time and records only. Post adds an entry to _playing with
 * the moment at which it will be over, and Stop, StopAll or a newer event of the same group merely
 * mark entries as stopped. ReportEnds, a step of the Loads stage, is the one place that removes
 * entries and calls onEnded. Banks are loaded through the LoadQueue, and what happens is noted in
 * a journal of limited length.
 */
#include "engine/device/Sound.h"

#include <limits>
#include <nlohmann/json.hpp>

#include "engine/device/Files.h"
#include "engine/device/Folders.h"
#include "engine/loop/LoadQueue.h"
#include "engine/loop/Runtime.h"
#include "engine/object/ShortLived.h"
#include "engine/object/Transform.h"

namespace Engine {

namespace fs = std::filesystem;

namespace {

constexpr std::size_t LongestJournal = 4096;
// Added to any time it stays infinite, so `until` is never reached and only a stop or the loss of
// the object ends the sound.
constexpr double Endless = std::numeric_limits<double>::infinity();

}  // namespace

std::string NameOf(SoundResult result) {
    switch (result) {
        case SoundResult::Success:
            return "Success";
        case SoundResult::FileNotFound:
            return "FileNotFound";
        case SoundResult::UnknownBank:
            return "UnknownBank";
    }
    return std::to_string(int(result));
}

SoundEngine::SoundEngine(Runtime& runtime) : _runtime(runtime) {
    const auto& folders = runtime.Service<Folders>();
    _basePaths.push_back(folders.data);
    // The project file may be missing: events then last one second and have no group, and every
    // bank can be loaded.
    if (const fs::path project = folders.content / "Config/SoundProject.json"; fs::exists(project))
        runtime.Guard("reading " + project.string(), [&] { ReadProject(project); });
    runtime.AddStep(Stage::Loads, [this] { ReportEnds(); });
}

void SoundEngine::ReadProject(const fs::path& file) {
    const auto json = nlohmann::json::parse(ReadFile(file));
    // Must be read before the events, which fall back to it: with "seconds": 2 at the top, an
    // event without its own length lasts 2 seconds.
    _seconds = json.value("seconds", _seconds);
    if (json.contains("banks")) {
        // An empty list differs from a missing one: with "banks": [] no bank can be loaded,
        // without "banks" all can.
        _knownBanks.emplace();
        for (const auto& bank : json["banks"]) _knownBanks->push_back(SoundIdOf(bank.get<std::string>()));
    }
    if (!json.contains("events")) return;
    for (const auto& [name, event] : json["events"].items()) {
        const double seconds = event.value("loops", false) ? Endless : event.value("seconds", _seconds);
        // Ids ignore case, so of two names that differ only in case one replaces the other.
        _events[SoundIdOf(name)] = {name, seconds, event.value("group", std::string())};
    }
}

void SoundEngine::AddBasePath(const fs::path& folder) {
    if (std::ranges::find(_basePaths, folder) == _basePaths.end()) _basePaths.push_back(folder);
}

// Only looks whether one of the folders has such a file, without reading it. When none has, `id`
// is left untouched.
SoundResult SoundEngine::LoadPackage(const std::string& file, std::uint32_t& id) {
    std::error_code error;
    if (std::ranges::none_of(_basePaths,
                             [&](const fs::path& folder) { return fs::is_regular_file(folder / file, error); }))
        return SoundResult::FileNotFound;
    id = SoundIdOf(file);
    Note({.what = SoundRecord::What::PackageLoaded, .name = file, .id = id});
    return SoundResult::Success;
}

void SoundEngine::LoadBank(const std::string& name, BankLoaded onLoaded) {
    // The name is captured as a copy because the work runs later, when the caller's string may be
    // gone.
    _runtime.Service<LoadQueue>().Add([this, name, onLoaded = std::move(onLoaded)] {
        const std::uint32_t bank = SoundIdOf(name);
        if (_knownBanks && std::ranges::find(*_knownBanks, bank) == _knownBanks->end()) {
            onLoaded(SoundResult::UnknownBank, bank);
            return;
        }
        // Entered before the callback runs, so IsBankLoaded is already true inside it.
        _banks.insert(bank);
        Note({.what = SoundRecord::What::BankLoaded, .name = name, .id = bank});
        onLoaded(SoundResult::Success, bank);
    });
}

void SoundEngine::UnloadBank(const std::string& name) {
    const std::uint32_t bank = SoundIdOf(name);
    // Unloading a bank that is not loaded leaves no record.
    if (_banks.erase(bank) > 0) Note({.what = SoundRecord::What::BankUnloaded, .name = name, .id = bank});
}

PlayingId SoundEngine::Post(std::uint32_t event, SceneObject& object, Ended onEnded) {
    if (event == 0) return 0;
    // Counting up first makes the first id 1, which keeps 0 free for "nothing was started".
    const SoundEnd sound{++_lastPlaying, event, object};
    NotePlaying(SoundRecord::What::Posted, sound);
    // An event that the project does not list still sounds, for the default length and without a
    // group.
    Playing started{sound, {}, _runtime.Time().realNow + _seconds, std::move(onEnded)};
    if (const auto facts = _events.find(event); facts != _events.end()) {
        started.group = facts->second.group;
        started.until = _runtime.Time().realNow + facts->second.seconds;
    }
    // Runs before the new sound is added, which would otherwise stop itself. If "BM" of the group
    // "music" is posted twice on one object, the first is stopped; the same group on another
    // object sounds on. The journal shows the new sound as posted before the old one as stopped.
    for (Playing& playing : _playing)
        if (!started.group.empty() && playing.group == started.group && playing.end.object == &object) End(playing);
    _playing.push_back(std::move(started));
    return sound.playing;
}

// Only marks the sound. Its callers are looping over _playing, so nothing may be removed here. A
// second call does nothing, which keeps it to one Stopped record per sound.
void SoundEngine::End(Playing& playing) {
    if (playing.stopped) return;
    playing.stopped = true;
    NotePlaying(SoundRecord::What::Stopped, playing.end);
}

void SoundEngine::Stop(PlayingId id) {
    for (Playing& playing : _playing)
        if (playing.end.playing == id) End(playing);
}

void SoundEngine::StopAll() {
    for (Playing& playing : _playing) End(playing);
}

// A sound whose time has run out still counts as playing until ReportEnds has removed it.
bool SoundEngine::IsPlaying(PlayingId id) const {
    return std::ranges::any_of(_playing,
                               [id](const Playing& playing) { return playing.end.playing == id && !playing.stopped; });
}

void SoundEngine::ReportEnds() {
    const double now = _runtime.Time().realNow;
    // A sound is over when it was stopped, when its time has come, or when its object no longer
    // exists.
    const auto isOver = [now](const Playing& playing) {
        return playing.stopped || playing.until <= now || !playing.end.object;
    };
    if (std::ranges::none_of(_playing, isOver)) return;
    ShortLivedList<Playing> over;
    // The finished sounds leave _playing before any callback runs. A callback may call Post, which
    // adds to _playing and would upset a loop over it; what it starts is looked at in a later run.
    std::erase_if(_playing, [&](Playing& playing) {
        if (!isOver(playing)) return false;
        over.push_back(playing);
        return true;
    });
    for (const Playing& playing : over) {
        NotePlaying(SoundRecord::What::Ended, playing.end);
        _runtime.Guard("the end of a sound", [&] { playing.onEnded(playing.end); });
    }
}

// Without a living object the record keeps an empty object name and the default position; without
// a known event its name stays empty.
void SoundEngine::NotePlaying(SoundRecord::What what, const SoundEnd& sound) {
    SoundRecord record{.what = what, .id = sound.event, .playing = sound.playing};
    if (const auto facts = _events.find(sound.event); facts != _events.end()) record.name = facts->second.name;
    if (sound.object) {
        record.object = sound.object->Name();
        record.position = sound.object->GetTransform().Position();
    }
    Note(std::move(record));
}

void SoundEngine::Note(SoundRecord record) {
    // Makes room by dropping the oldest record, so the journal never grows beyond LongestJournal.
    if (_journal.size() == LongestJournal) _journal.pop_front();
    _journal.push_back(std::move(record));
}

}  // namespace Engine
