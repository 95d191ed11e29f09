/*
 * Registers the avatar resource singleton, still without work, as engine component.
 */
#include "ships/models/AvatarResourceManager.h"

ENGINE_COMPONENT(AvatarResourceManager);
