#include "ui/buttons/VeilButton.h"

ENGINE_COMPONENT(VeilButton);
