/*
 * Shows a mailed tower from the ids and the effect value in the mail. Init looks up the tower row,
 * then the effect row, then its attribute. It stops at the first one missing, so whatever was
 * found before still shows.
 */
#include "defences/screens/towers/PowerTowerMailUI.h"

#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "core/text/ORVUtility.h"
#include "defences/screens/towers/PowerTowerViews.h"
#include "engine/script/Hotfix.h"
#include "services/localisation/LanguageSwitcher.h"
#include "social/mail/MailExtraData.h"
#include "tables/base/PowerTowerSettings.h"
#include "tables/items/AttributeTypeSettings.h"
#include "ui/numbers/AmountText.h"
#include "ui/text/UITextHandler.h"

ENGINE_COMPONENT(PowerTowerMailUI);

void PowerTowerMailUI::Init(const MailExtraData::PowerTowerData& tower) {
    HOTFIX(Init, tower);
    // Blanked first, so that an early return leaves no text of an earlier mail.
    LevelText->SetText("");
    NameText->SetStringKey("");
    PowerText->SetAmount(0);
    AbilityText->SetStringKey("");
    ValueText->SetText("");
    const auto* const row = TableManager::PowerTowerSettings::Get(tower.PowerTowerID);
    if (!row) return Debug::LogErrorFormat("a mail tells of the unknown power tower {0}", tower.PowerTowerID);
    PowerTowerViews::ShowIcon(*Icon, TowerIconCollection, row->IconResources);
    LevelText->SetText(ORVUtility::RomanNumerals(row->Level));
    NameText->SetStringKey(row->Name);

    const auto* const effect = TableManager::PowerTowerEffectSettings::Get(tower.EffectId);
    if (!effect) return;
    // The value as a share of its maximum: 0.15 of 0.2 gives 0.75. A maximum of 0 gives 0 instead
    // of a division by zero.
    const float share = effect->ValueMax > 0 ? tower.EffectValue / effect->ValueMax : 0;
    PowerText->SetAmount(TableManager::PowerTowerSetting::GetPower(effect->BasePower, share));
    const auto* const attribute = effect->TypeSetting();
    if (!attribute) return;
    AbilityText->SetStringKey(attribute->Name);
    ValueText->SetText(attribute->ValueString(tower.EffectValue));
}
