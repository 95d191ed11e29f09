#include "app/scenes/SceneSetting.h"

#include "engine/template/AssetFields.h"

namespace Utility::Scene {

ENGINE_ASSET(SceneSetting);

}  // namespace Utility::Scene
