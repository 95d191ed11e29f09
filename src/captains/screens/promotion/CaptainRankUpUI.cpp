/*
 * Runs the window that promotes a captain to the next rank. OnShow and the record listener both go
 * through Init, which stores captain and rank and then draws the icons, the next skill, the gains,
 * the item costs and the level condition. The costs and the level each set a flag, and the promote
 * button needs both. A click starts the effect and sends the event; until the effect ends, changed
 * records and items don't redraw the window, which then closes.
 */
#include "captains/screens/promotion/CaptainRankUpUI.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "captains/Captain.h"
#include "captains/CaptainExpItemUiInitData.h"
#include "captains/CaptainSystemEvents.h"
#include "captains/CurrentRecord.h"
#include "captains/screens/captain/CaptainItemUI.h"
#include "captains/screens/medals/MedalLinkUI.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Readiness.h"
#include "events/catalogue/CaptainEvents.h"
#include "events/catalogue/ItemEvents.h"
#include "events/catalogue/SubsystemEvents.h"
#include "items/ItemSystem.h"
#include "render/effects/EffectAnimatorPlayer.h"
#include "services/localisation/LanguageSwitcher.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/items/AbilitySettings.h"
#include "tables/items/ItemSettings.h"
#include "tables/ships/CaptainRankSettings.h"
#include "tables/ships/CaptainSettings.h"
#include "ui/hints/HintManager.h"
#include "ui/images/SpriteSwitcher.h"
#include "ui/windows/UIManager.h"
#include "views/abilities/AbilityListItem.h"

using TableManager::CaptainRankSettings;

ENGINE_COMPONENT(CaptainRankUpUI);

void CaptainRankUpUI::OnCreated() {
    HOTFIX(OnCreated);
    UIRootHandler::OnCreated();
    RegisterListener<CaptainNotifyEvent>(&CaptainRankUpUI::OnRecordsChanged);
    RegisterListener(&CaptainRankUpUI::OnItemsChanged);
    RegisterListener<Subsystems::OnAllSysteManagerReadyEvent>(&CaptainRankUpUI::OnRecordsChanged);
}

void CaptainRankUpUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    const auto& data = Engine::TakeData<UIInitData>(InitData());
    // The init data may hold an older record, so the current one is looked up before drawing.
    Init(CurrentRecordOf(data.Captain), *data.CaptainSetting);
}

void CaptainRankUpUI::OnRecordsChanged() {
    HOTFIX(OnRecordsChanged);
    // A redraw during the effect would show the step after the one being celebrated, or close the
    // window early at the last rank.
    if (IsVisible() && !IsPlayingVFX()) Init(CurrentRecordOf(_captain), *_captainSetting);
}

void CaptainRankUpUI::OnHide() {
    HOTFIX(OnHide);
    // IsPlayingVFX goes by this object, so leaving it active would block redraws and promotion
    // when the window is next shown.
    VFXPlayer->GetObject().SetActive(false);
}

void CaptainRankUpUI::Init(const std::shared_ptr<Captain>& captain,
                           const TableManager::CaptainSetting& captainSetting) {
    HOTFIX(Init, captain, captainSetting);
    const auto* const rank = CaptainRankSettings::Get(captain->Rank);
    const auto* const nextRank = CaptainRankSettings::Get(captain->Rank + 1);
    // Both ranks must be in the table. A captain at the last rank has no next entry, so the window
    // closes before any member is changed.
    if (!rank || !nextRank) return DestroyUI();
    _captain = captain;
    _captainSetting = &captainSetting;
    _rankSetting = rank;
    // Ranks count from 1 here and icons from 0: going from rank 3 to 4 shows icons 2 and 3.
    OldRankIcon->Switch(captain->Rank - 1);
    OldRankName->SetStringKey(_rankSetting->Name);
    NewRankIcon->Switch(captain->Rank);
    NewRankName->SetStringKey(nextRank->Name);
    ShowNextSkill();
    ShowGains(*nextRank);
    RefreshItem();
    // Both refreshes set the button from both flags. The first may still use the level flag of an
    // earlier captain, and this second one settles it.
    RefreshLevel();
}

// The unlock number counts from 1, and 0 means the next rank brings no skill, which hides the
// line. Number 2 reads skills[1]. A number beyond the fixed skills keeps the general text, and a
// skill missing from the table is named by its id.
void CaptainRankUpUI::ShowNextSkill() {
    HOTFIX(ShowNextSkill);
    const int number = CaptainRankSettings::GetUnlockSkillIndex(_captain->Rank + 1);
    SkillAbilityItem->GetObject().SetActive(number != 0);
    if (number == 0) return;
    std::string text = "{UI_CaptainUpgradeClass_GetNew}";
    if (const auto skills = _captainSetting->CaptainSkill(); number <= int(skills.size())) {
        const int skillId = skills[std::size_t(number) - 1];
        const auto* const skill = TableManager::CaptainSkillSettings::Get(skillId);
        text = LocalizationManager::GetTextValue("{UI_CaptainUpgradeClass_Skill}",
                                                 {skill ? skill->Name : std::to_string(skillId)});
    }
    SkillAbilityItem->SetContent(AbilityContent(text, AbilityContent::ContentFormat::OnlyInfo));
}

void CaptainRankUpUI::ShowGains(const TableManager::CaptainRankSetting& nextRank) {
    HOTFIX(ShowGains, nextRank);
    // The fleet size is the first value of the rank's ability, or 0 if the rank has none in the
    // table.
    const auto shipsOf = [](const TableManager::CaptainRankSetting& rank) {
        const auto* const ability = TableManager::AbilitySettings::Get(rank.Ability);
        return ability ? int(ability->ValueList()[0]) : 0;
    };
    FleetAbilityItem->GetObject().SetActive(_rankSetting->Ability != nextRank.Ability);
    FleetAbilityItem->SetContent({"{UI_CaptainUpgradeClass_FleetSize}", float(shipsOf(*_rankSetting)),
                                  float(shipsOf(nextRank)), AbilityContent::ContentFormat::Comma, true});
    // A gain is shown only where there is one: a level limit going from 20 to 30 appears, an equal
    // one is hidden.
    MaxLevelAbilityItem->GetObject().SetActive(_rankSetting->LevelLimit < nextRank.LevelLimit);
    MaxLevelAbilityItem->SetContent({"{UI_CaptainUpgradeClass_Level}", float(_rankSetting->LevelLimit),
                                     float(nextRank.LevelLimit), AbilityContent::ContentFormat::Comma});
}

// Matches cells to costs by position, each cost being an item id and an amount. With two costs and
// three cells the third is hidden; a captain without a cost list hides them all. Without an
// ItemSystem every item counts as 0.
void CaptainRankUpUI::RefreshItem() {
    HOTFIX(RefreshItem);
    const auto* const items = GetSubsystem<ItemSystem>();
    const Captain::ItemAmounts costs = _captain->GetRankUpItemDict().value_or(Captain::ItemAmounts());
    for (std::size_t i = 0; i < ItemUIs.Size(); ++i) {
        const auto* const item = i < costs.size() ? TableManager::ItemSettings::Get(costs[i].first) : nullptr;
        ItemUIs[i]->GetObject().SetActive(item != nullptr);
        if (item) ItemUIs[i]->Init(*item, costs[i].second, {this, &CaptainRankUpUI::ShowStage});
    }
    _itemEnough = _captain->IsRankUpItemEnough([items](int id) { return items ? items->GetItemAmount(id) : 0; });
    promote->SetReady(_itemEnough && _levelEnough);
}

void CaptainRankUpUI::RefreshLevel() {
    HOTFIX(RefreshLevel);
    // The captain must have reached the limit of his present rank, not of the next. At a limit of
    // 30, level 30 passes and 29 does not, which also brings up the experience button.
    _levelEnough = _captain->Level >= _rankSetting->LevelLimit;
    LevelExpButton->SetActive(!_levelEnough);
    LevelLimitText->SetStringKey("{UI_CaptainUpgradeClass_Need}", {_rankSetting->LevelLimit});
    // The flag serves as colour index: 0 while the level is short, 1 once it is reached.
    LevelLimitText->Graphic()->SetColor(EnoughColorConfig.Get()->GetColor(int(_levelEnough)));
    promote->SetReady(_itemEnough && _levelEnough);
}

bool CaptainRankUpUI::IsPlayingVFX() const {
    HOTFIX(IsPlayingVFX);
    return VFXPlayer->GetObject().IsActiveSelf();
}

// Serves as the click callback of the cost cells; the amount is what the promotion needs, and the
// owned count is read at the click.
void CaptainRankUpUI::ShowStage(const TableManager::ItemSetting& itemSetting, int amount) {
    HOTFIX(ShowStage, itemSetting, amount);
    const auto* const items = GetSubsystem<ItemSystem>();
    UIManager::Instance()->Show(UIName::MedalLinkUI,
                                std::make_shared<MedalLinkUI::MedalLinkInitData>(
                                    itemSetting, amount, items ? items->GetItemAmount(itemSetting.ItemID) : 0));
}

void CaptainRankUpUI::OnItemsChanged(const NotifyItemRefresh& event) {
    HOTFIX(OnItemsChanged, event);
    // _captain is null until the first successful Init. Only changes to rank items matter, as the
    // costs are all that is redrawn.
    if (_captain && event.IsItemAmountChange(EItemType::eCAPTAIN_RANK) && !IsPlayingVFX()) RefreshItem();
}

void CaptainRankUpUI::OnClickRankUp() {
    HOTFIX(OnClickRankUp);
    // Missing items are reported before a missing level, so a captain short of both gets the item
    // hint.
    if (!_itemEnough) return HintManager::PushHintMessage("{UI_CaptainUpgradeClass_NeedMaterial}");
    if (!_levelEnough) return HintManager::PushHintMessage("{UI_CaptainUpgradeClass_NeedLevel}");
    if (IsPlayingVFX()) return;
    for (CaptainItemUI* const cell : ItemUIs) cell->SkipEvent(true);
    // The effect is active before the event goes out, so a record change that follows finds the
    // window locked, and a second click is turned away above.
    VFXPlayer->GetObject().SetActive(true);
    VFXPlayer->Play();
    SendEvent(RankUpCaptainEvent::Allocate(_captain->ID));
}

void CaptainRankUpUI::OnClickExp() {
    HOTFIX(OnClickExp);
    UIManager::Instance()->Show(UIName::CaptainExpItemUseUI, std::make_shared<CaptainExpItemUiInitData>(_captain));
}

void CaptainRankUpUI::OnRankUpEnd() {
    HOTFIX(OnRankUpEnd);
    // Closes without looking at the outcome of the request.
    DestroyUI();
}
