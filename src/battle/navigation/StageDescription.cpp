/*
 * Converts the description of a battlefield between JSON text and StageDataInfo, in both
 * directions. For reading, the text is parsed once and wrapped in a DescribedValue, and small
 * functions each turn one kind of entry into its record. For writing, matching functions build a
 * tree that keeps its keys in the order in which they were added, and the tree is dumped at the
 * end. A field that is to survive a round trip needs the same key in both halves.
 */
#include "battle/navigation/StageDescription.h"

#include <nlohmann/json.hpp>

#include "core/text/DescribedValue.h"
#include "core/types/Format.h"

namespace {

using BattleField::Utility::Vector3;

using DescribedValue = Core::DescribedValue<nlohmann::json>;

// All three coordinates are required, unlike the keys of the top level.
Vector3 ReadVector(const DescribedValue& vector) {
    return {vector["x"].Float(), vector["y"].Float(), vector["z"].Float()};
}

GameLogic::UnitBattleInfo::UnitStaticSetting GenerateSingleData(const DescribedValue& unit) {
    const int force = unit["force"].Rounded();
    // Checked before the cast, which would accept other numbers too. The camp later serves as an
    // index into the table of units, so a force of 2 has to be stopped here.
    if (force != 0 && force != 1) unit["force"].Refuse("is no camp");
    // The last member is the same text for each unit; a unitName in the description is not read.
    return {unit["sequence"].Rounded(),   GameLogic::CampType(force),   unit["slotId"].Rounded(),
            ReadVector(unit["position"]), ReadVector(unit["rotation"]), "大西瓜"};
}

// Only InvokeEventValue may be absent, and then counts as 0; the other three keys are required.
GameLogic::EventListenerInfo ReadListener(const DescribedValue& listener) {
    const std::optional<DescribedValue> value = listener.Find("InvokeEventValue");
    return {.InvokeEvent = GameLogic::InvokeEvent(listener["InvokeEvent"].Whole()),
            .InvokeEventValue = value ? value->Float() : 0,
            .EventAction = GameLogic::EventAction(listener["EventAction"].Whole()),
            .EventTag = listener["EventTag"].Whole()};
}

GameLogic::EventHandlerInfo ReadHandler(const DescribedValue& handler) {
    // The only content that a unit can use is an army with a fleet, and no text can name those.
    handler["EventContent"].List([](const DescribedValue&) { return 0; });
    // Only these two values reach the record; the list read from EventContent is dropped.
    return {.UnitAction = GameLogic::UnitAction(handler["UnitAction"].Whole()), .GroupId = handler["GroupId"].Whole()};
}

std::vector<Vector3> ReadPath(const DescribedValue& path) {
    return path.List(ReadVector);
}

// Only the exact name "Defender" gives the defender; another name gives the attacker and is not
// refused.
GameLogic::CampType ReadCampName(const DescribedValue& name) {
    return name.Is("Defender") ? GameLogic::CampType::Defender : GameLogic::CampType::Attacker;
}

std::vector<GameLogic::SupportPointData> ReadSupportPoints(const DescribedValue& points) {
    return points.List([](const DescribedValue& point) {
        return GameLogic::SupportPointData{ReadVector(point["position"]), ReadVector(point["eulerAngles"])};
    });
}

// The four numbers pass through Rounded before they become floats, so a region has whole
// coordinates and sizes. Center and Size are not read, because Region works them out from these
// four.
GameLogic::Region ReadRegion(const DescribedValue& region) {
    const auto whole = [&](const char* key) { return float(region[key].Rounded()); };
    return {whole("x"), whole("y"), whole("width"), whole("height"), ReadVector(region["FacingAngle"])};
}

GameLogic::StageSpotLightBundle::Point StageSpotLightDataFromObject(const DescribedValue& point) {
    return {ReadVector(point["position"]), point["duration"].Float()};
}

/// Its numbers are floats, so they are written with no more digits than those need.
using Written =
    nlohmann::basic_json<nlohmann::ordered_map, std::vector, std::string, bool, std::int64_t, std::uint64_t, float>;

// The library turns a braced list into an object when each item is a pair that begins with a text,
// and into an array otherwise. The functions below rely on the same rule.
Written WriteVector(const Vector3& vector) {
    return {{"x", vector.x()}, {"y", vector.y()}, {"z", vector.z()}};
}

// unitName is written as null because GenerateSingleData does not read it.
Written WriteUnit(const GameLogic::UnitBattleInfo::UnitStaticSetting& unit) {
    return {{"sequence", unit.sequence},
            {"force", int(unit.force)},
            {"slotId", unit.slotId},
            {"position", WriteVector(unit.position)},
            {"rotation", WriteVector(unit.rotation)},
            {"unitName", nullptr}};
}

// UseCount is a constant that ReadListener ignores; it does not come from the record.
Written WriteListener(const GameLogic::EventListenerInfo& listener) {
    return {{"InvokeEvent", int(listener.InvokeEvent)},
            {"InvokeEventValue", listener.InvokeEventValue},
            {"EventAction", int(listener.EventAction)},
            {"EventTag", listener.EventTag},
            {"UseCount", 1}};
}

// EventContent is null because the record has nothing to put there, yet the key is written since
// ReadHandler asks for it.
Written WriteHandler(const GameLogic::EventHandlerInfo& handler) {
    return {{"UnitAction", int(handler.UnitAction)},
            {"GroupId", handler.GroupId},
            {"EventContent", nullptr},
            {"UseCount", 1}};
}

// Center and Size are derived from the other numbers, so changing them in the text has no effect
// when it is read back.
Written WriteRegion(const GameLogic::Region& region) {
    return {{"x", region.x},
            {"y", region.y},
            {"width", region.width},
            {"height", region.height},
            {"Center", WriteVector(region.Center())},
            {"Size", WriteVector(region.Size())},
            {"FacingAngle", WriteVector(region.FacingAngle)}};
}

Written WriteSupportPoint(const GameLogic::SupportPointData& point) {
    return {{"position", WriteVector(point.position)}, {"eulerAngles", WriteVector(point.eulerAngles)}};
}

Written WriteSpotLight(const GameLogic::StageSpotLightBundle::Point& point) {
    return {{"position", WriteVector(point.position)}, {"duration", point.duration}};
}

template <class Items, class Write>
Written WriteList(const Items& items, Write write) {
    // Starts as an array, so that no items give [] and not null.
    Written list = Written::array();
    for (const auto& item : items) list.push_back(write(item));
    return list;
}

template <class Map, class Write>
Written WriteMap(const Map& map, Write write) {
    // Starts as an object, so that an empty map gives {} and not null.
    Written entries = Written::object();
    // Keys in JSON are texts, so the number 7 is written as "7"; on reading, byNumber turns it
    // back into a number.
    for (const auto& [key, item] : map) entries[Core::Format("{0}", key)] = write(item);
    return entries;
}

}  // namespace

// A key that is absent at the top level leaves the member as StageDataInfo initialises it. Inside
// an entry that is present, keys read with [] are required, so a fault there throws and no
// half-filled stage is returned.
GameLogic::StageDataInfo GenerateStageDataInfo(std::string_view text) {
    constexpr std::string_view name = "the description of the battlefield";
    const nlohmann::json parsed = DescribedValue::Parse(text, name);
    const DescribedValue root(parsed, name);
    // Reads the keys of the maps below, which stand in the text as texts but are numbers in the
    // record.
    constexpr auto byNumber = &DescribedValue::Whole;

    GameLogic::StageDataInfo stage;
    if (const auto value = root.Find("isPve")) stage.isPve = value->Flag();
    if (const auto value = root.Find("mapSize")) stage.mapSize = value->Byte();
    if (const auto value = root.Find("lightMode")) stage.lightMode = value->Byte();
    if (const auto value = root.Find("unitMapping")) stage.unitMapping = value->List(GenerateSingleData);
    if (const auto value = root.Find("dicShipConfig"))
        value->Fill(stage.dicShipConfig, byNumber,
                    [](const DescribedValue& ship) { return GameLogic::StageShipConfig{ship["shipGroupId"].Whole()}; });
    if (const auto value = root.Find("dicBuildConfig"))
        value->Fill(stage.dicBuildConfig, byNumber, [](const DescribedValue& building) {
            return GameLogic::StageBuildConfig{building["towerId"].Whole()};
        });
    if (const auto value = root.Find("dicEventListenerConfig"))
        value->Fill(stage.dicEventListenerConfig, byNumber, ReadListener);
    if (const auto value = root.Find("dicEventHandlerConfig"))
        value->Fill(stage.dicEventHandlerConfig, byNumber, ReadHandler);
    if (const auto value = root.Find("dicSlotPath")) value->Fill(stage.dicSlotPath, byNumber, ReadPath);
    // The one map here whose keys are names of camps and not numbers.
    if (const auto value = root.Find("campSupportPoints"))
        value->Fill(stage.campSupportPoints, ReadCampName, ReadSupportPoints);
    if (const auto value = root.Find("spawnRegions")) stage.spawnRegions = value->List(ReadRegion);
    // The bundle is optional as a whole, but once it is there it needs both end points and the
    // list between them.
    if (const auto value = root.Find("spotlightBundle"))
        stage.spotlightBundle = {StageSpotLightDataFromObject((*value)["startPoint"]),
                                 StageSpotLightDataFromObject((*value)["endPoint"]),
                                 (*value)["points"].List(StageSpotLightDataFromObject)};
    return stage;
}

// Writes each key of the top level, even for members that still have their initial values. Empty
// lists become [], except the points of the spotlight, which become null.
std::string WriteStageDescription(const GameLogic::StageDataInfo& stage) {
    const GameLogic::StageSpotLightBundle& spotlight = stage.spotlightBundle;
    const Written description = {
        {"isPve", stage.isPve},
        {"mapSize", int(stage.mapSize)},
        {"lightMode", int(stage.lightMode)},
        {"unitMapping", WriteList(stage.unitMapping, WriteUnit)},
        {"dicShipConfig", WriteMap(stage.dicShipConfig,
                                   [](const auto& ship) {
                                       // The type is named because a lambda cannot deduce its
                                       // return type from a bare braced list. The single pair
                                       // becomes an object such as {"shipGroupId":5}.
                                       return Written{{"shipGroupId", ship.shipGroupId}};
                                   })},
        {"dicBuildConfig", WriteMap(stage.dicBuildConfig,
                                    [](const auto& building) {
                                        return Written{{"towerId", building.towerId}};
                                    })},
        {"dicEventListenerConfig", WriteMap(stage.dicEventListenerConfig, WriteListener)},
        {"dicEventHandlerConfig", WriteMap(stage.dicEventHandlerConfig, WriteHandler)},
        {"dicSlotPath", WriteMap(stage.dicSlotPath, [](const auto& path) { return WriteList(path, WriteVector); })},
        {"spawnRegions", WriteList(stage.spawnRegions, WriteRegion)},
        {"campSupportPoints",
         WriteMap(stage.campSupportPoints, [](const auto& points) { return WriteList(points, WriteSupportPoint); })},
        {"spotlightBundle",
         {{"startPoint", WriteSpotLight(spotlight.startPoint)},
          {"endPoint", WriteSpotLight(spotlight.endPoint)},
          {"points", spotlight.points.empty() ? Written() : WriteList(spotlight.points, WriteSpotLight)}}}};
    return description.dump();
}
