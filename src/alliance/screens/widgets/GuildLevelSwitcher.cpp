/*
 * Hands the level on to a sprite switcher, which picks the picture for it.
 */
#include "alliance/screens/widgets/GuildLevelSwitcher.h"

#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "ui/images/SpriteSwitcher.h"

ENGINE_COMPONENT(GuildLevelSwitcher);

void GuildLevelSwitcher::Switch(int level) {
    HOTFIX(Switch, level);
    switcher->Switch(level);
}
