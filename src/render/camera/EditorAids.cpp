/*
 * Registers two component classes that have no behaviour of their own.
 */
#include "render/camera/EditorAids.h"

#include "engine/object/ComponentClass.h"

ENGINE_COMPONENT(CameraRangeGizmos);
ENGINE_COMPONENT(SceneViewCameraFollower);
