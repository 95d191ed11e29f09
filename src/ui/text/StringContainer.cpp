/*
 * Makes the list of texts an asset; it needs no further code.
 */
#include "ui/text/StringContainer.h"

#include "engine/template/AssetFields.h"

ENGINE_ASSET(StringContainer);
