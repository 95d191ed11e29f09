/*
 * Shows the piggy bank's level, contents and bonus, and the button that fits its state. UpdateView
 * runs at the start and again on each store refresh, and it remembers the level it showed to
 * notice a rise. The click handlers either ask the store for the free bank or open the sign-in
 * window on the piggy bank's tab.
 */
#include "events_and_quests/screens/daily/SignInPiggyItem.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "core/text/ORVUtility.h"
#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "events_and_quests/screens/daily/SignInUIIniData.h"
#include "services/localisation/LanguageSwitcher.h"
#include "services/localisation/LocalizationManager.h"
#include "store/StoreGroup.h"
#include "store/StoreSystem.h"
#include "store/StoreSystemEvents.h"
#include "tables/growth/PlayerLevelSettings.h"
#include "ui/images/ImageLoader.h"
#include "ui/switches/SceneObjectSwitch.h"
#include "ui/windows/UIManager.h"
#include "views/store/PackageBuyButton.h"

ENGINE_COMPONENT(SignInPiggyItem);

void SignInPiggyItem::OnStart() {
    HOTFIX(OnStart);
    UpdateView();
    RegisterListener<StoreRefreshEvent>(&SignInPiggyItem::UpdateView);
}

void SignInPiggyItem::OnEnabled() {
    HOTFIX(OnEnabled);
    LevelUpEffect->SetActive(false);
}

void SignInPiggyItem::UpdateView() {
    HOTFIX(UpdateView);
    const auto* const store = GetSubsystem<StoreSystem>();
    const auto info = store ? store->StoreGroupInfo->PiggyInfo : nullptr;
    if (!info) return;
    const int level = info->Piggy->level;
    // Level 0 means that nothing has been shown yet, so the first view plays no effect. Going from
    // 2 to 3 plays it; the same or a lower level doesn't.
    if (_currentPiggyLevel > 0 && _currentPiggyLevel < level) PlayLevelUpEffect();
    _currentPiggyLevel = level;
    PiggyLevel->SetStringKey(LocalizationManager::LevelString(level));
    // Button and price come before the table checks below, so they are up to date even when a
    // setting is missing and the rest keeps its old values.
    SetButtonState(*info);
    if (PriceItem) PriceItem->SetPackage(info);

    const auto* const extra = info->ExtraBufferSetting();
    if (!extra) return Debug::LogErrorFormat("ExtraBufferSetting is null piggy level:{0}", level);
    if (!info->CapacitySetting()) return Debug::LogErrorFormat("CapacitySetting is null piggy level:{0}", level);
    BonusText->SetStringKey("CashFlow_10044", {extra->Value1});
    ImageLoader::LoadByIconResourceId(extra->Value2, IconImage);
    AccumulateGold->SetStringKey(GetAccumulateString(*info));
    FullState->SetActive(info->IsBufferFull());
}

void SignInPiggyItem::SetButtonState(const PiggyInfo& piggy) {
    HOTFIX(SetButtonState, piggy);
    if (!ButtonSwitcher) return;
    // The empty bank is tested first: at level 1 with nothing in it the button is disabled, not
    // free. The numbers of the enum are the places in the switch, so they must match its order.
    ButtonSwitcher->Switch(int(piggy.Piggy->buffer == 0  ? PiggyButtonState::Disable
                               : piggy.Piggy->level == 1 ? PiggyButtonState::Free
                                                         : PiggyButtonState::Enable));
}

std::string SignInPiggyItem::GetAccumulateString(const PiggyInfo& piggy) const {
    HOTFIX(GetAccumulateString, piggy);
    std::string amount = Core::Format("{0:#,0}", piggy.BufferWithLimit());
    // Coloured before the bonus is joined on, so the red covers the amount alone.
    if (piggy.IsBufferFull()) amount = ORVUtility::RichTextEffect(amount, ORVUtility::COLOR_CODE_RED);
    const int bonus = piggy.GetExtraBonus();
    // With the default key, 1500 and a bonus of 200 become 1,500 followed by a yellow +200. A key
    // set elsewhere has to keep both places, {0} for the amount and {1} for the bonus.
    return bonus == 0 ? amount : Core::Format(Core::RuntimeFormat{AccumulateKey.Get()}, amount, bonus);
}

void SignInPiggyItem::PlayLevelUpEffect() {
    HOTFIX(PlayLevelUpEffect);
    // Off first, because switching on an object that is already on would not start its effect
    // again.
    LevelUpEffect->SetActive(false);
    LevelUpEffect->SetActive(true);
}

void SignInPiggyItem::OnClickFree() {
    HOTFIX(OnClickFree);
    if (auto* const store = GetSubsystem<StoreSystem>()) store->SendBuyFreePiggy();
}

void SignInPiggyItem::OnClickGoto() {
    HOTFIX(OnClickGoto);
    auto* const windows = UIManager::Instance();
    // Closing comes first, or the window opened next would be closed along with the others.
    windows->CloseAllUIScene();
    // SignInUI reads this data in its OnShow to choose the tab.
    windows->Show(UIName::SignInUI, std::make_shared<SignInUIIniData>(SignInUIType::PiggyBank));
}
