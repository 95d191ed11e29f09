/*
 * Writes the record behind an open tile window to the log, one line for each member, between a
 * start and an end line. Both dump functions get their tile from ShownTile and stop without a word
 * if there is none. They then copy the record and send its members through WriteMember, mostly by
 * macros that take the printed name from the code itself.
 */
#include "tools/console/panel/TileDump.h"

#include "app/CommonNames.h"
#include "core/types/Format.h"
#include "engine/loop/Runtime.h"
#include "protocol/messages/WorldMap.h"
#include "tables/world/WorldBuildingSettings.h"
#include "ui/windows/UIManager.h"
#include "views/tiles/TileWindow.h"
#include "world/map/TileInfo.h"

namespace {

void WriteLine(const std::string& line) {
    Engine::Runtime::Current().GetLog().Write(Engine::LogLevel::Info, line);
}

void WriteMember(const char* kind, const char* name, const Core::Argument& value) {
    WriteLine(Core::Format("{0} name: {1} value: {2}", kind, name, value));
}

template <class Enum>
requires std::is_enum_v<Enum> std::string TextOfState(Enum value) {
    // The choice is made at compile time, so EnumText is not instantiated for an enum without
    // names; such a value is written as its number.
    if constexpr (Core::NamedEnum<Enum>)
        return Core::EnumText(value);
    else
        return std::to_string(int(value));
}

const TileInfo* ShownTile(UIName window) {
    const UIManager& windows = *UIManager::Instance();
    if (!windows.IsShow(window)) return nullptr;
    // The cast gives null for a window that shows no tile as well as for a missing one, so callers
    // have a single null to test.
    const auto* const component = dynamic_cast<const TileWindow*>(windows.GetUI(window));
    return component ? component->CurrentTileInfo() : nullptr;
}

void WriteFrame(const char* record, const char* place) {
    WriteLine(Core::Format("{0} {1} {2}", record, place, std::string(49, '=')));
}

// A template, because the guild building and the capital are separate types that share these two
// members. A row that was not found is written as 0 and not dereferenced.
template <class Building>
void WriteRows(const Building& record) {
    WriteMember("field", "BuildingSetting", record.BuildingSetting ? record.BuildingSetting->WorldBuildingID : 0);
    WriteMember("field", "BuildingLevelSetting",
                record.BuildingLevelSetting ? record.BuildingLevelSetting->WorldBuildingLevelID : 0);
}

}  // namespace

// Needs a local variable called record. DUMP_FIELD(Hp) with 500 in it writes "field name: Hp
// value: 500", so renaming a member renames it in the log too.
#define DUMP_FIELD(name) WriteMember("field", #name, record.name)
// The same for members that are worked out by a call, which the log marks as "property".
#define DUMP_PROPERTY(name) WriteMember("property", #name, record.name())

void DumpGuildBuilding(UIName window) {
    const TileInfo* const tile = ShownTile(window);
    if (!tile) return;
    // A copy on the stack, so it does not depend on the tile while the lines are written.
    const GuildBuildingTileInfo record = tile->GuildBuildingTileInfo();
    WriteFrame("BuildingTapUIInfo", "start");
    DUMP_FIELD(AreaObjId);
    DUMP_FIELD(BuildingId);
    DUMP_FIELD(GuildId);
    DUMP_FIELD(GuildName);
    DUMP_FIELD(Hp);
    DUMP_FIELD(Level);
    DUMP_FIELD(IsActive);
    DUMP_FIELD(State);
    DUMP_FIELD(StateStartTime);
    DUMP_FIELD(StateDuration);
    DUMP_FIELD(ReinforcingAmount);
    DUMP_FIELD(Speed);
    WriteRows(record);
    // The capital's dump has no space rows, so these two stay outside WriteRows.
    WriteMember("field", "SpaceSetting", record.SpaceSetting ? record.SpaceSetting->WorldBuildingID : 0);
    WriteMember("field", "SpaceLevelSetting",
                record.SpaceLevelSetting ? record.SpaceLevelSetting->WorldBuildingLevelID : 0);
    // Of a list only the length is written, not its entries.
    WriteMember("field", "WeaponEffects", record.WeaponEffects.size());
    DUMP_PROPERTY(PassedTime);
    DUMP_PROPERTY(RestTime);
    DUMP_PROPERTY(RestHp);
    DUMP_PROPERTY(RestHpPercentage);
    DUMP_PROPERTY(CompleteTime);
    DUMP_PROPERTY(IsStrategicBase);
    DUMP_PROPERTY(WillBurnToBreak);
    WriteFrame("BuildingTapUIInfo", "end");
}

void DumpCapital(UIName window) {
    const TileInfo* const tile = ShownTile(window);
    if (!tile) return;
    const CapitalTileInfo record = tile->CapitalTileInfo();
    WriteFrame("CapitalInfo", "start");
    DUMP_FIELD(AreaObjId);
    DUMP_FIELD(Level);
    DUMP_FIELD(Name);
    DUMP_FIELD(GuildId);
    DUMP_FIELD(GuildName);
    // States pass through TextOfState, which turns the enum into a string before it is formatted.
    WriteMember("field", "State", TextOfState(record.State));
    DUMP_FIELD(DueTime);
    DUMP_FIELD(PowerTowerState);
    WriteMember("field", "GateState", TextOfState(record.GateState));
    DUMP_FIELD(PlayerId);
    DUMP_FIELD(PlayerLevel);
    WriteMember("field", "PowerTowers", record.PowerTowers.size());
    WriteMember("field", "WeaponEffects", record.WeaponEffects.size());
    WriteRows(record);
    DUMP_PROPERTY(StateRestTime);
    WriteFrame("CapitalInfo", "end");
}
