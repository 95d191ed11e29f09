/*
 * Nothing here but the component's class, which is plain data.
 */
#include "engine/device/WebView.h"

#include "engine/object/ComponentClass.h"

namespace Engine {

ENGINE_COMPONENT(WebView);

}  // namespace Engine
