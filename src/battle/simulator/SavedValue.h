#pragma once

#include <nlohmann/json_fwd.hpp>

namespace Core {
template <class Json>
class DescribedValue;
}

namespace SimulateEditor {

/// An object of the save text as its owner writes it, and as he reads it.
using SavedObject = nlohmann::ordered_json;
using SavedValue = Core::DescribedValue<nlohmann::ordered_json>;

}  // namespace SimulateEditor
