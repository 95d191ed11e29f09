#include "render/effects/EffectManager.h"

ENGINE_COMPONENT(Utility::Effect::EffectManager);
