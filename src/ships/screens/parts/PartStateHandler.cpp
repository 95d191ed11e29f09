/*
 * Sets the opacity of the graphic beside it, and holds the id by which PartStateController looks
 * up a mark for a single part.
 */
#include "ships/screens/parts/PartStateHandler.h"

#include "engine/script/Hotfix.h"
#include "engine/ui/Graphic.h"

ENGINE_COMPONENT(PartStateHandler);

void PartStateHandler::SetPartId(int id) {
    HOTFIX(SetPartId, id);
    _partId = id;
}

void PartStateHandler::UpdateAlpha(float alpha) {
    HOTFIX(UpdateAlpha, alpha);
    if (!_graphic) _graphic = Get<Engine::Graphic>();
    // The call comes every frame, also for marks that stay at 1, so the colour is written only
    // when it differs.
    if (!_graphic || _graphic->GetColor().a == alpha) return;
    Engine::Color color = _graphic->GetColor();
    color.a = alpha;
    _graphic->SetColor(color);
}
