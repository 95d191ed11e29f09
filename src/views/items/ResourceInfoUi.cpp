#include "views/items/ResourceInfoUi.h"

#include "engine/object/ComponentClass.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

ENGINE_COMPONENT(ResourceInfoUi);
