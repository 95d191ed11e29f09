#include "tools/prototypes/services/ObjectPoolTest.h"

#include "engine/object/ComponentClass.h"

ENGINE_COMPONENT(ObjectPoolTest);
