/*
 * Makes GallaryItem known to the engine; the component holds fields and no logic.
 */
#include "ui/scroll/GallaryItem.h"

ENGINE_COMPONENT(GallaryItem);
