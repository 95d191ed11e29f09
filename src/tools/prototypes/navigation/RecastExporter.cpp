/*
 * Registers the component with the engine; it has no behaviour itself.
 */
#include "tools/prototypes/navigation/RecastExporter.h"

#include "engine/object/ComponentClass.h"

ENGINE_COMPONENT(RecastExporter);
