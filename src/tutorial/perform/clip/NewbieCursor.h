#pragma once

#include <memory>

#include "engine/template/Field.h"
#include "engine/template/Template.h"

class ICursorLocator;
class NewbieCursorHint;
namespace Engine {
class Camera;
class CanvasScaler;
}  // namespace Engine

/// The hand with which a lesson points, the light around its target, and what it says.
class NewbieCursor : public Engine::Component {
public:
    void SetActive(bool state);
    /// Points at this place of the world, on a widget or in the scene. Without a locator only the light is shown.
    void Reposition(bool isRectTransform, Engine::Vector3 center, const ICursorLocator* locator, bool hasRing);

    void OnCreated() override;

private:
    Engine::Camera* GetCamera() const;
    void PlaceHint(bool isRectTransform, const Engine::Vector3& center, const ICursorLocator& locator);

    Engine::Field<Engine::CanvasScaler> _canvasScaler{this, "_canvasScaler"};  ///< on the canvas that it belongs to
    Engine::Field<std::shared_ptr<Engine::Template>> _touchEffect{this, "_touchEffect"};
    Engine::Field<std::shared_ptr<Engine::Template>> _cursor{this, "_cursor"};
    Engine::Field<float> _offset{this, "_offset"};  ///< from the middle of the target to the hand, and to a hint beside
    Engine::Field<NewbieCursorHint> _hint{this, "_hint"};
    Engine::Field<float> _followOffset{this, "_followOffset"};  ///< from the hand to a hint that follows it
    Engine::Ref<Engine::SceneObject> _ringGo;
    Engine::Ref<Engine::Transform> _cursorTrans;  ///< the hand
};
