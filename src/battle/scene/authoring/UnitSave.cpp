/*
 * Copies the unit markers of a scene into records, and turns the records into XML and back.
 * SetData gathers a record from the marker, its object, its transform and the info components
 * beside it. ToXml and FromXml both go through VisitFields, so that a single list of fields serves
 * writing and reading; XmlWriter and XmlReader pick the form by the type of the field. Reading
 * finds elements by name, so their order within a unit may differ in an edited file.
 */
#include "battle/scene/authoring/UnitSave.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>
#include <pugixml.hpp>
#include <sstream>

#include "battle/scene/authoring/MappingUnitBase.h"
#include "battle/scene/authoring/StageUnitInfo.h"
#include "core/types/Format.h"
#include "engine/script/Hotfix.h"

namespace {

// The writer's array of numbers and the reader's three calls rely on this order.
constexpr std::array Axes{"x", "y", "z"};

/// The shortest text that reads back as the same number.
std::string NumberText(float number) {
    // Room enough for any float: the shortest text of one, such as -1.1754944e-38, takes far fewer
    // than 32 characters, so the error of to_chars needs no check.
    char digits[32];
    return {digits, std::to_chars(digits, std::end(digits), number).ptr};
}

void AppendText(pugi::xml_node parent, const char* name, const std::string& text) {
    parent.append_child(name).text().set(text.c_str());
}

// The whole text must be one number, apart from blanks around it: " 12 " gives 12, while "12a", an
// empty or missing element, a number out of range, and "1.5" for an int all throw.
template <class Number>
Number ReadNumber(pugi::xml_node parent, const char* name) {
    std::string_view text = parent.child(name).text().get();
    constexpr std::string_view Blanks = " \t\r\n";
    // Text of blanks only becomes empty here. On empty text find_last_not_of gives npos, and npos
    // + 1 wraps to 0, so the next line keeps it empty.
    text.remove_prefix(std::min(text.find_first_not_of(Blanks), text.size()));
    text = text.substr(0, text.find_last_not_of(Blanks) + 1);
    Number number{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // from_chars also accepts "inf" and "nan", which isfinite turns away.
    if (error != std::errc() || end != text.data() + text.size() || !std::isfinite(float(number)))
        throw std::runtime_error(Core::Format("<{0}> in <{1}> holds no number: \"{2}\"", name, parent.name(), text));
    return number;
}

/// Goes through the fields of a unit in their order in the file.
template <class Unit, class Visit>
void VisitFields(Unit& unit, Visit visit) {
    // The comma fold visits from left to right, which gives the elements their order. The name
    // lives only as long as the visit, so a visitor must not keep the pointer.
    const auto all = [&](auto&... fields) { (visit(std::string(fields.Name()).c_str(), fields), ...); };
    // A new field of UnitSave reaches the XML only if it is listed here. If it is a number, files
    // without its element can no longer be read.
    all(unit.sequenceId, unit.name, unit.parentName, unit.ownerForce, unit.slotId, unit.position, unit.rotation,
        unit.scale, unit.tableId, unit.InvokeEvent, unit.InvokeEventValue, unit.EventAction, unit.EventTag,
        unit.UnitAction);
}

struct XmlWriter {
    pugi::xml_node unit;

    void operator()(const char* name, const Engine::Field<int>& field) {
        AppendText(unit, name, std::to_string(field));
    }
    void operator()(const char* name, const Engine::Field<float>& field) { AppendText(unit, name, NumberText(field)); }
    void operator()(const char* name, const Engine::Field<std::string>& field) { AppendText(unit, name, field); }
    // Written as text, while the events and actions are plain ints in UnitSave and appear as
    // numbers.
    void operator()(const char* name, const Engine::Field<GameLogic::CampType>& field) {
        AppendText(unit, name, Core::EnumText(field.Get()));
    }
    void operator()(const char* name, const Engine::Field<Engine::Vector3>& field) {
        pugi::xml_node vector = unit.append_child(name);
        const std::array numbers{field->x, field->y, field->z};
        for (std::size_t i = 0; i < Axes.size(); ++i) AppendText(vector, Axes[i], NumberText(numbers[i]));
    }
};

struct XmlReader {
    pugi::xml_node unit;

    // Serves int and float. The overloads below are more specialised and win for their own types.
    template <class Number>
    void operator()(const char* name, Engine::Field<Number>& field) const {
        field = ReadNumber<Number>(unit, name);
    }
    void operator()(const char* name, Engine::Field<std::string>& field) const {
        // A missing element reads as empty text here and raises no error, unlike a missing number.
        field = unit.child(name).text().get();
    }
    void operator()(const char* name, Engine::Field<GameLogic::CampType>& field) const {
        field.Write(Engine::Value(unit.child(name).text().get()));
    }
    void operator()(const char* name, Engine::Field<Engine::Vector3>& field) const {
        const pugi::xml_node vector = unit.child(name);
        field = Engine::Vector3{ReadNumber<float>(vector, Axes[0]), ReadNumber<float>(vector, Axes[1]),
                                ReadNumber<float>(vector, Axes[2])};
    }
};

}  // namespace

void UnitSave::SetData(const MappingUnitBase& unit) {
    HOTFIX(SetData, unit);
    const Engine::SceneObject& object = unit.GetObject();
    const Engine::Transform& place = unit.GetTransform();
    sequenceId = unit.sequenceId;
    name = object.Name();
    parentName = object.Parent() ? object.Parent()->Name() : std::string();
    ownerForce = unit.ownerForce;
    slotId = unit.SlotId();
    position = place.Position();
    rotation = place.EulerAngles();
    scale = place.LocalScale();
    // Fields of components that the object lacks are not touched, so the record should be a fresh
    // one. With both components present, the tower's id replaces that of the ship group.
    if (const auto* const ship = object.Get<StageShipInfo>()) tableId = ship->shipGroupId;
    if (const auto* const building = object.Get<StageBuildingInfo>()) tableId = building->towerId;
    if (const auto* const trigger = object.Get<StageEventListenInfo>()) {
        InvokeEvent = int(trigger->InvokeEvent.Get());
        InvokeEventValue = trigger->InvokeEventValue;
        EventAction = int(trigger->EventAction.Get());
        EventTag = trigger->EventTag;
    }
    if (const auto* const handler = object.Get<StageEventHandlerInfo>()) UnitAction = int(handler->UnitAction.Get());
}

void UnitSaveCollection::SetData(const std::vector<MappingUnitBase*>& mappingUnits) {
    HOTFIX(SetData, mappingUnits);
    UnitSaveArray.Resize(0);
    for (const MappingUnitBase* const unit : mappingUnits) UnitSaveArray.Add()->SetData(*unit);
}

std::string UnitSaveCollection::ToXml() const {
    HOTFIX(ToXml);
    pugi::xml_document document;
    pugi::xml_node list = document.append_child("UnitSaveCollection").append_child("UnitSaveArray");
    for (const auto& unit : UnitSaveArray) VisitFields(*unit, XmlWriter{list.append_child("UnitSave")});
    std::ostringstream text;
    document.save(text, "  ");
    return text.str();
}

void UnitSaveCollection::FromXml(std::string_view xml) {
    HOTFIX(FromXml, xml);
    pugi::xml_document document;
    const pugi::xml_parse_result parsed = document.load_buffer(xml.data(), xml.size());
    if (!parsed) throw std::runtime_error(parsed.description());
    const pugi::xml_node collection = document.child("UnitSaveCollection");
    if (!collection) throw std::runtime_error("There is no <UnitSaveCollection>");
    // Broken XML and a wrong root have thrown by now and left the old units alone. A bad number
    // throws later, in the middle of the loop, when the old units are already gone.
    UnitSaveArray.Resize(0);
    // A missing UnitSaveArray gives an empty node without children, and so a collection without
    // units rather than an error.
    for (const pugi::xml_node unit : collection.child("UnitSaveArray").children("UnitSave"))
        VisitFields(*UnitSaveArray.Add(), XmlReader{unit});
}
