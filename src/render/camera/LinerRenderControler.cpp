/*
 * Rewrites the line in each frame from the object's position to the shared target, so it follows
 * both; the line itself is looked up only once, at the start.
 */
#include "render/camera/LinerRenderControler.h"

#include "engine/loop/Runtime.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "engine/view/LineRenderer.h"

ENGINE_COMPONENT(LinerRenderControler);

void LinerRenderControler::OnStart() {
    HOTFIX(OnStart);
    _lineRender = Get<Engine::LineRenderer>();
}

void LinerRenderControler::OnFrame() {
    HOTFIX(OnFrame);
    if (_lineRender)
        _lineRender->points->assign({GetTransform().Position(), Engine::Service<Target>()._targetPosition});
}
