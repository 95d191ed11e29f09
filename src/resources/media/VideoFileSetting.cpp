/*
 * Applies the engine's asset macro to VideoFileSetting and does nothing more.
 */
#include "resources/media/VideoFileSetting.h"

#include "engine/template/AssetFields.h"

namespace Utility::Resource {

ENGINE_ASSET(VideoFileSetting);

}  // namespace Utility::Resource
