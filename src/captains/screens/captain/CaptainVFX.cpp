/*
 * Runs the celebration in three steps that share _isEnd. Init clears the flag, sets the texts with
 * the old colour and starts the effect for a raised quality; OnVFXEnd sets the flag, brings in the
 * new colour and the loop; OnClick does nothing until the flag is set, then hands control back
 * through the callback stored by Init. Init therefore has to come first.
 */
#include "captains/screens/captain/CaptainVFX.h"

#include "app/subsystems/SystemManagerExtension.h"
#include "captains/Captain.h"
#include "captains/CaptainSystem.h"
#include "engine/object/ComponentClass.h"
#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Graphic.h"
#include "render/effects/EffectAnimatorPlayer.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/ships/CaptainSettings.h"

ENGINE_COMPONENT(CaptainVFX);

void CaptainVFX::Init(const std::shared_ptr<Captain>& captain, State state, const Engine::Color& oldColor,
                      const Engine::Color& newColor, Engine::Callback<void()> onEnd) {
    HOTFIX(Init, captain, state, oldColor, newColor, onEnd);
    _captain = captain;
    _onEnd = std::move(onEnd);
    _endColor = newColor;
    _isEnd = false;
    OnVFXEndEvent.Raise(false);
    const auto* const setting = TableManager::CaptainSettings::Get(captain->ID);
    NameText->SetStringKey(setting ? setting->Name : "");
    NameText->Graphic()->SetColor(oldColor);
    TipText->SetStringKey(state == State::Got ? "{UI_CaptainData_Join}" : "{UI_CaptainQuality_Up}");
    OnShowGotEvent.Raise(state == State::Got);
    UpgradeVFX->GetObject().SetActive(state == State::Upgrade);
    if (state == State::Upgrade) UpgradeVFX->Play("VFX_Captainup_AN");
    // A hire has no opening animation, so its end is reached here already. _isEnd must have been
    // cleared by now, or OnVFXEnd would return without doing anything.
    if (state == State::Got) OnVFXEnd();
}

void CaptainVFX::OnVFXEnd() {
    HOTFIX(OnVFXEnd);
    if (std::exchange(_isEnd, true)) return;
    OnVFXEndEvent.Raise(true);
    NameText->Graphic()->SetColor(_endColor);
    UpgradeVFX->Play("VFX_CaptainUP_LOOP");
}

void CaptainVFX::OnClick() {
    HOTFIX(OnClick);
    const auto* const captains = GetSubsystem<CaptainSystem>();
    if (!_isEnd || !captains || !captains->GetCaptain(_captain->ID)) return;
    _onEnd();
    UpgradeVFX->GetObject().SetActive(false);
    GetObject().SetActive(false);
}
