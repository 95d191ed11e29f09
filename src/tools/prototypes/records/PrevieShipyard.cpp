/*
 * Registers the component with the engine; the class only holds data.
 */
#include "tools/prototypes/records/PrevieShipyard.h"

ENGINE_COMPONENT(PrevieShipyard);
