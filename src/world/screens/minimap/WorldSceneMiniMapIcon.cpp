/*
 * Places an icon on its tile and remembers tile and size, so that a tap can hand them to GoTo.
 */
#include "world/screens/minimap/WorldSceneMiniMapIcon.h"

#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "world/screens/minimap/WorldSceneMiniMapSceneObj.h"

ENGINE_COMPONENT(WorldSceneMiniMapIcon);

void WorldSceneMiniMapIcon::SetPosition(int x, int y, int size) {
    HOTFIX(SetPosition, x, y, size);
    _x = x;
    _y = y;
    _size = size;
    constexpr float Ratio = WorldSceneMiniMapSceneObj::Ratio;
    // Tile y runs along z. Tile 600 lies at 10; the height stays.
    GetTransform().SetPosition({float(x) * Ratio, GetTransform().Position().y, float(y) * Ratio});
}

void WorldSceneMiniMapIcon::OnClick() {
    HOTFIX(OnClick);
    WorldSceneMiniMapSceneObj::GoTo(_x, _y, _size);
}
