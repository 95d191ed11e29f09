#include "battle/navigation/StageDescription.h"

#include <charconv>
#include <cmath>
#include <nlohmann/json.hpp>

#include "core/text/ParseInteger.h"
#include "core/types/Format.h"

namespace {

using BattleField::Utility::Vector3;

/// A value of the description, which knows its place for the sake of errors.
class DescribedValue {
public:
    DescribedValue(const nlohmann::json& value, std::string place) : _value(value), _place(std::move(place)) {}

    [[noreturn]] void Refuse(std::string_view why) const {
        throw std::invalid_argument(
            Core::Format("In the description of the battlefield, {0} {1}", _place.empty() ? "the whole" : _place, why));
    }

    std::optional<DescribedValue> Find(const std::string& key) const {
        if (!_value.is_object()) Refuse("is no object");
        const auto found = _value.find(key);
        return found == _value.end() ? std::nullopt : std::optional(Member(*found, key));
    }
    DescribedValue operator[](const std::string& key) const {
        const std::optional<DescribedValue> found = Find(key);
        if (!found) Member(_value, key).Refuse("is missing");
        return *found;
    }

    /// Null is an empty one.
    template <class Read>
    auto List(Read read) const {
        std::vector<decltype(read(*this))> list;
        if (_value.is_null()) return list;
        if (!_value.is_array()) Refuse("is no array");
        for (const nlohmann::json& item : _value)
            list.push_back(read({item, Core::Format("{0}[{1}]", _place, list.size())}));
        return list;
    }
    /// Both readers take a DescribedValue.
    template <class Map, class ReadKey, class Read>
    void Fill(Map& map, ReadKey readKey, Read read) const {
        if (!_value.is_object()) Refuse("is no object");
        for (const auto& [name, item] : _value.items()) {
            const nlohmann::json key = name;
            const DescribedValue entry = Member(item, name);
            if (!map.try_emplace(std::invoke(readKey, Member(key, name)), read(entry)).second)
                entry.Refuse("is given twice");
        }
    }

    bool Is(const char* text) const { return _value == text; }
    bool Flag() const {
        if (!_value.is_boolean()) Refuse("is neither true nor false");
        return _value.get<bool>();
    }
    /// 3.0 is one, 3.5 is not.
    int Whole() const {
        const std::optional<int> number = Core::ParseInteger<int>(Text());
        if (!number) Refuse("is no whole number of 32 bits");
        return *number;
    }
    /// Halves go to the even neighbour, and null is 0.
    int Rounded() const {
        if (_value.is_null()) return 0;
        if (!_value.is_number_float()) return Whole();
        return DescribedValue(std::nearbyint(_value.get<double>()), _place).Whole();
    }
    std::uint8_t Byte() const {
        const int number = Rounded();
        if (number < 0 || number > 255) Refuse("is not from 0 to 255");
        return std::uint8_t(number);
    }
    float Float() const {
        std::string text = Text();
        text.erase(text.find_last_not_of(" \t\r\n") + 1).erase(0, text.find_first_not_of(" \t\r\n+"));
        const char* const end = text.data() + text.size();
        double wide = 0;
        const auto [stop, error] = std::from_chars(text.data(), end, wide);
        if (error != std::errc() || stop != end || !(std::abs(wide) <= std::numeric_limits<float>::max()))
            Refuse("is no finite number");
        float number = 0;  // stays so for one that is too small
        std::from_chars(text.data(), end, number);
        return number;
    }
    Vector3 Vector() const { return {(*this)["x"].Float(), (*this)["y"].Float(), (*this)["z"].Float()}; }

private:
    DescribedValue Member(const nlohmann::json& value, const std::string& key) const {
        return {value, _place.empty() ? key : _place + "." + key};
    }
    /// Numbers are read by way of their text, with 15 digits, as the servers read them.
    std::string Text() const {
        if (_value.is_string()) return _value.get<std::string>();
        if (_value.is_number_integer()) return _value.dump();
        if (!_value.is_number_float()) Refuse("is no number");
        char digits[32];
        return {digits,
                std::to_chars(digits, std::end(digits), _value.get<double>(), std::chars_format::general, 15).ptr};
    }

    const nlohmann::json& _value;
    std::string _place;
};

GameLogic::UnitBattleInfo::UnitStaticSetting GenerateSingleData(const DescribedValue& unit) {
    const int force = unit["force"].Rounded();
    if (force != 0 && force != 1) unit["force"].Refuse("is no camp");
    return {unit["sequence"].Rounded(), GameLogic::CampType(force), unit["slotId"].Rounded(),
            unit["position"].Vector(),  unit["rotation"].Vector(),  "大西瓜"};
}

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
    return {.UnitAction = GameLogic::UnitAction(handler["UnitAction"].Whole()), .GroupId = handler["GroupId"].Whole()};
}

std::vector<Vector3> ReadPath(const DescribedValue& path) {
    return path.List([](const DescribedValue& point) { return point.Vector(); });
}

GameLogic::CampType ReadCampName(const DescribedValue& name) {
    return name.Is("Defender") ? GameLogic::CampType::Defender : GameLogic::CampType::Attacker;
}

std::vector<GameLogic::SupportPointData> ReadSupportPoints(const DescribedValue& points) {
    return points.List([](const DescribedValue& point) {
        return GameLogic::SupportPointData{point["position"].Vector(), point["eulerAngles"].Vector()};
    });
}

GameLogic::Region ReadRegion(const DescribedValue& region) {
    const auto whole = [&](const char* key) { return float(region[key].Rounded()); };
    return {whole("x"), whole("y"), whole("width"), whole("height"), region["FacingAngle"].Vector()};
}

GameLogic::StageSpotLightBundle::Point StageSpotLightDataFromObject(const DescribedValue& point) {
    return {point["position"].Vector(), point["duration"].Float()};
}

/// Its numbers are floats, so they are written with no more digits than those need.
using Written =
    nlohmann::basic_json<nlohmann::ordered_map, std::vector, std::string, bool, std::int64_t, std::uint64_t, float>;

Written WriteVector(const Vector3& vector) {
    return {{"x", vector.x()}, {"y", vector.y()}, {"z", vector.z()}};
}

Written WriteUnit(const GameLogic::UnitBattleInfo::UnitStaticSetting& unit) {
    return {{"sequence", unit.sequence},
            {"force", int(unit.force)},
            {"slotId", unit.slotId},
            {"position", WriteVector(unit.position)},
            {"rotation", WriteVector(unit.rotation)},
            {"unitName", nullptr}};
}

Written WriteListener(const GameLogic::EventListenerInfo& listener) {
    return {{"InvokeEvent", int(listener.InvokeEvent)},
            {"InvokeEventValue", listener.InvokeEventValue},
            {"EventAction", int(listener.EventAction)},
            {"EventTag", listener.EventTag},
            {"UseCount", 1}};
}

Written WriteHandler(const GameLogic::EventHandlerInfo& handler) {
    return {{"UnitAction", int(handler.UnitAction)},
            {"GroupId", handler.GroupId},
            {"EventContent", nullptr},
            {"UseCount", 1}};
}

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
    Written list = Written::array();
    for (const auto& item : items) list.push_back(write(item));
    return list;
}

template <class Map, class Write>
Written WriteMap(const Map& map, Write write) {
    Written entries = Written::object();
    for (const auto& [key, item] : map) entries[Core::Format("{0}", key)] = write(item);
    return entries;
}

}  // namespace

GameLogic::StageDataInfo GenerateStageDataInfo(std::string_view text) {
    nlohmann::json parsed;
    try {
        parsed = nlohmann::json::parse(text);
    } catch (const nlohmann::json::exception& error) {
        throw std::invalid_argument(Core::Format("The description of the battlefield is no JSON: {0}", error.what()));
    }
    const DescribedValue root(parsed, {});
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
    if (const auto value = root.Find("campSupportPoints"))
        value->Fill(stage.campSupportPoints, ReadCampName, ReadSupportPoints);
    if (const auto value = root.Find("spawnRegions")) stage.spawnRegions = value->List(ReadRegion);
    if (const auto value = root.Find("spotlightBundle"))
        stage.spotlightBundle = {StageSpotLightDataFromObject((*value)["startPoint"]),
                                 StageSpotLightDataFromObject((*value)["endPoint"]),
                                 (*value)["points"].List(StageSpotLightDataFromObject)};
    return stage;
}

std::string WriteStageDescription(const GameLogic::StageDataInfo& stage) {
    const GameLogic::StageSpotLightBundle& spotlight = stage.spotlightBundle;
    const Written description = {
        {"isPve", stage.isPve},
        {"mapSize", int(stage.mapSize)},
        {"lightMode", int(stage.lightMode)},
        {"unitMapping", WriteList(stage.unitMapping, WriteUnit)},
        {"dicShipConfig", WriteMap(stage.dicShipConfig,
                                   [](const auto& ship) {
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
