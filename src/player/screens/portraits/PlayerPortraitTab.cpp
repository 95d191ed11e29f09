/*
 * Joins the two strips to one preview. Clicks and snaps on either strip swap a picture here and
 * play an effect, while the choice itself stays in the strips, which are asked for their ids on
 * saving. A listener held between enabling and disabling keeps the locks of the frames in step
 * with the VIP level.
 */
#include "player/screens/portraits/PlayerPortraitTab.h"

#include <utility>

#include "app/subsystems/SystemManagerExtension.h"
#include "engine/object/ComponentClass.h"
#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "player/screens/portraits/PlayerPortraitPanel.h"
#include "player/screens/portraits/VipFramePanel.h"
#include "player/system/PlayerSystem.h"
#include "render/effects/EffectAnimatorPlayer.h"
#include "tables/growth/PlayerLevelSettings.h"

ENGINE_COMPONENT(PlayerPortraitTab);

void PlayerPortraitTab::OnEnabled() {
    HOTFIX(OnEnabled);
    HideEffects();
    if (const auto* const player = GetSubsystem<PlayerSystem>())
        _vipListener = player->Vip().AddValueChangeListener(&PlayerPortraitTab::OnVipChanged, this);
}

void PlayerPortraitTab::OnDisableFromBase() {
    HOTFIX(OnDisableFromBase);
    // The field is emptied before the listener is unregistered, so a second disable finds nothing
    // to do.
    if (const auto listener = std::exchange(_vipListener, nullptr)) listener->Unregister();
}

void PlayerPortraitTab::OnVipChanged() {
    HOTFIX(OnVipChanged);
    vipFramePanel->RefreshAllVipFrameBtn();
    // The level can change while a frame is already chosen, so the button is judged again without
    // a click. An id that has no row disables it.
    const auto* const frame = TableManager::PortraitSettings::Get(vipFramePanel->GetFrameId());
    saveBtn->SetInteractable(frame && VipFrameBtn::IsUnlocked(*frame));
}

void PlayerPortraitTab::ShowOwn() {
    HOTFIX(ShowOwn);
    // The rows must be in the strip before it moves, because a row that it lacks is ignored.
    vipFramePanel->RefreshAllVipFrameBtn();
    vipFramePanel->MoveToOwn();
    playerPortraitPanel->MoveToOwn();
}

void PlayerPortraitTab::OnPortraitBtnClick(const TableManager::PortraitSetting* setting) {
    HOTFIX(OnPortraitBtnClick, setting);
    portraitImage->SetSprite(icons.Get()->GetSprite(setting->IconResource));
    PlayEffect(*changeProtraitEffect, changeProtraitStateName);
}

void PlayerPortraitTab::OnVipFrameBtnClick(const TableManager::PortraitSetting* setting) {
    HOTFIX(OnVipFrameBtnClick, setting);
    vipFrameImage->SetSprite(icons.Get()->GetSprite(setting->IconResource));
    saveBtn->SetInteractable(VipFrameBtn::IsUnlocked(*setting));
    PlayEffect(*changeFrameEffect, changeFrameStateName);
}

void PlayerPortraitTab::OnSaveClick() {
    HOTFIX(OnSaveClick);
    auto* const player = GetSubsystem<PlayerSystem>();
    if (!player) return;
    // Both ids go out together, so changing only the head sends the frame that its strip rests on
    // as well.
    player->RequestChangePortrait(playerPortraitPanel->GetPortraitId(), vipFramePanel->GetFrameId());
    PlayEffect(*saveEffect, saveStateName);
}

void PlayerPortraitTab::HideEffects() {
    HOTFIX(HideEffects);
    for (EffectAnimatorPlayer* const effect : {changeProtraitEffect.Get(), changeFrameEffect.Get(), saveEffect.Get()})
        effect->GetObject().SetActive(false);
}

void PlayerPortraitTab::PlayEffect(EffectAnimatorPlayer& effect, Engine::NameId state) {
    HOTFIX(PlayEffect, effect, state);
    // The three effects share the view one at a time; hiding them all first also switches off the
    // one about to play, so its object is enabled afresh on a repeat.
    HideEffects();
    effect.GetObject().SetActive(true);
    effect.Play(state);
}
