/*
 * Keeps typed values in a map and mirrors them in one JSON file. The constructor loads the file
 * and adds a step that calls Save at the end of a frame. Setters change the map and mark it
 * through Change, so many changes in a frame cost one write of the whole file. The destructor
 * saves once more, for changes made after the last step.
 */
#include "engine/device/StoredSettings.h"

#include <charconv>
#include <nlohmann/json.hpp>

#include "engine/device/Files.h"
#include "engine/device/Folders.h"
#include "engine/loop/Runtime.h"

namespace Engine {

namespace fs = std::filesystem;

namespace {

// The file's groups. Floats are kept as text: JSON has no way to write those that are not finite.
constexpr const char* Integers = "integers";
constexpr const char* Floats = "floats";
constexpr const char* Texts = "texts";

constexpr std::chrono::seconds RetriesEvery{1};

// Without a precision, to_chars gives the shortest text that reads back as the same float, such as
// 0.1 for 0.1f.
std::string WriteFloat(float value) {
    char text[32];
    return {text, std::to_chars(text, std::end(text), value).ptr};
}

float ReadFloat(const std::string& text) {
    float value = 0;
    const char* const end = text.data() + text.size();
    // Trailing characters are refused too: "1.5x" stops at the x and throws, which Load treats as
    // a damaged file.
    if (std::from_chars(text.data(), end, value).ptr != end)
        throw std::invalid_argument("\"" + text + "\" is no number");
    return value;
}

}  // namespace

StoredSettings::StoredSettings(Runtime& runtime)
    : _runtime(runtime), _file(runtime.Service<Folders>().data / "Settings.json") {
    Load();
    runtime.AddStep(Stage::EndOfFrame, [this, lastTry = Clock::Duration()]() mutable {
        const Clock::Duration now = _runtime.GetClock().SinceStart();
        // After a failed write the next try waits: one that failed at 5.0 s is repeated from 6.0 s
        // on. Otherwise Save runs and returns at once when nothing has changed.
        if (_failed && now - lastTry < RetriesEvery) return;
        lastTry = now;
        Save();
    });
}

StoredSettings::~StoredSettings() {
    Save();
}

std::int32_t StoredSettings::Integer(std::string_view key, std::int32_t fallback) const {
    const auto found = _values.find(key);
    // A key that holds another kind gives the fallback as well: with the integer 3 stored,
    // Float(key, 1) returns 1.
    const auto* value = found == _values.end() ? nullptr : std::get_if<std::int32_t>(&found->second);
    return value ? *value : fallback;
}

float StoredSettings::Float(std::string_view key, float fallback) const {
    const auto found = _values.find(key);
    const auto* value = found == _values.end() ? nullptr : std::get_if<float>(&found->second);
    return value ? *value : fallback;
}

std::string StoredSettings::Text(std::string_view key, std::string_view fallback) const {
    const auto found = _values.find(key);
    const auto* value = found == _values.end() ? nullptr : std::get_if<std::string>(&found->second);
    return value ? *value : std::string(fallback);
}

// Setting an equal value again causes no write. Variants compare their kind first, so putting the
// float 1 in place of the integer 1 is a change.
void StoredSettings::Store(std::string_view key, Stored value) {
    const auto found = _values.find(key);
    if (found == _values.end())
        _values.emplace(key, std::move(value));
    else if (found->second == value)
        return;
    else
        found->second = std::move(value);
    Change();
}

void StoredSettings::Remove(std::string_view key) {
    if (const auto found = _values.find(key); found != _values.end()) {
        _values.erase(found);
        Change();
    }
}

void StoredSettings::Clear() {
    if (_values.empty()) return;
    _values.clear();
    Change();
}

void StoredSettings::Change() {
    _changed = true;
}

void StoredSettings::Load() {
    if (!fs::exists(_file)) return;
    try {
        const auto json = nlohmann::json::parse(ReadFile(_file));
        // A missing group makes at() throw, so the file counts as unreadable; Save therefore
        // writes all three, even when they are empty.
        for (const auto& [key, value] : json.at(Integers).items()) _values[key] = value.get<std::int32_t>();
        for (const auto& [key, value] : json.at(Floats).items()) _values[key] = ReadFloat(value.get<std::string>());
        for (const auto& [key, value] : json.at(Texts).items()) _values[key] = value.get<std::string>();
    } catch (const std::exception& error) {
        // Somebody else has written to it. What it holds may still be of use to people.
        fs::path kept = _file;
        kept += ".broken";
        std::error_code ignored;
        fs::rename(_file, kept, ignored);
        // What was read before the error stays in the map and is marked as changed, so that the
        // next Save writes it to a new file.
        _changed = !_values.empty();
        _runtime.GetLog().Write(LogLevel::Error, "The stored settings cannot be read and were moved to " +
                                                     kept.string() + ": " + error.what());
    }
}

void StoredSettings::Save() {
    if (!_changed) return;
    auto json = nlohmann::json{
        {Integers, nlohmann::json::object()}, {Floats, nlohmann::json::object()}, {Texts, nlohmann::json::object()}};
    for (const auto& [key, value] : _values) {
        if (const auto* integer = std::get_if<std::int32_t>(&value)) json[Integers][key] = *integer;
        if (const auto* number = std::get_if<float>(&value)) json[Floats][key] = WriteFloat(*number);
        if (const auto* text = std::get_if<std::string>(&value)) json[Texts][key] = *text;
    }
    // A text that is not UTF-8 must not keep the others from being stored.
    const auto replace = nlohmann::json::error_handler_t::replace;
    try {
        ReplaceFile(_file, json.dump(1, ' ', false, replace));
        // Reached only once the file is replaced. After an exception _changed stays set, and the
        // same values are tried again.
        _changed = _failed = false;
    } catch (const std::exception&) {
        // Only the first of several failures in a row is logged; a success clears the flag.
        if (!std::exchange(_failed, true)) _runtime.LogException("storing the settings");
    }
}

}  // namespace Engine
