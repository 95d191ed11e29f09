/*
 * Shows the alien on the tapped tile and starts attacks on it. OnTileInfoUpdated is the centre: it
 * caches the alien's row and the energy for one attack, then refreshes the player's state, the
 * rewards and the skills, which all read that cache. RefreshViewState decides whether the player
 * may attack and how often, and the click handlers act on the state and count that it left.
 * Changes to research or guild redo the whole tile, while changes to energy or VIP redo only the
 * player's state.
 */
#include "world/screens/aliens/AliensProfileUI.h"

#include <algorithm>

#include "alliance/GuildChangeEvents.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "core/types/Format.h"
#include "core/types/ToInteger.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/catalogue/TechEvents.h"
#include "items/MessageBoxUtility.h"
#include "items/ReousrceUseUiData.h"
#include "player/system/PlayerSystem.h"
#include "research/tech/TechInitData.h"
#include "services/localisation/LanguageSwitcher.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/RowGroups.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/base/TechLevelSettings.h"
#include "tables/growth/TechSettings.h"
#include "tables/items/AbilitySettings.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/ItemTypes.h"
#include "tables/items/RewardSettings.h"
#include "tables/world/AliensSettings.h"
#include "tutorial/NewbieManager.h"
#include "ui/hints/HintManager.h"
#include "ui/numbers/AmountText.h"
#include "ui/windows/UIManager.h"
#include "views/items/ItemHintData.h"
#include "views/items/ItemInfoBindView.h"
#include "world/fleets/FleetBattleInitData.h"
#include "world/fleets/FleetSystem.h"
#include "world/map/TileInfo.h"
#include "world/map/TileTapInitData.h"

ENGINE_COMPONENT(AliensProfileUI);

void AliensProfileUI::OnShow() {
    HOTFIX(OnShow);
    // Cleared so that CheckNewbieTeach can act once more during this opening.
    _hasCheckNewbie = false;
    UnregisterAllEvent();  // it may be opened again without having been hidden
    UnsubstribeAllPropertyListener();
    RegisterListener<NotifyTechRefresh>(&AliensProfileUI::OnRecvNotifyTechRefresh);
    RegisterListener<GuildJoinInfoResponseEvent>(&AliensProfileUI::OnRecvGuildRefresh);
    SubscribeProperty<int>(PropertyKey::PlayerHasEnergy, &AliensProfileUI::RefreshViewState);
    SubscribeProperty<int>(PropertyKey::PlayerVip, &AliensProfileUI::RefreshViewState);
    const auto* const tapped = Engine::DataAs<TileTapInitData>(InitData());
    // Missing data is only logged here. The base class is shown in either case.
    if (!tapped)
        Debug::LogError("AliensProfileUI if (tileTapInitData == null)");
    else if (!tapped->tappedTileInfo)
        Debug::LogError("AliensProfileUI if (_curTileInfo == null)");
    TileWindow::OnShow();
}

void AliensProfileUI::OnHide() {
    HOTFIX(OnHide);
    UnregisterAllEvent();
    UnsubstribeAllPropertyListener();
    TileWindow::OnHide();
}

void AliensProfileUI::OnRecvNotifyTechRefresh() {
    HOTFIX(OnRecvNotifyTechRefresh);
    RefreshTile();
}

void AliensProfileUI::OnRecvGuildRefresh() {
    HOTFIX(OnRecvGuildRefresh);
    RefreshTile();
}

void AliensProfileUI::RefreshTile() {
    if (CurrentTileInfo()) OnTileInfoUpdated(*CurrentTileInfo());
}

void AliensProfileUI::OnTileInfoUpdated(TileInfo& tile) {
    HOTFIX(OnTileInfoUpdated, tile);
    const AlienTileInfo alien = tile.HasAlien() ? tile.AlienTileInfo() : AlienTileInfo();
    const auto* const player = GetSubsystem<PlayerSystem>();
    // A tile without an alien gives a default info. Without a row the window closes before
    // anything below can dereference it.
    if (!alien.Setting || !player) return OnCloseClick();
    _cachedAliens = alien.Setting;
    positionText->SetText(tile.Position().ToString());
    areaObjectIdText->SetText(std::to_string(tile.AreaObjId));
    tableIdText->SetAmount(_cachedAliens->AliensID);
    // The bonus is a fraction added to 1: with 0.5, a cost of 5 becomes 7.5 and rounds to 8, while
    // 3 becomes 4.5 and rounds to 4, as halves go to the even number. At least 1 remains, because
    // RefreshViewState divides by it.
    const float share = 1 + player->GetAbilityValue(CRUISECOSTBONUS, 0);
    _needEnergy = std::max(Core::RoundHalfToEven(share * float(_cachedAliens->RequiredEnergy)), 1);
    displayAliensName.Raise(_cachedAliens->Name);
    displayAliensLv.Raise(LocalizationManager::LevelString(_cachedAliens->Level));
    displayNeedEnergy.Raise(std::to_string(_needEnergy));

    // Only the divisor is raised to 1. The text below shows the maximum as the table has it.
    const int full = std::max(_cachedAliens->MaxHP, 1);
    displayRemainHP.Raise(float(alien.RestHp) / float(full));
    realHpText->SetText(Core::Format(" {0:#,0}/{1:#,0}", alien.RestHp, _cachedAliens->MaxHP));
    // The ability is a fraction, so 0.25 is shown as 25.00.
    if (!cruiseTravelSpeedBonusDisplay.Empty())
        cruiseTravelSpeedBonusDisplay.Raise(
            Core::Format("{0:F2}", player->GetAbilityValue(CRUISE_TRAVE_SPEED_TYPE, 0) * 100));
    // Must come after _cachedAliens and _needEnergy are set, since it compares with the one and
    // divides by the other.
    RefreshViewState();
    RefreshReward();
    RefreshAliensSkill();
}

// What the player can do.

bool AliensProfileUI::_isInGuild() const {
    HOTFIX(_isInGuild);
    return true;
}

void AliensProfileUI::RefreshViewState() {
    HOTFIX(RefreshViewState);
    const auto* const player = GetSubsystem<PlayerSystem>();
    if (!player || !CurrentTileInfo()) return;
    // The guild is asked about first, then the research. A limit equal to the alien's level is
    // enough: with 5 the player may attack level 5, but not level 6.
    if (!_isInGuild())
        _infoState = InfoState::NoGuild;
    else if (player->GetAbilityIntValue(TECH_LIMIT_TYPE, 0) < _cachedAliens->Level)
        _infoState = InfoState::NoTech;
    else
        _infoState = InfoState::NormalInfo;
    infoStateSwitch.Raise(int(_infoState));
    if (_infoState == InfoState::NoGuild) {
        gotoTextDisplay.Raise(GO_TO_GUILD);
        return CheckNewbieTeach(1);
    }
    if (_infoState == InfoState::NoTech) {
        gotoTextDisplay.Raise(GO_TO_TECH);
        return ShowMissingResearch();
    }

    constexpr int MostHits = 99;
    const int energy = player->Energy().Value();
    // The smallest of three bounds counts. With 230 energy at 50 an attack, 4 are paid for; if the
    // player's own maximum is 3, the count is 3.
    _canHitCount = std::min({energy / _needEnergy, player->MaxAliensHit().Value(), MostHits});
    continueHitCountDisplay.Raise(std::to_string(_canHitCount));
    continueHitSwitch.Raise(_canHitCount > 1 ? 1 : 0);
    const bool isShort = energy < _needEnergy;
    enoughToHitColorSwitch.Raise(isShort ? 1 : 0);
    // While energy is short the check is not used up, so it can still happen in this opening once
    // there is enough.
    if (!isShort) CheckNewbieTeach(3);
}

void AliensProfileUI::ShowMissingResearch() {
    HOTFIX(ShowMissingResearch);
    // The levels of the research raise the limit one after the other, in the order of the table.
    float limit = 0;
    // Keeps a running sum between calls, so it works only when the rows are visited once and in
    // order. With steps of 5, 5 and 5 and an alien of level 12, the sums are 5, 10 and 15, and the
    // third row is the one sought.
    const auto reachesLevel = [&](const TableManager::AbilitySetting& ability) {
        if (ability.Type != TECH_LIMIT_TYPE) return false;
        limit += ability.ValueList()[0];
        return limit >= float(_cachedAliens->Level);
    };
    const auto& abilities = TableManager::AbilitySettings::GetAll();
    const auto ability = std::ranges::find_if(abilities, reachesLevel);
    if (ability == abilities.end()) return Debug::LogError("[ERROR] Ability找不到要解鎖的科研");
    const auto& levels = TableManager::TechLevelSettings::GetAll();
    // Goes back from the ability to the research level that grants it, and from there to the
    // research that owns the level. Each step that finds nothing logs and ends the search.
    const auto level = std::ranges::find(levels, (*ability).AbilityID, &TableManager::TechLevelSetting::Ability);
    if (level == levels.end()) return Debug::LogError("[ERROR] TechLevel找不到要解鎖的科研");
    const auto* const research = TableManager::TechSettings::Get(TableManager::OwnerOf((*level).TechLevelID));
    if (!research) return Debug::LogError("[ERROR] Tech");
    // Kept for OnGoToClick, which opens this research.
    _limitedTech = research;
    techLimitDisplay.Raise(LocalizationManager::GetTextValue("{UI_UIMonster_03}", {research->Name}));
    CheckNewbieTeach(2);
}

void AliensProfileUI::CheckNewbieTeach(int index) {
    HOTFIX(CheckNewbieTeach, index);
    // Reads the flag and sets it in one step, so whichever index comes first in an opening is the
    // only one passed on.
    if (std::exchange(_hasCheckNewbie, true)) return;
    NewbieManager::Instance()->CheckNewbieTeach(NewbieSourceType::OnShowAliensProfile, index);
}

void AliensProfileUI::OnHitClick() {
    HOTFIX(OnHitClick);
    const auto* const player = GetSubsystem<PlayerSystem>();
    // The energy is read again at the click instead of relying on _canHitCount. If it is short,
    // only a hint appears.
    if (player && player->Energy().Value() >= _needEnergy) return DoHitAliens(1);
    HintManager::PushHintMessage("{UI_UIMonster_12}");
}

void AliensProfileUI::OnContinueHitClick() {
    HOTFIX(OnContinueHitClick);
    // With a count of 0 or 1 there is nothing to repeat, so the button leads to the energy cards
    // instead.
    _canHitCount < 2 ? OnAddEnergyClick() : DoHitAliens(_canHitCount);
}

void AliensProfileUI::DoHitAliens(int count) {
    HOTFIX(DoHitAliens, count);
    const TileInfo* const tile = CurrentTileInfo();
    // Without a tile or enough troops the fleet window does not open.
    if (!tile || !MessageBoxUtility::CheckTroopCountEnoughAndAlert()) return;
    // The last argument is the energy for all attacks together: 3 attacks at 50 make 150.
    UIManager::Instance()->Show(UIName::FleetUI, std::make_shared<Utility::UI::FleetAlienInitData>(
                                                     tile->AlienTileInfo().AlienId, tile->AreaObjId, tile->X(),
                                                     tile->Y(), tile->AreaSize(), count * _needEnergy));
}

void AliensProfileUI::OnAddEnergyClick() {
    HOTFIX(OnAddEnergyClick);
    const auto data = std::make_shared<ReousrceUseUiData>();
    data->targetRecourceId = int(EItemType::eENERGY_CARD);
    UIManager::Instance()->Show(UIName::ResourceUseUI, data);
}

void AliensProfileUI::OnGoToClick() {
    HOTFIX(OnGoToClick);
    // Opens the research only once ShowMissingResearch has found one. In the normal state a click
    // does nothing.
    if (_infoState == InfoState::NoTech && _limitedTech)
        UIManager::Instance()->Show(UIName::TechUpgradeUI, std::make_shared<TechUpgradeInitData>(_limitedTech, true));
    else if (_infoState == InfoState::NoGuild)
        UIManager::Instance()->Show(UIName::CreateAndJoinGuildUI, false);
}

void AliensProfileUI::OnBookmarkClick() {
    HOTFIX(OnBookmarkClick);
    // The name is the text that the title shows at this moment, not one built from the alien's row
    // as in OnShareClick.
    BookmarkTile(titleText->Text());
}

void AliensProfileUI::OnShareClick() {
    HOTFIX(OnShareClick);
    if (CurrentTileInfo())
        ShareTile(LocalizationManager::GetTextValue(
            LocalizationManager::LevelString(_cachedAliens->Level, _cachedAliens->Name)));
}

// What it leaves behind, and what it can do.

void AliensProfileUI::RefreshReward() {
    HOTFIX(RefreshReward);
    const auto* const reward = TableManager::RewardSettings::Get(_cachedAliens->Reward);
    for (std::size_t slot = 0; slot < rewardViews.Size(); ++slot) {
        ItemInfoBindView& view = *rewardViews[slot];
        view.onClick = {this, &AliensProfileUI::onClickDetial};
        // A missing reward row gives 0 for every slot, which hides them all.
        const int itemId = reward ? reward->ItemId(int(slot)) : 0;
        if (itemId == 0) {
            view.Hide();
            continue;
        }
        view.InitView(TableManager::ItemSettings::Get(itemId), false);
        // Blanked after InitView, so that no amount written there remains.
        view.SetAmountText("");
    }
}

void AliensProfileUI::onClickDetial(int itemId, Engine::RectTransform* target) {
    HOTFIX(onClickDetial, itemId, target);
    UIManager::Instance()->Show(UIName::ItemHintUI, std::make_shared<ItemHintData>(itemId, target));
}

void AliensProfileUI::OnRewardClick(int itemID) {
    HOTFIX(OnRewardClick, itemID);
    Debug::LogError("OnRewardClick 從哪進來的啊....?");
}

void AliensProfileUI::RefreshAliensSkill() {
    HOTFIX(RefreshAliensSkill);
    // Their number must equal SkillCount, which sizes both skillInfos and _skillPictures, as one
    // index serves all three.
    const std::array skillIds{_cachedAliens->Skill1, _cachedAliens->Skill2, _cachedAliens->Skill3,
                              _cachedAliens->Skill4};
    for (std::size_t slot = 0; slot < skillIds.size(); ++slot) {
        const auto* const skill = TableManager::AliensSkillSettings::Get(skillIds[slot]);
        const SkillInfo& view = *skillInfos[slot];
        Engine::Image* const image = view.image;
        view.name->GetObject().SetActive(skill != nullptr);
        view.info->GetObject().SetActive(skill != nullptr);
        if (image) image->GetObject().SetActive(skill != nullptr);
        if (!skill) continue;  // most aliens have only one or two
        view.name->SetStringKey(skill->Name);
        view.info->SetStringKey(skill->Info);
        const auto* const icon = TableManager::IconResourcesSettings::Get(skill->IconResources);
        // The picture is optional on both sides: without an image or an icon row, the name and
        // text still appear.
        if (image && icon) _skillPictures[slot].Load(icon->Path, *image);
    }
}
