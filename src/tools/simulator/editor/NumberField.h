#pragma once

#include <functional>
#include <optional>

#include "engine/ui/InputField.h"

namespace SimulateEditor {

/// Tells of each whole number from 0 on that the field gets, in place of everybody who listened before. Without
/// `whenEmpty` an empty field tells nothing.
void FollowNumber(Engine::InputField& field, const Engine::Tracked* owner, std::function<void(int)> onNumber,
                  std::optional<int> whenEmpty = {});

}  // namespace SimulateEditor
