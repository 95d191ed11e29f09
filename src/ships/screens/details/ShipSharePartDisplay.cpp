/*
 * Draws a line and its card from one number, _nowAlphaValue, which grows from 0 to 1.
 * HandleHintShowOrHide is the pulse: for a yaw in sight it recomputes the points and then asks for
 * showing, otherwise for hiding. The tween that Show starts only raises the number; the line
 * itself grows when the next yaw comes in. _running holds one tween at a time: for the line, then
 * for the card, or for the fade-out.
 */
#include "ships/screens/details/ShipSharePartDisplay.h"

#include "engine/loop/Runtime.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/view/Camera.h"
#include "engine/view/LineRenderer.h"
#include "render/post/RenderSystem.h"
#include "ships/parts/PartInfoBind.h"
#include "ships/screens/parts/PartHintConfig.h"
#include "ships/screens/parts/PartSettingView.h"

ENGINE_COMPONENT(ShipSharePartDisplay);

namespace {

constexpr float MiddlePointScale = 3;  // bends are given in thirds of a unit

}  // namespace

void ShipSharePartDisplay::SetConfig(const PartHintConfig& config) {
    finalPoint = config.finalPoint;
    middlePoints.clear();
    for (const Engine::Vector3& point : config.middlePoints) middlePoints.push_back(point);
    showAngle = config.showAngle;
}

void ShipSharePartDisplay::SetPartData(const std::shared_ptr<PartInfoBind>& data) {
    _noData = !data;
    if (data)
        part->InitView(data->GetItemSetting(), data->Quality(), data->Level());
    else
        part->InitView(nullptr, int(ItemQualityLevel::NoQuality), 0);
    if (_noData) Hide();
}

Engine::Transform& ShipSharePartDisplay::EnterScene(Engine::Transform& model) {
    for (Engine::Ref<Engine::Transform>* const end : {&_from, &_to}) {
        // Made once and reused for later models, since LeaveScene takes the ends back under this
        // label.
        if (!*end) *end = Engine::SceneObject::Create("End of a line").GetTransform();
        (*end)->SetParent(&model, Engine::Keep::LocalPlacement);
    }
    _line->GetObject().layer = Engine::Service<Engine::Layers>().Number("Sky");  // which the water does not mirror
    return *_from;
}

// Lets the ends outlive the model that they were put under.
void ShipSharePartDisplay::LeaveScene() {
    for (const auto& end : {_from, _to})
        if (end) end->SetParent(&GetTransform(), Engine::Keep::LocalPlacement);
}

void ShipSharePartDisplay::HandleHintShowOrHide(float yaw) {
    const auto [first, last] = showAngle;
    // A range whose first bound is not below its last runs through zero: with 300 to 60, the yaws
    // 330 and 20 are in sight and 180 is not. Equal bounds let every yaw in.
    const bool isInSight = first < last ? yaw >= first && yaw <= last : yaw >= first || yaw <= last;
    if (!isInSight) return Hide();
    // The points come first, so that a line about to be enabled does not appear in its old shape.
    SetPartPoint();
    Show();
}

void ShipSharePartDisplay::Show() {
    // During a fade-out the line is still enabled, so a label that comes back into sight waits for
    // the end and then starts anew.
    if (_noData || _line->IsEnabled()) return;
    _running.Stop();
    _line->SetEnabled(true);
    _root->SetAlpha(0);
    _nowAlphaValue = 0;
    // The last fade-out left the line almost transparent.
    SetColorGradientAlpah(1);
    _running = Engine::TweenNumber(0, 1, fadingInLineTime, {this, &ShipSharePartDisplay::SetLineLength});
}

void ShipSharePartDisplay::SetLineLength(float length) {
    constexpr float Enough = 0.9f;
    _nowAlphaValue = length;
    // Past 0.9 the line snaps to its full length, and the card's fade takes over the tween.
    if (length <= Enough) return;
    _running.Stop();
    _nowAlphaValue = 1;
    _running = Engine::FadeTo(*_root, 1, fadingInPartTime);
}

void ShipSharePartDisplay::Hide() {
    if (!_line->IsEnabled() || _isFadingOut) return;
    _isFadingOut = true;
    _running.Stop();
    // Starts from the card's present opacity. If the card has not begun to appear, that is 0, and
    // the first step already ends the fade.
    _running = Engine::TweenNumber(_root->Alpha(), 0, fadingOutTime, {this, &ShipSharePartDisplay::FadeOut});
}

void ShipSharePartDisplay::FadeOut(float alpha) {
    constexpr float Gone = 0.1f;
    SetColorGradientAlpah(alpha);
    _root->SetAlpha(alpha);
    // Below a tenth everything is reset, so that the next Show begins with a line of no length.
    if (alpha >= Gone) return;
    _running.Stop();
    _root->SetAlpha(0);
    _line->SetEnabled(false);
    _isFadingOut = false;
    _nowAlphaValue = 0;
}

void ShipSharePartDisplay::SetPartPoint() {
    const auto* const camera = RenderSystem::GetTargetCamera();
    if (_noData || !camera) return;
    _to->SetLocalPosition(finalPoint);
    const Engine::Vector3 start = _from->Position();
    nowPosition = {start};
    // Bends are offsets from the part along the world's axes, while finalPoint is local to the
    // model.
    for (const Engine::Vector3& offset : middlePoints) nowPosition.push_back(start + offset * MiddlePointScale);
    nowPosition.push_back(_to->Position());

    // What is not reached yet lies at the tip.
    std::vector<Engine::Vector3>& drawn = _line->points.Get();
    drawn = {start};
    const std::size_t legs = nowPosition.size() - 1;
    for (std::size_t leg = 0; leg < legs; ++leg) {
        // Each leg takes an equal share of the growth, whatever its length. One bend makes two
        // legs: at 0.75 the first gets 1.5, capped to 1, and the second 0.5, so it is drawn
        // halfway.
        const float part = _nowAlphaValue * float(legs) - float(leg);
        drawn.push_back(part > 0 ? Engine::Mix(nowPosition[leg], nowPosition[leg + 1], std::min(part, 1.0f))
                                 : drawn.back());
    }

    const Engine::Vector3 place = camera->WorldToViewportPoint(_to->Position());
    _partTransform->SetAnchors({place.x, place.y}, {place.x, place.y});
}

void ShipSharePartDisplay::SetColorGradientAlpah(float alpha) {
    _line->alphas = Engine::LineGradient<float>{{0, alpha}};
}
