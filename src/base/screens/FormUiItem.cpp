/*
 * Holds the component macro for FormUiItem, with LanguageSwitcher's header included.
 */
#include "base/screens/FormUiItem.h"

#include "services/localisation/LanguageSwitcher.h"

ENGINE_COMPONENT(FormUiItem);
