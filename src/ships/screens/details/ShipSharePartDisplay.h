#pragma once

#include <memory>
#include <vector>

#include "engine/motion/Tween.h"
#include "engine/template/Field.h"

class PartInfoBind;
class PartSettingView;
struct PartHintConfig;
namespace Engine {
class CanvasGroup;
class LineRenderer;
class RectTransform;
}  // namespace Engine

/// The card of one part, with a line that leads from the part on a ship's model to it. The line grows out of the part,
/// and then the card appears.
class ShipSharePartDisplay : public Engine::Component {
public:
    void SetConfig(const PartHintConfig& config);
    /// Null empties the label, which then stays hidden.
    void SetPartData(const std::shared_ptr<PartInfoBind>& data);
    /// By the angle from which the model is seen, in degrees.
    void HandleHintShowOrHide(float yaw);
    void Show();
    void Hide();

    /// Puts both ends of the line into the scene. The first marks the part; whoever builds the model places it.
    Engine::Transform& EnterScene(Engine::Transform& model);
    void LeaveScene();

private:
    void SetPartPoint();
    void SetColorGradientAlpah(float alpha);
    void SetLineLength(float length);
    void FadeOut(float alpha);

    Engine::Field<float> fadingInLineTime{this, "fadingInLineTime", 0.5f};
    Engine::Field<float> fadingInPartTime{this, "fadingInPartTime", 0.5f};
    Engine::Field<float> fadingOutTime{this, "fadingOutTime", 0.5f};
    Engine::Field<Engine::LineRenderer> _line{this, "_line"};
    Engine::Field<PartSettingView> part{this, "part"};
    Engine::Field<Engine::RectTransform> _partTransform{this, "_partTransform"};
    Engine::Field<Engine::CanvasGroup> _root{this, "_root"};

    std::vector<Engine::Vector3> middlePoints;
    Engine::Vector3 finalPoint{0, 0.3f, 0};
    Engine::Vector2 showAngle;
    Engine::Ref<Engine::Transform> _from, _to;
    bool _noData = true;
    bool _isFadingOut = false;
    Engine::Tween _running;
    std::vector<Engine::Vector3> nowPosition;  ///< the points of the whole line
    float _nowAlphaValue = 0;                  ///< how much of the line is drawn
};
