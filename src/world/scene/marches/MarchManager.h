#pragma once

#include <cstdint>
#include <memory>

#include "core/types/OrderedMap.h"
#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "resources/loading/ObjectFieldSaveAsString.h"

class LineRenderAnimatedArrow;
class March;
class MarchController;
class MarchFollowEvent;
class MeshRenderAnimatedArrow;
class WorldMapCameraController;
class WorldMapUiController;

/// Shows the marches that the client knows of, and lets the camera follow one. A march goes when it arrives, even if
/// the server has not said so yet.
class MarchManager : public BaseComponent {
public:
    using MarchControllerWrap = Utility::ObjectFieldSaveAsString<MarchController>;
    using MeshRenderAnimatedArrowWrap = Utility::ObjectFieldSaveAsString<MeshRenderAnimatedArrow>;
    using LineRenderAnimatedArrowWrap = Utility::ObjectFieldSaveAsString<LineRenderAnimatedArrow>;
    /// Of a template with a SpriteShipController.
    using SpriteShipControllerWrap = Utility::TemplateObjectField;

    // The entry sets these two when the map is loaded.
    Engine::Field<WorldMapCameraController> CameraController{this, "CameraController", Engine::Unset::StaysEmpty};
    Engine::Field<WorldMapUiController> UIController{this, "UIController", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::Transform> MarchParent{this, "MarchParent"};

    /// Does nothing for one that is shown.
    void AddMarch(const std::shared_ptr<March>& march);
    /// Adds one that is not shown yet.
    void UpdateMarch(const std::shared_ptr<March>& march);
    void DeleteMarch(std::uint64_t id);
    void DeleteAllMarch();

    /// The player taps it: the camera follows, and its panel opens. Nothing happens while he places or aims something.
    void OnClickController(MarchController& controller);
    /// The template for a kind of ship in March::ShipTypeList; null when it is not loaded.
    std::shared_ptr<Engine::Template> GetShipController(int kind) const;

    void OnStart() override;
    void OnFixedFrame() override;

private:
    struct MarchInfo {
        std::shared_ptr<::March> March;
        Engine::Ref<::MarchController> MarchController;
    };

    void ShowMarchList();
    void Follow(MarchController& controller);
    void OnFollow(const MarchFollowEvent& event);
    void OnCloseTroopUI();
    /// Ends what is seen of it, and tells whoever waits for that.
    void Release(const MarchInfo& shown);

    int _waitTroopID = 0;  ///< a troop of the player that is followed as soon as its march is shown; 0 for none
    Core::OrderedMap<std::uint64_t, MarchInfo> _marchInfoDict;  ///< by the march's id
};
