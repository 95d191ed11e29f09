#include "captains/PartSettingView.h"

#include "engine/object/ComponentClass.h"

ENGINE_COMPONENT(PartSettingView);
