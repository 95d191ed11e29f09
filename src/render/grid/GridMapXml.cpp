/*
 * Turns engine values into XML and back, one element per value. Writing builds a whole document by
 * recursion and saves it at the end; reading loads the document and rebuilds the values from the
 * element names. AppendXml and ReadXml must agree on those names, since reading throws on one that
 * it does not know. Only the list form of ToXml adds the container that FromXml looks for, so the
 * output of the other form cannot be read back here.
 */
#include "render/grid/GridMapXml.h"

#include <pugixml.hpp>
#include <sstream>

#include "core/log/Debug.h"
#include "engine/device/Files.h"
#include "engine/script/Hotfix.h"

// Each value is an element that is named after its kind; inside a group it bears its name as an attribute.

namespace GridMap {

namespace {

using Engine::Value;

constexpr const char* XmlContainer = "GridMapXmlContainer";
// Bounds the recursion while reading. A record directly below "data" has depth 0, so 65 levels
// pass and the next one throws.
constexpr int DeepestXml = 64;

pugi::xml_node AppendXml(pugi::xml_node parent, const Value& value) {
    const auto append = [&](const char* kind, const auto& content) {
        pugi::xml_node node = parent.append_child(kind);
        node.append_attribute("value") = content;
        return node;
    };
    if (const auto* const truth = value.As<bool>()) return append("truth", *truth);
    if (const auto* const integer = value.As<std::int64_t>()) return append("integer", *integer);
    if (const auto* const number = value.As<double>()) return append("number", *number);
    if (const auto* const text = value.As<std::string>()) return append("text", text->c_str());
    if (const auto* const list = value.As<Value::List>()) {
        const pugi::xml_node node = parent.append_child("list");
        for (const Value& entry : *list) AppendXml(node, entry);
        return node;
    }
    if (const auto* const group = value.As<Value::Map>()) {
        const pugi::xml_node node = parent.append_child("group");
        // The name can only be added once the entry's element exists, which is why AppendXml
        // returns it. An integer 3 called width becomes an "integer" element with name="width"
        // before value="3".
        for (const auto& [name, entry] : *group) AppendXml(node, entry).prepend_attribute("name") = name.c_str();
        return node;
    }
    // By now each kind that has an element has been tried. The throw comes before SaveXml, so a
    // file that is already there keeps its content.
    if (!value.IsNothing()) throw Engine::WrongValue(value, "something that a file can hold");
    return parent.append_child("nothing");
}

// A missing value attribute is no error: pugixml then answers false, 0 or an empty text.
Value ReadXml(pugi::xml_node node, int depth = 0) {
    if (depth > DeepestXml) throw Engine::WrongValue("The XML is nested too deeply");
    const std::string_view kind = node.name();
    const pugi::xml_attribute content = node.attribute("value");
    if (kind == "truth") return Value(content.as_bool());
    if (kind == "integer") return Value(content.as_llong());
    if (kind == "number") return Value(content.as_double());
    if (kind == "text") return Value(content.as_string());
    if (kind == "list") {
        Value::List list;
        for (const pugi::xml_node entry : node) list.push_back(ReadXml(entry, depth + 1));
        return Value(std::move(list));
    }
    if (kind == "group") {
        Value::Map group;
        // If two entries bear the same name, the later one replaces the earlier.
        for (const pugi::xml_node entry : node) group[entry.attribute("name").as_string()] = ReadXml(entry, depth + 1);
        return Value(std::move(group));
    }
    // Stray text between elements ends here too, because its node has an empty name.
    if (kind != "nothing") throw Engine::WrongValue("The XML element \"" + std::string(kind) + "\" is not understood");
    return {};
}

void SaveXml(const pugi::xml_document& document, const std::filesystem::path& path) {
    std::ostringstream text;
    document.save(text, "  ");
    Engine::ReplaceFile(path, text.str());
}

}  // namespace

void GridMapXml::ToXml(const std::filesystem::path& path, const Value& source) {
    HOTFIX_STATIC(GridMapXml, ToXml, path, source);
    pugi::xml_document document;
    AppendXml(document, source);
    SaveXml(document, path);
}

void GridMapXml::ToXml(const std::filesystem::path& path, const Value::List& array) {
    HOTFIX_STATIC(GridMapXml, ToXml, path, array);
    pugi::xml_document document;
    // Is made even for an empty array, so that this reads back as an empty list instead of
    // throwing.
    const pugi::xml_node data = document.append_child(XmlContainer).append_child("data");
    for (const Value& record : array) AppendXml(data, record);
    SaveXml(document, path);
}

std::optional<Value::List> GridMapXml::FromXml(const std::filesystem::path& path) {
    HOTFIX_STATIC(GridMapXml, FromXml, path);
    // Only a missing file gives none; one that is there but broken throws further down.
    if (!std::filesystem::exists(path)) {
        CommonUtility::Debug::LogFormat("File not found: {0}", path.string());
        return {};
    }
    pugi::xml_document document;
    const pugi::xml_parse_result parsed = document.load_file(path.c_str());
    // Looking for children before the parse result is checked does no harm, as pugixml answers an
    // absent child with an empty node.
    const pugi::xml_node data = document.child(XmlContainer).child("data");
    if (!parsed || !data)
        throw std::runtime_error(path.string() + ": " + (parsed ? "There is no list in it" : parsed.description()));
    Value::List records;
    for (const pugi::xml_node record : data) records.push_back(ReadXml(record));
    return records;
}

}  // namespace GridMap
