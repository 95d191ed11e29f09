/*
 * Makes the class an engine component; its behaviour is in the header.
 */
#include "items/SpeedUpRequester.h"

#include "engine/object/ComponentClass.h"

ENGINE_COMPONENT(SpeedUpRequester);
