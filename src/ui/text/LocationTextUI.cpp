/*
 * Stores a map position and a size, shows the coordinates, and on a click clears the backtrack and
 * hands both to the camera service.
 */
#include "ui/text/LocationTextUI.h"

#include "core/text/ORVUtility.h"
#include "engine/loop/Runtime.h"
#include "engine/template/Operations.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(LocationTextUI);
ENGINE_OPERATION(LocationTextUI, OnClick);

void LocationTextUI::Init(const WorldMapPosition& position, std::int32_t size) {
    _pos = position;
    _size = size;
    if (LocationText) LocationText->SetText(ORVUtility::CoordinateString(_pos.k, _pos.x, _pos.y));
}

void LocationTextUI::Init(std::span<const std::int32_t> position, std::int32_t size) {
    // Both forms end in the first Init: {5, 7} becomes k 0, x 5, y 7.
    if (position.size() == 2) Init(position[0], position[1], size);
    if (position.size() == 3) Init(position[0], position[1], position[2], size);
}

void LocationTextUI::OnClick() {
    if (!EnableClick) return;
    Utility::UI::UIManager::Instance()->DestroyAllBacktrack();
    // The function may still be empty, and then the click moves no camera.
    const auto& moveCamera = Engine::Service<WorldPlaceActions>().moveCameraToWorldScenePosition;
    if (moveCamera) moveCamera(_pos, _size);
}
