/*
 * Drives the window of a rich mine, redrawing it from the tile whenever that is updated.
 * OnTileInfoUpdated closes the window if the tile holds no such mine; otherwise it fills the fixed
 * texts, derives one Standing for the player and lets ShowActions choose the buttons from it.
 * ShowAmounts refreshes what runs with the clock and is forced once by each update. The click
 * handlers fetch the current mine again through Mine and do nothing when there is none.
 */
#include "alliance/screens/mines/SuperMineInfoUI.h"

#include <algorithm>

#include "alliance/screens/mines/SuperMineGatherItem.h"
#include "alliance/screens/window/GuildText.h"
#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "core/text/ORVUtility.h"
#include "core/types/Format.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/MessageBoxUtility.h"
#include "player/screens/profile/PlayerText.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/Records.h"
#include "protocol/messages/WorldMap.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/world/ResourceTileSettings.h"
#include "ui/hints/HintManager.h"
#include "ui/numbers/AmountText.h"
#include "ui/time/TimeText.h"
#include "ui/windows/UIManager.h"
#include "world/fleets/FleetSystem.h"
#include "world/map/TileInfo.h"
#include "world/screens/tiles/TileOwner.h"
#include "world/screens/tiles/WorldBuildingReinforcePlayerItem.h"

ENGINE_COMPONENT(SuperMineInfoUI);

namespace {

constexpr std::size_t MostGatherers = 5;

// Miners are matched by name. PlayerSystem is demanded here, so OnTileInfoUpdated checks that it
// exists before any miner is compared.
bool IsPlayer(const Wire::MinerInfo& miner) {
    return miner.name == NeedSubsystem<PlayerSystem>().PlayerName().Value();
}

}  // namespace

void SuperMineInfoUI::OnShow() {
    HOTFIX(OnShow);
    // The side panels are closed before the base class shows the window, so none stays open from
    // the last time.
    for (const auto* const panel : {&hintPanelRoot, &guildListPanelRoot, &troopInfoPanel}) (*panel)->SetActive(false);
    MineWindow::OnShow();
}

void SuperMineInfoUI::OnTileInfoUpdated(TileInfo& tile) {
    HOTFIX(OnTileInfoUpdated, tile);
    // The mine can disappear while its window is open, and then the window closes itself.
    if (!tile.HasResourceTile()) return DestroyUI();
    const ResourceTileInfo mine = tile.ResourceTileInfo();
    const auto* const setting = mine.SupperRssTileSetting;
    if (!mine.IsSupper || !setting) return DestroyUI();

    ShowKind(setting->Level, setting->Name, EItemType(setting->Type));
    positionText->SetText(tile.Position().ToString());
    rssTypeText->SetStringKey(GetTypeAmountString(EItemType(setting->Type)));
    // Everybody here gathers the same resource, so each row takes the icon of the mine.
    for (const auto& row : gatherTexts) row->rssTypeIcon->SetSprite(rssTypeImage->GetSprite());
    // TaxRate is a fraction: 0.125 is shown as 12.5 %.
    taxRateText->SetText(Core::Format("{0:0.##} %", mine.TaxRate * 100));
    gathterTitleText->SetStringKey(
        Core::Format("{0} {1}/{2}", gatherTileStr.Get(), mine.Miners.size(),
                     TableManager::ParameterSettings::SingleSetting().MaxGatheringSuperResourceArmyCount));
    // The load is hidden until ShowGatherers finds the player's own troop. ShowAmounts can return
    // before that, and without this line the load from an earlier update would remain.
    if (weightRoot) weightRoot->SetActive(false);
    // StandingTo demands both systems, so a missing one has to end the update here. The texts
    // above are already set by then.
    for (const auto& [isThere, error] : {std::pair(GetSubsystem<GuildSystem>() != nullptr, "guildSystem is null !!!"),
                                         {GetSubsystem<PlayerSystem>() != nullptr, "playerSystem is null !!!"}})
        if (!isThere) return Debug::LogError(error);

    // ShowAmounts sets this too, but not for a mine that is neither gathered from nor being
    // restored, so it is set here for that case.
    rssAmountText->SetText(ORVUtility::ConvertIntToStringWithCommas(mine.CurrentRestAmount()));
    ShowTerritory(mine);
    ShowActions(StandingTo(tile, mine), mine.IsRestoring());
    restoringTimeTextRoot->SetActive(mine.IsRestoring());
    gahtersRoot->SetActive(!mine.Miners.empty());
    noGatherTextRoot->SetActive(mine.Miners.empty());
    ShowAmounts(mine, true);
}

// What the player can do.

SuperMineInfoUI::Standing SuperMineInfoUI::StandingTo(const TileInfo& tile, const ResourceTileInfo& mine) {
    // Whoever gathers there can leave, also after the territory or his place in the alliance was lost.
    if (std::ranges::any_of(mine.Miners, [](const auto& miner) { return IsPlayer(*miner); }))
        return Standing::Gathering;
    const auto* const own = NeedSubsystem<GuildSystem>().GuildInfo();
    // Without an alliance the player can't gather: an empty mine only gets the explaining text,
    // while one in use counts as a rival's.
    if (!own) return mine.Miners.empty() ? Standing::Outside : Standing::Rival;
    const bool isInside = tile.IsBelongTo(own->GuildId);
    // The own alliance's mine is open only while it lies in the own territory.
    if (mine.GuildId == own->GuildId) return isInside ? Standing::Open : Standing::Outside;
    // A GuildId below 1 means that no alliance holds the mine. For a player of alliance 7, a mine
    // with 0 inside his territory is Open. With 9 it is Ally or Rival by the relation to 9, even
    // if nobody gathers there.
    if (isInside && mine.GuildId < 1) return Standing::Open;
    // Outside the own territory a mine without gatherers is out of reach, whoever holds it.
    if (!isInside && mine.Miners.empty()) return Standing::Outside;
    return TileOwner::RelationTo(mine.GuildId) == EGuildRelation::eAlliance ? Standing::Ally : Standing::Rival;
}

void SuperMineInfoUI::ShowActions(Standing standing, bool isRestoring) {
    HOTFIX(ShowActions, standing, isRestoring);
    // Each button belongs to one standing, and a mine that is being restored shows none of them.
    // The text below doesn't depend on the restoring.
    const auto show = [&](Engine::SceneObject& button, Standing when) {
        button.SetActive(standing == when && !isRestoring);
    };
    show(*scoutBtnRoot, Standing::Rival);
    show(*attackBtnRoot, Standing::Rival);
    show(*callbackBtnRoot, Standing::Gathering);
    show(*troopBtnRoot, Standing::Gathering);
    show(*gatherBtnRoot, Standing::Open);
    infoText->GetObject().SetActive(standing == Standing::Outside || standing == Standing::Ally);
    infoText->SetStringKey(standing == Standing::Ally ? isAllianceMine.Get() : notInGuildTerritory.Get());
}

// The alliances around.

void SuperMineInfoUI::ShowTerritory(const ResourceTileInfo& mine) {
    HOTFIX(ShowTerritory, mine);
    // A single alliance is shown by its name, which is no text key. None or several are described
    // by a localised text instead.
    if (mine.GuildInfos.size() == 1)
        guildBtnText->SetText(ORVUtility::NameWithGuildName(mine.GuildInfos[0]->shortName, mine.GuildInfos[0]->name));
    else
        guildBtnText->SetStringKey(mine.GuildInfos.empty() ? noGuildOccupiedStr.Get()
                                                           : moreThanOneGuildOccupiedStr.Get());
    // An open list follows the update; a closed one is filled when OnGuildClick opens it.
    if (guildListPanelRoot->IsActive()) FillGuildList(mine);
}

void SuperMineInfoUI::OnGuildClick() {
    HOTFIX(OnGuildClick);
    const auto mine = Mine();
    if (!mine || mine->GuildInfos.empty()) return;
    if (mine->GuildInfos.size() == 1)
        return UIManager::Instance()->Show(UIName::GuildUI, Engine::MakeData(int(mine->GuildInfos[0]->packGuildId)));
    guildListPanelRoot->SetActive(true);
    FillGuildList(*mine);
}

void SuperMineInfoUI::FillGuildList(const ResourceTileInfo& mine) {
    HOTFIX(FillGuildList, mine);
    // The rows are fixed in number and reused: with 4 rows and 2 alliances, the first two are
    // filled and the others hidden. Alliances beyond the last row are not listed.
    for (std::size_t i = 0; i < guildTexts.Size(); ++i) {
        const bool isUsed = i < mine.GuildInfos.size();
        guildTexts[i]->GetObject().SetActive(isUsed);
        if (!isUsed) continue;
        const auto& guild = *mine.GuildInfos[i];
        guildTexts[i]->SetGuildInfo(guild.shortName, guild.name, guild.packGuildId);
    }
}

void SuperMineInfoUI::OnGuildListCloseClick() {
    HOTFIX(OnGuildListCloseClick);
    guildListPanelRoot->SetActive(false);
}

// What changes with the time.

void SuperMineInfoUI::ShowAmounts(const ResourceTileInfo& mine, bool force) {
    HOTFIX(ShowAmounts, mine, force);
    const auto* const guilds = GetSubsystem<GuildSystem>();
    // Nothing runs with the clock while nobody gathers and nothing is restored.
    if (!guilds || (mine.Miners.empty() && !mine.IsRestoring())) return;
    const bool isOwn = guilds->GuildInfo() && guilds->GuildInfo()->GuildId == mine.GuildId;
    // A forced call skips the question whether it is time, so an update of the tile shows at once.
    if (!force && !IsTimeForAmounts(isOwn)) return;
    rssAmountText->SetText(ORVUtility::ConvertIntToStringWithCommas(mine.CurrentRestAmount()));
    restoringTimeText->SetSeconds(mine.RestRestoringTime());
    ShowGatherers(mine, isOwn);
}

void SuperMineInfoUI::ShowGatherers(const ResourceTileInfo& mine, bool isOwn) {
    HOTFIX(ShowGatherers, mine, isOwn);
    const Wire::MinerInfo* self = nullptr;
    for (std::size_t i = 0; i < gatherTexts.Size(); ++i) {
        const SuperMineGatherItem& row = *gatherTexts[i];
        row.GetObject().SetActive(i < mine.Miners.size());
        if (i >= mine.Miners.size()) continue;
        const Wire::MinerInfo& miner = *mine.Miners[i];
        row.playerText->SetGuildInfo(mine.GuildName);
        row.playerText->SetPlayerName(miner.name);
        // The amounts are shown only for the own alliance's mine. Elsewhere the names remain, and
        // self stays null, so the load is hidden even if the player still gathers there.
        if (!isOwn) {
            row.troopAmountText->SetToUnknown();
            row.rssAmountText->SetToUnknown();
            continue;
        }
        row.troopAmountText->SetAmount(miner.troopSize.Value());
        row.rssAmountText->SetAmount(miner.CurrentGatherAmount);
        if (IsPlayer(miner)) self = &miner;
    }
    // This part of the window is optional, and everything above must work without it.
    if (!weightRoot) return;
    weightRoot->SetActive(self != nullptr);
    // The gathered amount is capped by what the troop can carry: 1200 gathered with a maximum of
    // 1000 reads 1,000/1,000.
    if (self)
        weightText->SetText(Core::Format("{0:#,#}/{1:#,#}",
                                         std::min(self->CurrentGatherAmount, self->max_amount.Value()),
                                         self->max_amount.Value()));
}

// What the resource is.

std::string SuperMineInfoUI::GetTypeAmountString(EItemType type) const {
    HOTFIX(GetTypeAmountString, type);
    for (const auto& entry : typeStrings)
        if (entry->rssType == type) return entry->typeAmountStr;
    return "";
}

void SuperMineInfoUI::OnHintClick() {
    HOTFIX(OnHintClick);
    const auto mine = Mine();
    if (!mine || !mine->SupperRssTileSetting) return;
    // The type is looked up in the same list that GetTypeAmountString uses, so one entry holds
    // both texts of a resource.
    hintPanelRoot->SetActive(true);
    for (const auto& entry : typeStrings)
        if (entry->rssType == EItemType(mine->SupperRssTileSetting->Type))
            hintText->SetStringKey(entry->hintStringKey.Get());
}

void SuperMineInfoUI::OnHintCloseClick() {
    HOTFIX(OnHintCloseClick);
    hintPanelRoot->SetActive(false);
}

// Gathering.

void SuperMineInfoUI::OnGatherClick() {
    HOTFIX(OnGatherClick);
    const auto mine = Mine();
    // A missing mine is checked first, so that no alert about troops appears for it.
    if (!mine || !MessageBoxUtility::CheckTroopCountEnoughAndAlert()) return;
    // With 4 gatherers the fleet can still be sent; with 5 the player gets a hint instead.
    if (mine->Miners.size() >= MostGatherers)
        return HintManager::PushHintMessage("{Buildinginfo_34_MaxGatheringMember}");
    SendFleet(true);
}

void SuperMineInfoUI::OnCallbackClick() {
    HOTFIX(OnCallbackClick);
    auto* const fleets = GetSubsystem<FleetSystem>();
    // The coordinates are read only after Mine has confirmed that there is still a mine on the
    // tile.
    if (fleets && Mine())
        fleets->RecallArrivedTroop(CurrentTileInfo()->X(), CurrentTileInfo()->Y(), ETroopType::eGATHER_RESOURCE);
}

void SuperMineInfoUI::OnShowTroopClick() {
    HOTFIX(OnShowTroopClick);
    TileOwner::ShowOwnTroop(CurrentTileInfo(), ETroopType::eGATHER_RESOURCE, *troopInfoPanel, *playerTroopInfo);
}

void SuperMineInfoUI::OnTroopsChanged() {
    HOTFIX(OnTroopsChanged);
    // Repeats the click to refill the panel, but only while it is open, since the click would
    // otherwise open it.
    if (troopInfoPanel->IsActiveSelf()) OnShowTroopClick();
}

// Against whoever gathers there.

void SuperMineInfoUI::ShowScoutPanel() {
    HOTFIX(ShowScoutPanel);
    // The tile is checked first: its area size is needed below, and without a tile no alert about
    // troops should appear.
    if (CurrentTileInfo() && MessageBoxUtility::CheckTroopCountEnoughAndAlert())
        OpenScoutPanel(TableManager::ParameterSettings::SingleSetting().DetectRequirement_other_2,
                       CurrentTileInfo()->AreaSize());
}
