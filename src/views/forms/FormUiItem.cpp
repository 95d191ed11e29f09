/*
 * Makes the row a component; it has no logic of its own.
 */
#include "views/forms/FormUiItem.h"

#include "services/localisation/LanguageSwitcher.h"

ENGINE_COMPONENT(FormUiItem);
