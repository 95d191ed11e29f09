/*
 * Copies points into the line and sets the texture repeats in proportion to its length, so arrows
 * keep their size. SetAnimate and UpdateLine share Stretch for this; SetAnimate also picks the
 * textures, and does so only when Stretch hands back a material.
 */
#include "render/camera/LineRenderAnimatedArrow.h"

#include "engine/script/Hotfix.h"
#include "engine/view/LineRenderer.h"

ENGINE_COMPONENT(LineRenderAnimatedArrow);

void LineRenderAnimatedArrow::SetAnimate(const std::vector<Engine::Vector3>& points, float speed,
                                         ColorIndex colorIndex) {
    HOTFIX(SetAnimate, points, speed, colorIndex);
    Engine::Material* const material = Stretch(points, speed);
    const auto index = std::size_t(colorIndex);
    // An index beyond either list leaves that texture as it was; the two lists may differ in
    // length.
    if (material && index < ColorTextures.Size()) material->Set("_MainTex", ColorTextures[index].Get());
    if (material && index < ColorTexture2s.Size()) material->Set("_MainTex2", ColorTexture2s[index].Get());
}

void LineRenderAnimatedArrow::UpdateLine(const std::vector<Engine::Vector3>& points, float speed) {
    HOTFIX(UpdateLine, points, speed);
    Stretch(points, speed);
}

Engine::Material* LineRenderAnimatedArrow::Stretch(const std::vector<Engine::Vector3>& points, float speed) {
    if (!_lineRender) _lineRender = Get<Engine::LineRenderer>();
    if (!_lineRender || points.size() < 2) return nullptr;
    std::vector<Engine::Vector3>& drawn = _lineRender->points.Get();
    // The shorter of the two lists decides: surplus input is dropped, and surplus drawn points
    // keep their old places.
    std::copy_n(points.begin(), std::min(points.size(), drawn.size()), drawn.begin());

    Engine::Material* const material = _lineRender->OwnMaterial().get();
    if (!material) return nullptr;
    const float length = Length(points[1] - points[0]);
    // At 0.25 repeats per unit, a length of 8 gives 2 repeats of 4 units each.
    material->SetArea("_MainTex", {length * mainTilingScale, 1}, material->AreaOffset("_MainTex"));
    material->SetArea("_MainTex2", {length * tilingScale, 1}, material->AreaOffset("_MainTex2"));
    material->Set("Speed2", tilingScale * speed * speedScale);
    return material;
}
