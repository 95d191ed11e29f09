#pragma once

#include <string>
#include <vector>

#include "engine/kit/Faults.h"

namespace Engine {
class SceneObject;
}

namespace Engine::Kit {

struct Finding {
    Fault fault;
    /// File and line where it is known, the object's path, and what is wrong.
    std::string text;
};

/// What is wrong with a window as it stands on the screen now. Needs no graphics device.
///
/// A line says `allow=overlap` or `allow=outside` for its own object, and the other faults for all below it too.
/// What covers may say `allow=covered` in place of all that it covers.
std::vector<Finding> Check(const SceneObject& window);

/// Makes all texts with words in them longer by this share (at most 1), as another language would, and lays them out.
void LengthenTexts(const SceneObject& window, float share);

}  // namespace Engine::Kit
