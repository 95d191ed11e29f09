/*
 * Runs the window that raises a captain's quality with medals. OnShow keeps the init data in
 * _initData, which the listeners then update, and Init draws both sides, the abilities and the
 * medal count from it. A click starts the effect and sends the upgrade event; while the effect
 * object is active, further clicks and record changes are ignored. OnQualityUpEnd closes the
 * window, and OnHide switches the effect off.
 */
#include "captains/screens/promotion/CaptainQualityUI.h"

#include "app/CommonNames.h"
#include "captains/Captain.h"
#include "captains/CaptainSystemEvents.h"
#include "captains/CurrentRecord.h"
#include "captains/Medal.h"
#include "captains/screens/captain/CaptainIconUI.h"
#include "captains/screens/captain/CaptainUI.h"
#include "captains/screens/medals/MedalLinkUI.h"
#include "captains/screens/promotion/CaptainQualityAbilityItemUI.h"
#include "core/text/ORVUtility.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Readiness.h"
#include "engine/ui/Text.h"
#include "events/catalogue/CaptainEvents.h"
#include "events/catalogue/SubsystemEvents.h"
#include "protocol/messages/Battles.h"
#include "render/effects/EffectAnimatorPlayer.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/items/AbilitySettings.h"
#include "tables/items/ItemSettings.h"
#include "tables/ships/CaptainRankSettings.h"
#include "tables/ships/CaptainSettings.h"
#include "ui/hints/HintManager.h"
#include "ui/switches/ColorSwitcher.h"
#include "ui/windows/UIManager.h"
#include "ui/windows/UISetting.h"
#include "views/items/ItemActions.h"
#include "views/items/ItemInfoBindView.h"

ENGINE_COMPONENT(CaptainQualityUI);

void CaptainQualityUI::OnCreated() {
    HOTFIX(OnCreated);
    UIRootHandler::OnCreated();
    RegisterListener(&CaptainQualityUI::OnMedalNotify);
    RegisterListener<CaptainNotifyEvent>(&CaptainQualityUI::OnRecordsChanged);
    RegisterListener<Subsystems::OnAllSysteManagerReadyEvent>(&CaptainQualityUI::OnRecordsChanged);
}

void CaptainQualityUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    // Kept before Init runs, since RefreshAbilities and RefreshMedalAmount read the captain and
    // medals from _initData, not from Init's parameter.
    _initData = std::dynamic_pointer_cast<UIInitData>(InitData());
    Init(Engine::TakeData<UIInitData>(InitData()).Captain);
}

void CaptainQualityUI::OnRecordsChanged() {
    HOTFIX(OnRecordsChanged);
    // During the effect the window keeps showing the quality that is being left; a redraw would
    // already move both sides one step on, or close the window at the top quality.
    if (!_initData || VFXPlayer->GetObject().IsActiveSelf()) return;
    _initData->Captain = CurrentRecordOf(_initData->Captain);
    const auto medal = NeedSubsystem<CaptainSystem>().GetMedal(_initData->Captain->ID);
    // The stored data is renewed even while the window is hidden; only the drawing waits for it to
    // be visible.
    _initData->MedalAmount = medal ? medal->Count : 0;
    if (IsVisible()) Init(_initData->Captain);
}

void CaptainQualityUI::OnHide() {
    HOTFIX(OnHide);
    // An effect object left active would block clicks and record changes at the next showing.
    VFXPlayer->GetObject().SetActive(false);
}

void CaptainQualityUI::Init(const std::shared_ptr<Captain>& captain) {
    HOTFIX(Init, captain);
    // At the top quality there is no next side to draw, so the window closes before anything is
    // filled.
    if (captain->IsMaxQuality()) return DestroyUI();
    _medalItemSetting = TableManager::ItemSettings::GetItemsByCaptainID(captain->ID);
    // The right side is a temporary captain with the same id, level, experience and rank but one
    // quality higher, so a captain of quality 2 stands beside himself at 3. The real record is not
    // touched.
    ShowSide({OldCaptain, OldQualityName, OldQualityColor}, captain);
    ShowSide({NewCaptain, NewQualityName, NewQualityColor},
             std::make_shared<Captain>(captain->ID, captain->Level, captain->Exp, captain->Quality + 1, captain->Rank,
                                       0, 0, ECaptainOccupation::None));
    RefreshAbilities();
    MedalItem->InitView(_medalItemSetting, false);
    MedalItem->onClick = {this, &CaptainQualityUI::ShowItemHint};
    RefreshMedalAmount();
}

void CaptainQualityUI::ShowSide(const Side& side, const std::shared_ptr<Captain>& captain) {
    side.icon->Refresh(captain, CaptainIconUI::IconType::Head);
    side.name->SetStringKey(captain->QualityString());
    side.color->Switch(captain->Quality);
}

// Pairs the rows with skills by position: the fixed skills first, then Skill5ID for a row beyond
// them. Rows at or past the unlocked count are hidden, as are those whose skill or ability is not
// in the tables. With four fixed skills and three unlocked, places 0 to 2 can show and place 3 is
// hidden.
void CaptainQualityUI::RefreshAbilities() {
    HOTFIX(RefreshAbilities);
    using namespace TableManager;
    const Captain& captain = *_initData->Captain;
    const auto fixedSkills = CaptainSettings::Get(captain.ID)->CaptainSkill();
    const int unlocked = CaptainRankSettings::GetMaxUnlockSkillCount(captain.Rank);
    for (int place = 0; CaptainQualityAbilityItemUI* const row : AbilityItems) {
        const int skillId = place < int(fixedSkills.size()) ? fixedSkills[std::size_t(place)] : captain.Skill5ID;
        // The count moves on only here, after skillId has used the same place.
        const auto* const skill = place++ < unlocked ? CaptainSkillSettings::Get(skillId) : nullptr;
        const auto* const ability = skill ? AbilitySettings::Get(skill->Ability) : nullptr;
        row->GetObject().SetActive(ability != nullptr);
        if (ability)
            row->Init(skill->Name, ability->ValueString(captain.Quality, false),
                      ability->ValueString(captain.Quality + 1, false));
    }
}

void CaptainQualityUI::RefreshMedalAmount() {
    HOTFIX(RefreshMedalAmount);
    const int needed = _initData->Captain->UpgradeMedalAmount();
    // Exactly the needed amount is enough: 20 of 20 makes the button ready. OnClickQualityUp
    // relies on this flag, so each change of MedalAmount needs this method afterwards.
    _itemEnough = _initData->MedalAmount >= needed;
    upgrade->SetReady(_itemEnough);
    MedalAmountText->SetText(ORVUtility::ItemNeedAmountText(_initData->MedalAmount, needed));
}

void CaptainQualityUI::OnMedalNotify(const MedalNotifyEvent& event) {
    HOTFIX(OnMedalNotify, event);
    // Notices for other captains, or before the first showing, are dropped.
    if (!_initData || event.MedalRef->ID != _initData->Captain->ID) return;
    _initData->MedalAmount = event.MedalRef->Count;
    RefreshMedalAmount();
}

void CaptainQualityUI::ShowItemHint(int id, Engine::RectTransform* target) {
    HOTFIX(ShowItemHint, id, target);
    ItemActions::ShowHint(id, target);
}

void CaptainQualityUI::OnClickQualityUp() {
    HOTFIX(OnClickQualityUp);
    if (!_itemEnough) return HintManager::PushHintMessage("{UI_CaptainUpgradeClass_NeedMaterial}");
    // The active effect doubles as a lock, so a second click can't send a second request.
    if (VFXPlayer->GetObject().IsActiveSelf()) return;
    VFXPlayer->GetObject().SetActive(true);
    VFXPlayer->Play();
    const Captain& captain = *_initData->Captain;
    // If the captain window is alive, its init data is marked in place with the upgrade state and
    // the present quality. That happens before the event is sent, while the captain still has the
    // old quality.
    if (const auto* const window = UIManager::Instance()->GetSetting(UIName::CaptainUI); window && window->IsAlive()) {
        auto& shown = Engine::TakeData<CaptainUI::CaptainInitData>(window->RootHandle()->InitData());
        shown.CurState = CaptainUI::CaptainInitData::State::Upgrade;
        shown.PreQuality = captain.Quality;
    }
    SendEvent(UpgradeCaptainEvent::Allocate(captain.ID));
}

void CaptainQualityUI::OnClickGo() {
    HOTFIX(OnClickGo);
    if (!_medalItemSetting) return;
    // Hands over the medals needed and owned, so the other window opens with the same numbers.
    UIManager::Instance()->Show(
        UIName::MedalLinkUI, std::make_shared<MedalLinkUI::MedalLinkInitData>(
                                 *_medalItemSetting, _initData->Captain->UpgradeMedalAmount(), _initData->MedalAmount));
}

void CaptainQualityUI::OnQualityUpEnd() {
    HOTFIX(OnQualityUpEnd);
    DestroyUI();
}
