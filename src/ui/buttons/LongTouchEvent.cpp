#include "ui/buttons/LongTouchEvent.h"

ENGINE_COMPONENT(LongTouchEvent);
