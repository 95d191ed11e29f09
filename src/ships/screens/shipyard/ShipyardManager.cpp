/*
 * Adapts shadows, grid and textures to the ship on show. The shadow settings are global, so they
 * are exchanged on creation and put back on destruction. All fitting starts from the radius around
 * the pieces, which is stored for others to read and sets the size of the grid and of the shadow
 * plane. Highlighting works through values on the pieces' shared materials.
 */
#include "ships/screens/shipyard/ShipyardManager.h"

#include "engine/loop/Runtime.h"
#include "engine/object/Transform.h"
#include "engine/render/Graphics.h"
#include "engine/view/MeshRenderer.h"

ENGINE_COMPONENT(ShipyardManager);

using Engine::Renderer;

void ShipyardManager::OnCreated() {
    Engine::Shadows& shadows = Engine::Service<Engine::Graphics>().settings.shadows;
    // Takes the old value and sets the new one in one step. OnDestroyed needs the old one.
    originSystemShadowDistance = std::exchange(shadows.distance, realtimeShadowDistanceQuality);
    originSystemShadowNearPlaneOffset = std::exchange(shadows.nearPlaneOffset, realtimeShadowNearPlaneOffset);
    const float scale = shipyardWorldScaleFactor;
    GetTransform().SetLocalScale({scale, scale, scale});
}

void ShipyardManager::OnDestroyed() {
    Engine::Shadows& shadows = Engine::Service<Engine::Graphics>().settings.shadows;
    shadows.distance = originSystemShadowDistance;
    shadows.nearPlaneOffset = originSystemShadowNearPlaneOffset;
}

void ShipyardManager::InitializeShipAndProps(Engine::SceneObject& ship, const Pieces& armors, const Pieces& weapons,
                                             const Pieces& engines, const Pieces& others) {
    // The ship's own object comes first, so a renderer on it counts for textures and radius too.
    Pieces pieces{&ship};
    for (const Pieces* const parts : {&armors, &weapons, &engines, &others})
        pieces.insert(pieces.end(), parts->begin(), parts->end());
    SetTextureAnisoLevel(pieces);
    CalculateRadiusOrSetGridRange(pieces, true);
}

void ShipyardManager::SetTextureAnisoLevel(const Pieces& pieces) const {
    for (const Engine::SceneObject* const piece : pieces) {
        // Looks only at the piece's own mesh renderer. The level is set on the texture itself, so
        // whatever else uses that texture gets it too.
        const auto* const renderer = piece->Get<Engine::MeshRenderer>();
        const auto material = renderer ? renderer->SharedMaterial() : nullptr;
        if (!material) continue;
        for (const char* const name : {"_MainTex", "_MetalMap", "_BumpMap"})
            if (const auto texture = material->GetTexture(name)) texture->anisoLevel = GlobalTextureAnisoLevel;
    }
}

// Stores the radius as well as returning it, so even a call that only asks changes ShipRadius. A
// box from (-3, -2, -6) to (3, 2, 6) has half sizes 3, 2 and 6, which gives a radius of 7. Pieces
// without a renderer are skipped.
float ShipyardManager::GetRadiusFromUnionObjectsBound(const Pieces& pieces) {
    Engine::Bounds all;
    for (const Engine::SceneObject* const piece : pieces) {
        const auto* const renderer = piece->Get<Renderer>();
        if (!renderer) continue;
        const Engine::Bounds bounds = renderer->WorldBounds();
        all.Include(bounds.Min());
        all.Include(bounds.Max());
    }
    return _shipRadius = Length(all.size / 2);
}

void ShipyardManager::CalculateRadiusOrSetGridRange(const Pieces& pieces, bool setGridRange) {
    const float radius = GetRadiusFromUnionObjectsBound(pieces);
    if (setGridRange) SetCellGridRange(radius);
}

void ShipyardManager::SetCellGridRange(float radius) {
    auto* const grid = cell_grid ? cell_grid->Get<Renderer>() : nullptr;
    // Without a grid that can be drawn, the shadow plane keeps its size too.
    if (!grid) return;
    if (const auto material = grid->SharedMaterial()) material->Set("_RadiusRange", radius);
    // The factor is the radius that the plane covers at scale 1: with 9, a radius of 18 gives a
    // scale of 2.
    const float scale = radius / fakeshadowPlaneScaleFactor;
    if (fakeshadow_plane) fakeshadow_plane->GetTransform().SetLocalScale({scale, scale, scale});
}

void ShipyardManager::HighLightShipPart(const Pieces& ship, const Pieces& chosen, const Engine::Color& color) {
    // Clears the whole ship first, otherwise the pieces chosen before would go on shining. Pieces
    // in the second list that are missing from the first are not cleared by a later call.
    CloseHighlightOjects(ship);
    SetPartsFocusValue(chosen, 1, color);
    CalculateRadiusOrSetGridRange(ship, true);
}

void ShipyardManager::CloseHighlightOjects(const Pieces& pieces) const {
    for (const Engine::SceneObject* const piece : pieces)
        for (Renderer* const renderer : piece->GetAll<Renderer>())
            if (const auto material = renderer->SharedMaterial()) material->Set("_IsFocus", 0.0f);
}

void ShipyardManager::SetPartsFocusValue(const Pieces& pieces, float focus, const Engine::Color& color) const {
    // Goes through all renderers of a piece. Since the values are set on shared materials, pieces
    // with the same material shine together.
    for (const Engine::SceneObject* const piece : pieces)
        for (Renderer* const renderer : piece->GetAll<Renderer>())
            if (const auto material = renderer->SharedMaterial()) {
                material->Set("_IsFocus", focus);
                material->Set("_ColorFocus", color);
            }
}
