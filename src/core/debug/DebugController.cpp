/*
 * Carries the log settings of scene data into the static Debug interface. Enabling the component
 * pushes them all in turn; later each operation pushes its own part again. Filter packs are handed
 * over as shared pointers, while colours and the time and tag switches go as copies, so a change
 * to those shows only after their operation runs.
 */
#include "core/debug/DebugController.h"

#include <cmath>
#include <stdexcept>

#include "engine/object/ComponentClass.h"

namespace Utility::Log {

using CommonUtility::Debug;
using CommonUtility::LogTag;

ENGINE_COMPONENT(DebugController);

namespace {

// Read and Write both walk this table, so a flag has the same name in both directions.
constexpr std::pair<const char*, std::atomic<bool> VisiblePack::*> Flags[] = {{"Info", &VisiblePack::Info},
                                                                              {"Warning", &VisiblePack::Warning},
                                                                              {"Error", &VisiblePack::Error},
                                                                              {"Exception", &VisiblePack::Exception}};

template <class Value>
void Add(Core::OrderedMap<std::string, Value>& table, const std::string& tag, Value value) {
    if (!table.try_emplace(tag, std::move(value)).second)
        throw std::invalid_argument("Two log settings have the tag \"" + tag + "\"");
}

}  // namespace

Engine::Value VisiblePackField::Read() const {
    Engine::Value::Map flags;
    for (const auto& [name, flag] : Flags) flags.emplace(name, Engine::Value((*_pack.*flag).load()));
    return Engine::Value(std::move(flags));
}

void VisiblePackField::Write(const Engine::Value& value) {
    const auto* flags = value.As<Engine::Value::Map>();
    if (!flags) throw Engine::WrongValue(value, "the flags of a log filter");
    // A new pack is filled and swapped in last, so a wrong value leaves the old one whole. Flags
    // left out stay true. Whoever shares the former pack keeps it until the new one is handed
    // over.
    const auto pack = VisiblePack::All();
    std::size_t known = 0;
    for (const auto& [name, flag] : Flags) {
        const auto found = flags->find(name);
        if (found == flags->end()) continue;
        *pack.*flag = Engine::FromValue<bool>(found->second);
        ++known;
    }
    // With {"Info": false, "Debug": true} only one flag of two is known, so this throws.
    if (known != flags->size()) throw Engine::WrongValue("a log filter has a flag that is unknown");
    _pack = pack;
}

void DebugController::OnEnabled() {
    ShowLogChange();
    SetVisibility();
    SetTagColor();
    SetShowTime();
    SetShowTagString();
}

void DebugController::ShowLogChange() {
    Debug::SetAllLogVisible(_isShowLog.Get());
}

void DebugController::SetVisibility() {
    // An empty list leaves the log's tag filters as they are instead of clearing them.
    if (_list.Empty()) return;
    Debug::TagPacks packs;
    for (const auto& setting : _list)
        Add<CommonUtility::VisiblePackPtr>(packs, setting->tagName, setting->visible.Get());
    Debug::SetTagVisible(packs);
}

void DebugController::SetTagColor() {
    // Rounds to the nearest whole part: 0.5 gives 127.5, hence 128.
    const auto part = [](float share) { return std::int16_t(std::lround(share * 255)); };
    auto colors = std::make_shared<Debug::TagColors>();
    for (const auto& setting : _list) {
        if (!setting->tagColor) continue;
        const Engine::Color& color = setting->color;
        Add(*colors, setting->tagName,
            CommonUtility::LogColor{part(color.r), part(color.g), part(color.b), part(color.a)});
    }
    if (!colors->empty()) Debug::SetTagColor(std::move(colors));
}

void DebugController::SetShowTime() {
    Debug::SetTimeVisible(_isShowTime);
}

void DebugController::SetShowTagString() {
    Debug::SetTagStringVisible(_isShowTagString);
}

void DebugController::SetShowLogs(std::shared_ptr<VisiblePack> pack) {
    // Read before the pack is moved away. The OFF line must go out under the old filter, since the
    // new one would hide it, and the ON line under the new one.
    const bool showsInfo = pack->Info;
    if (!showsInfo) Debug::LogFormat("Show Log OFF", LogTag::System);
    _isShowLog.Share(std::move(pack));
    ShowLogChange();
    if (showsInfo) Debug::LogFormat("Show Log ON", LogTag::System);
}

}  // namespace Utility::Log
