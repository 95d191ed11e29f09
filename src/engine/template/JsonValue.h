#pragma once

#include <functional>
#include <nlohmann/json_fwd.hpp>
#include <string>

#include "engine/template/Value.h"

namespace Engine {

using Json = nlohmann::ordered_json;

/// What a template or asset file says, as a value. `text` turns its texts into values and gets their place in the file
/// ("/children/0/title").
Value ValueFrom(const Json& json, const std::string& place,
                const std::function<Value(const std::string& text, const std::string& place)>& text);

}  // namespace Engine
