#include "ui/switches/ColorSwitcher.h"

#include "engine/object/ComponentClass.h"

ENGINE_COMPONENT(ColorSwitcher);
