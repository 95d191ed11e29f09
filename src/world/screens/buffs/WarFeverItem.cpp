/*
 * Writes two texts into a row and sets both backgrounds alike, on or off, so a row used again
 * keeps no stripe from before.
 */
#include "world/screens/buffs/WarFeverItem.h"

#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "ui/text/UITextHandler.h"

ENGINE_COMPONENT(WarFeverItem);

void WarFeverItem::RefreshView(const std::string& level, const std::string& content, bool hasBackground) {
    HOTFIX(RefreshView, level, content, hasBackground);
    _level->SetText(level);
    _content->SetText(content);
    _levelBackground->SetEnabled(hasBackground);
    _contentBackground->SetEnabled(hasBackground);
}
