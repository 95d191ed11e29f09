/*
 * Turns parsed JSON into Values by recursion, carrying the place of each element along as a path
 * and handing every text content to a callback that decides its value.
 */
#include "engine/template/JsonValue.h"

#include <nlohmann/json.hpp>

namespace Engine {

Value ValueFrom(const Json& json, const std::string& place,
                const std::function<Value(const std::string& text, const std::string& place)>& text) {
    switch (json.type()) {
        case Json::value_t::boolean:
            return Value(json.get<bool>());
        case Json::value_t::number_integer:
        case Json::value_t::number_unsigned:
            return Value(json.get<std::int64_t>());
        case Json::value_t::number_float:
            return Value(json.get<double>());
        case Json::value_t::string:
            return text(json.get_ref<const std::string&>(), place);
        case Json::value_t::array: {
            Value::List list;
            // The index is the list's size before the push: under "/children" the first element
            // gets "/children/0".
            for (const Json& element : json)
                list.push_back(ValueFrom(element, place + "/" + std::to_string(list.size()), text));
            return Value(std::move(list));
        }
        case Json::value_t::object: {
            Value::Map map;
            for (const auto& [key, content] : json.items())
                map.emplace(key, ValueFrom(content, place + "/" + key, text));
            return Value(std::move(map));
        }
        // Null, and the kinds that a JSON text cannot hold, give an empty Value.
        default:
            return {};
    }
}

}  // namespace Engine
