/*
 * Writes a tile's coordinates into a text and remembers them.
 */
#include "world/screens/search/WorldPositionText.h"

#include "core/text/ORVUtility.h"
#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "ui/text/UITextHandler.h"

ENGINE_COMPONENT(WorldPositionText);

void WorldPositionText::SetPosition(int k, int x, int y) {
    HOTFIX(SetPosition, k, x, y);
    _k = k;
    _x = x;
    _y = y;
    // Looked up when unset; without any text the numbers are still kept.
    if (!uiText) uiText = Get<UITextHandler>();
    if (uiText) uiText->SetText(ORVUtility::CoordinateString(k, x, y));
}
