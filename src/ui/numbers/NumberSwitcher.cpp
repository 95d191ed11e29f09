/*
 * Switches on the children whose index lies below the number and switches off the rest; zero or
 * less hides them all.
 */
#include "ui/numbers/NumberSwitcher.h"

#include "engine/script/Hotfix.h"
#include "ui/switches/SceneObjectExtensionMethods.h"

ENGINE_COMPONENT(NumberSwitcher);

void NumberSwitcher::SetNumber(int num) {
    HOTFIX(SetNumber, num);
    for (int i = 0; i < int(children.Size()); ++i)
        SceneObjectExtensionMethods::SetActiveSafe(children[std::size_t(i)], i < num);
}
