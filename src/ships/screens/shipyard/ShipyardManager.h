#pragma once

#include <vector>

#include "engine/object/Component.h"
#include "engine/template/Field.h"

/// The stage on which a shipyard shows a ship. It fits itself to the ship, and has sharper shadows as long as it is
/// there. The lists name the objects of the ship's pieces.
class ShipyardManager : public Engine::Component {
public:
    using Pieces = std::vector<Engine::SceneObject*>;

    void InitializeShipAndProps(Engine::SceneObject& ship, const Pieces& armors, const Pieces& weapons,
                                const Pieces& engines, const Pieces& others);

    /// Of a ball around the middle of a box that holds the world's origin and all that is drawn.
    float GetRadiusFromUnionObjectsBound(const Pieces& pieces);
    float ShipRadius() const { return _shipRadius; }
    void SetShipRadius(float radius) { _shipRadius = radius; }
    void CalculateRadiusOrSetGridRange(const Pieces& pieces, bool setGridRange);
    void SetCellGridRange(float radius);
    /// Sharpens the textures of the pieces.
    void SetTextureAnisoLevel(const Pieces& pieces) const;

    /// Makes some pieces of the ship shine, and no others.
    void HighLightShipPart(const Pieces& ship, const Pieces& chosen, const Engine::Color& color);
    void CloseHighlightOjects(const Pieces& pieces) const;
    void SetPartsFocusValue(const Pieces& pieces, float focus, const Engine::Color& color) const;

    void OnCreated() override;
    void OnDestroyed() override;

private:
    Engine::Field<Engine::SceneObject> cell_grid{this, "cell_grid", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::SceneObject> fakeshadow_plane{this, "fakeshadow_plane", Engine::Unset::StaysEmpty};
    Engine::Field<float> fakeshadowPlaneScaleFactor{this, "fakeshadowPlaneScaleFactor", 9};
    Engine::Field<float> realtimeShadowDistanceQuality{this, "realtimeShadowDistanceQuality", 3.5f};
    Engine::Field<float> realtimeShadowNearPlaneOffset{this, "realtimeShadowNearPlaneOffset", 2};
    Engine::Field<float> shipyardWorldScaleFactor{this, "shipyardWorldScaleFactor", 100};
    Engine::Field<int> GlobalTextureAnisoLevel{this, "GlobalTextureAnisoLevel", 8};

    float originSystemShadowDistance = 0, originSystemShadowNearPlaneOffset = 0;
    float _shipRadius = 0;
};
