/*
 * Shows the player's antimatter against its maximum, and a row for each war weapon in the tables.
 * OnShow listens to both amounts and to weapon changes, and each of these redraws only its own
 * part. OnHide ends the event listeners and, separately, the two property listeners held in
 * fields.
 */
#include "world/screens/weapons/WarWeaponTab.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "player/system/PlayerSystem.h"
#include "tables/world/WeaponSettings.h"
#include "ui/lists/ListScrollRect.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/text/UITextHandler.h"
#include "world/screens/weapons/WarWeaponListItem.h"
#include "world/weapons/WeaponEvents.h"

ENGINE_COMPONENT(WarWeaponTab);

void WarWeaponTab::OnShow() {
    HOTFIX(OnShow);
    OnHide();  // it may be shown already
    GetObject().SetActive(true);
    if (const auto* const player = GetSubsystem<PlayerSystem>()) {
        _antiMatterListener = player->AntiMatter().AddValueChangeListener(&WarWeaponTab::ShowAntimatter, this);
        _maxAntiMatterListener = player->MaxAntiMatter().AddValueChangeListener(&WarWeaponTab::ShowAntimatter, this);
    }
    RegisterListener<WarWeaponInfoChangedEvent>(&WarWeaponTab::ShowWeapons);
    ShowAntimatter();
    ShowWeapons();
}

void WarWeaponTab::OnHide() {
    HOTFIX(OnHide);
    GetObject().SetActive(false);
    UnregisterAllEvent();
    // The field is emptied before the listener is ended, and a null one is skipped, so OnHide may
    // run twice in a row or before the first OnShow.
    for (auto* const listener : {&_antiMatterListener, &_maxAntiMatterListener})
        if (const auto ended = std::exchange(*listener, nullptr)) ended->Unregister();
}

void WarWeaponTab::ShowAntimatter() {
    HOTFIX(ShowAntimatter);
    const auto* const player = GetSubsystem<PlayerSystem>();
    if (!player) return;
    const int amount = player->AntiMatter().Value(), most = player->MaxAntiMatter().Value();
    itemAmount->SetText(Core::Format("{0:#,0}/{1:#,0}", amount, most));
    // The casts prevent integer division: 250 of 1000 fills 0.25 of the bar, not 0. A maximum of 0
    // gives an empty bar.
    bar->SetFillAmount(most > 0 ? float(amount) / float(most) : 0);
}

void WarWeaponTab::ShowWeapons() {
    HOTFIX(ShowWeapons);
    std::vector<const TableManager::WarWeaponSetting*> settings;
    // Taken by reference because the rows keep these pointers; the address of a copy made in the
    // loop would dangle.
    for (const TableManager::WarWeaponSetting& setting : TableManager::WarWeaponSettings::GetAll())
        settings.push_back(&setting);
    // Locked rows do not watch their weapon in OnFrame, so a weapon that gets unlocked shows up
    // through this update.
    _weapons.Update(*itemTemplate, settings, &WarWeaponListItem::SetWarWeaponSetting);
}

void WarWeaponTab::OnClickGot() {
    HOTFIX(OnClickGot);
    MessageBoxManager::Instance()->Show(MessageBoxRequest::CreateSingleButton("{UI_Instructions}", "{UI_WarWeapon_18}",
                                                                              MessageBoxRequest::ConfirmStringKey, {}));
}
