/*
 * Registers a component that adds no behaviour, just a settings field.
 */
#include "tools/console/panel/DebugInitializer.h"

#include "engine/object/ComponentClass.h"

ENGINE_COMPONENT(DebugInitializer);
