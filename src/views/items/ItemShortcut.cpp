/*
 * Copies one IItemShortcutInfo into the widgets: the path goes to the image loader, the quality
 * picks the colour, and level 12 reads "Lv 12".
 */
#include "views/items/ItemShortcut.h"

#include "core/types/Format.h"
#include "engine/object/ComponentClass.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/images/ImageLoader.h"
#include "ui/switches/ColorSwitcher.h"

ENGINE_COMPONENT(ItemShortcut);

void ItemShortcut::RefreshView(const IItemShortcutInfo& info) {
    ImageLoader::Load(info.IconPath(), _icon);
    _level->SetText(Core::Format("Lv {0}", info.Level()));
    _quality->Switch(info.Quality());
}
