/*
 * Supplies the post's text for translation, or the base class's while no post is set.
 */
#include "alliance/model/BoardInfo.h"

#include "engine/script/Hotfix.h"
#include "protocol/messages/Alliance.h"

std::string BoardInfo::GetOriginalContent() const {
    HOTFIX(GetOriginalContent);
    if (Board) return Board->text;
    return TranslateBase::GetOriginalContent();
}
