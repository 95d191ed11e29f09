/*
 * Splits a bar at a movable front and animates the light on both parts. OnCreated makes the
 * material copies that OnFrame later scrolls, and puts the front in the middle. One clock in
 * OnFrame drives both the scrolling and the hint.
 */
#include "battle/scene/overlays/BattleForce.h"

#include <cmath>

#include "battle/CampType.h"
#include "battle/units/base/BaseUnit.h"
#include "engine/loop/Runtime.h"
#include "engine/render/Material.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Graphic.h"

ENGINE_COMPONENT(BattleForce);

namespace {

/// Other bars keep the material as it is.
std::shared_ptr<Engine::Material> GiveOwnMaterial(Engine::Graphic& graphic) {
    graphic.material = std::make_shared<Engine::Material>(*graphic.material.Get());
    return graphic.material;
}

}  // namespace

void BattleForce::OnCreated() {
    HOTFIX(OnCreated);
    AtkHint->SetActive(false);
    _leftMat = GiveOwnMaterial(*LeftVFX);
    _rightMat = GiveOwnMaterial(*RightVFX);
    OnDefnederValueChanged(0.5f);
}

void BattleForce::OnDefnederValueChanged(float value) {
    HOTFIX(OnDefnederValueChanged, value);
    // The value is the defender's share: 0.7 puts the front at 0.3, with red from 0 to 0.3 and
    // green from there to 1. Nothing is clamped here.
    const float front = 1 - value;
    RedForce->SetAnchors({0, 0}, {front, 1});
    GreenForce->SetAnchors({front, 0}, {1, 1});
}

void BattleForce::ColorFor(bool isDefender) {
    HOTFIX(ColorFor, isDefender);
    using GameLogic::CampType;
    const ColorConfig& colors = *campColors[isDefender ? 1 : 0].Get();
    RedForce->GetObject().Get<Engine::Graphic>()->SetColor(colors.GetColor(int(CampType::Attacker)));
    GreenForce->GetObject().Get<Engine::Graphic>()->SetColor(colors.GetColor(int(CampType::Defender)));
}

void BattleForce::OnFrame() {
    HOTFIX(OnFrame);
    constexpr float HintTime = 0.8f;
    _timeStamp += Engine::Runtime::Current().Time().delta;
    // The flag is taken only once the time has come, and clearing it keeps later frames of the
    // round from restarting the hint.
    if (_timeStamp >= HintTime && std::exchange(_showHint, false)) {
        // The hint is still active from the round before, so it must go off first to appear anew.
        AtkHint->SetActive(false);
        AtkHint->SetActive(true);
    }
    if (_timeStamp > 1) {
        // Keeping the remainder holds the rhythm: 1.02 goes on from 0.02.
        _timeStamp = std::fmod(_timeStamp, 1.0f);
        _showHint = true;
    }
    for (Engine::Material* const material : {_leftMat.get(), _rightMat.get()})
        material->SetArea("_MainTex", {1, 1}, {_timeStamp, 0});
}
