/*
 * Draws a ship's model in a scene of its own and shows the result as a picture in the interface.
 * Enabling creates the scene and finds its parts, Refresh orders a model, and OnModelBuilt
 * measures it once it is there. OnFrame keeps the picture as large as its place on the screen. The
 * camera is placed again after a new model or a new picture, since its distance depends on the
 * radius of the one and the shape of the other.
 */
#include "ships/screens/shipyard/ShipyardStage.h"

#include <algorithm>

#include "core/collections/EnumExtensionMethods.h"
#include "engine/loop/Runtime.h"
#include "engine/object/Transform.h"
#include "engine/render/Graphics.h"
#include "engine/template/Operations.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/view/Camera.h"
#include "engine/view/Renderer.h"
#include "ships/ShipSetInfo.h"
#include "ships/scene/models/AvatarProcessorInterface.h"
#include "ships/screens/shipyard/ShipyardController.h"
#include "ships/screens/shipyard/ShipyardManager.h"
#include "tables/ships/ShipSettings.h"

ENGINE_COMPONENT(ShipyardStage);
ENGINE_OPERATION(ShipyardStage, Turn);

namespace {

/// The picture is drawn larger than it is shown, which smooths its edges.
constexpr float Oversampling = 2;

}  // namespace

void ShipyardStage::OnEnabled() {
    const auto& stage = stageTemplate.Get();
    if (!stage) return;
    _stage = stage->Instantiate();
    // The whole tree gets the layer before the camera's mask is made from it.
    _stage->SetLayerOfTree(GetRuntime().Service<Engine::Layers>().Number("Shipyard"));
    _manager = _stage->GetInChildren<ShipyardManager>();
    _ship = _stage->GetInChildren<AvatarProcessorInterface>();
    _camera = _stage->GetInChildren<Engine::Camera>();
    // One bit for each layer, so layer 5 gives 32. The camera sees nothing but the stage.
    _camera->cullingMask = 1 << _stage->layer;
    // Comes last, so that a Refresh it leads to finds the parts of the stage.
    ShownShipsView::OnEnabled();
}

void ShipyardStage::OnDisableFromBase() {
    ShownShipsView::OnDisableFromBase();
    // The model goes with the stage. Without this the same ship would count as built after the
    // next enabling, and the new stage would stay empty.
    _builtId = 0;
    // The interface must let go of the picture before it is given back.
    if (_picture) picture->SetTexture(nullptr);
    Engine::Service<Engine::Graphics>().GiveBack(_picture);
    if (_stage) _stage->Destroy();
}

void ShipyardStage::OnFrame() {
    // The layout settles the size, which also follows that of the screen.
    const auto* const canvas = GetObject().GetInParents<Engine::Canvas>();
    // A place 400 units wide at a canvas scale of 1.5 gets a picture 1200 pixels wide.
    const Engine::Vector2 size = picture->GetRect().Size() * (canvas->ScaleFactor() * Oversampling);
    // Below one pixel there is nothing to draw yet. The sizes are compared as whole numbers, as
    // they were borrowed; a fraction would otherwise ask for a new picture on each frame.
    if (size.x < 1 || size.y < 1 || (_picture && _picture->width == int(size.x) && _picture->height == int(size.y)))
        return;
    auto& graphics = Engine::Service<Engine::Graphics>();
    graphics.GiveBack(_picture);
    _picture = graphics.Borrow(int(size.x), int(size.y), 24);
    _camera->targetTexture = _picture;
    picture->SetTexture(_picture);
    PlaceCamera();
}

void ShipyardStage::Refresh(const std::shared_ptr<ShipSetInfo>& ship) {
    ShownShipsView::Refresh(ship);
    const bool isUpgrade = _controller->ManufactureType() == ShipManufactureType::Upgrade;
    const int shipId = isUpgrade ? ship->ShipId + 1 : ship->ShipId;
    const auto* const setting = TableManager::ShipSettings::Get(shipId);
    // The exchange stands last, so the id is noted only if a model can be ordered. The same id
    // ends here, so a mere change in the number of ships doesn't build the model again.
    if (!setting || !_ship || shipId == std::exchange(_builtId, shipId)) return;
    AvatarConfig basicParts;
    _ship->InitAvatarData(EnumExtensionMethods::ToUnitType(EShipType(setting->Type)), setting->Level, basicParts,
                          {.onInitDone = {this, &ShipyardStage::OnModelBuilt}});
}

void ShipyardStage::OnModelBuilt(Engine::SceneObject& model) {
    // The model arrives after the stage got its layer, and the camera would not draw it without
    // the same one.
    model.SetLayerOfTree(_stage->layer);
    ShipyardManager::Pieces pieces;
    for (const Engine::Renderer* const renderer : model.GetAllInChildren<Engine::Renderer>())
        pieces.push_back(&renderer->GetObject());
    // Sets the radius that PlaceCamera multiplies by, so it has to come first.
    _manager->CalculateRadiusOrSetGridRange(pieces, true);
    PlaceCamera();
}

void ShipyardStage::PlaceCamera() {
    constexpr float Headroom = 0.12f;  // for the texts above the ship
    constexpr float Shape = 1.7f;      // of a picture that has room for bow and stern at the usual distance
    Engine::Transform& eye = _camera->GetTransform();
    // A narrow picture needs more distance to hold the ship's length. At an aspect of 0.85 the
    // factor is 2, so 3.3 radii become 6.6; from 1.7 upwards it stays at 1.
    const float distance = cameraDistance * std::max(1.0f, Shape / _camera->Aspect());
    // Steps back from the world's origin against the direction of view, so the camera's rotation
    // is kept and the stage has to stand at the origin.
    eye.SetPosition((eye.Up() * Headroom - eye.Forward() * distance) * _manager->ShipRadius());
}

void ShipyardStage::Turn(float pixels) {
    constexpr float DegreesPerPixel = 0.33f;
    if (!_ship) return;
    Engine::Transform& ship = _ship->GetTransform();
    // 100 pixels turn the ship by 33 degrees, against the sign of the movement. The other two
    // angles are set to 0.
    ship.SetLocalEulerAngles({0, ship.LocalEulerAngles().y - pixels * DegreesPerPixel, 0});
}
