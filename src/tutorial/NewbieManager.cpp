#include "tutorial/NewbieManager.h"

ENGINE_COMPONENT(NewbieManager);
