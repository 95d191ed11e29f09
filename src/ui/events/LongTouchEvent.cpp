/*
 * Makes LongTouchEvent known as a component and adds no behaviour.
 */
#include "ui/events/LongTouchEvent.h"

ENGINE_COMPONENT(LongTouchEvent);
