/*
 * Fills the window of an ordinary resource tile and picks its buttons by who is gathering there.
 * OnTileInfoUpdated does the full pass: it closes the window for a tile that does not fit, writes
 * the resource's texts, classes the gatherer and sets buttons and amounts to match. ShowAmounts
 * rewrites only the numbers, and unless forced it holds back during a battle or until its time has
 * come. The click handlers ask for the tile again instead of keeping a copy, because it may have
 * changed or gone since the last update.
 */
#include "world/screens/tiles/MineInfoUI.h"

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
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/WorldMap.h"
#include "services/audio/AudioEventCollection.h"
#include "services/audio/AudioManagerSoundEngine.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/world/ResourceTileSettings.h"
#include "ui/hints/HintManager.h"
#include "ui/text/UITextHandler.h"
#include "ui/time/TimeText.h"
#include "world/fleets/FleetSystem.h"
#include "world/map/TileInfo.h"
#include "world/screens/tiles/TileOwner.h"
#include "world/screens/tiles/WorldBuildingReinforcePlayerItem.h"

ENGINE_COMPONENT(MineInfoUI);

void MineInfoUI::OnShow() {
    HOTFIX(OnShow);
    hintRoot->SetActive(false);
    troopInfoPanel->SetActive(false);
    // Unknown fits none of the cases in ShowActions, so every button there stays hidden until a
    // tile update tells who gathers.
    ShowActions(Gatherer::Unknown);
    if (auto* const sounds = Utility::Audio::AudioManagerSoundEngine::Instance())
        sounds->SendEvent(AudioEventCollection::Default().MapResourceClick->AudioId());
    // Comes after the resets, so that nothing the base call shows is hidden again by them.
    MineWindow::OnShow();
}

void MineInfoUI::OnTileInfoUpdated(TileInfo& tile) {
    HOTFIX(OnTileInfoUpdated, tile);
    if (!tile.HasResourceTile()) return DestroyUI();
    const ResourceTileInfo mine = tile.ResourceTileInfo();
    const auto* const setting = mine.RssTileSetting;
    // IsSupper mines are turned away here, as are those without a table row, which the lines below
    // read without a further check.
    if (mine.IsSupper || !setting) return DestroyUI();

    ShowKind(setting->Level, setting->Name, EItemType(setting->Type));
    positionText->SetText(tile.Position().ToString());
    rssTypeText->SetStringKey(GetTypeAmountString(EItemType(setting->Type)));
    // ShowAmounts writes this number too, but it returns early when nobody gathers, so a free mine
    // gets its amount only from here.
    rssAmountText->SetText(ORVUtility::ConvertIntToStringWithCommas(mine.CurrentRestAmount()));

    const Gatherer gatherer = GathererOf(mine);
    // With a subsystem missing, the gatherer's name, the buttons and _isBattling stay as they
    // were.
    if (gatherer == Gatherer::Unknown) return;
    // The other branch may read Miner() without a check, because GathererOf answers Nobody for a
    // mine that has none.
    if (gatherer == Gatherer::Nobody)
        playerInfoText->SetStringKey(noPlayerStr.Get());
    else
        playerInfoText->SetText(ORVUtility::NameWithGuildName(mine.GuildName, mine.Miner()->name));
    playerInfoText->Graphic()->SetColor(gatherer == Gatherer::Nobody ? noPlayerColor : playerColor);
    ShowActions(gatherer);
    // Forced, because _isBattling still holds the value of the previous update here and could
    // otherwise suppress the amounts.
    ShowAmounts(mine, true);

    _isBattling = tile.IsBattling();
    if (!_isBattling) return;
    // Has to follow the lines above: ShowActions switches the bar on for the player's own mine,
    // and playerInfoText has just received a name. The first update after the battle brings both
    // back.
    progressbar->GetObject().SetActive(false);
    playerInfoText->SetStringKey(battlingStr.Get());
}

MineInfoUI::Gatherer MineInfoUI::GathererOf(const ResourceTileInfo& mine) {
    if (!mine.Miner()) return Gatherer::Nobody;
    const auto* const player = GetSubsystem<PlayerSystem>();
    // RelationTo answers eNeutral without a GuildSystem, which would class an ally as Other and
    // offer the attack button. Its absence is therefore caught here and reported as Unknown.
    if (!player || !GetSubsystem<GuildSystem>()) {
        Debug::LogError(player ? "guildSystem is null !!!" : "playerSystem is null !!!");
        return Gatherer::Unknown;
    }
    // Tested before the relation, since the player's own mine would otherwise count as Ally
    // through his own alliance and lose the recall button.
    if (mine.Miner()->name == player->PlayerName().Value()) return Gatherer::Self;
    const EGuildRelation relation = TileOwner::RelationTo(mine.GuildId);
    return relation == EGuildRelation::eOwn || relation == EGuildRelation::eAlliance ? Gatherer::Ally : Gatherer::Other;
}

// Switches every button on each call, so nothing carries over from the gatherer before. Self gets
// the bar, weight, time, recall and troop buttons, Nobody only the gather button, Ally only the
// profile, and Other the profile, scout and attack buttons.
void MineInfoUI::ShowActions(Gatherer gatherer) {
    const bool isOwn = gatherer == Gatherer::Self, isOther = gatherer == Gatherer::Other;
    for (Engine::SceneObject* const object :
         {&progressbar->GetObject(), weightRoot.Get(), timeRoot.Get(), callbackBtn.Get(), troopBtn.Get()})
        object->SetActive(isOwn);
    gatherBtn->SetActive(gatherer == Gatherer::Nobody);
    playerProfileBtn->SetActive(gatherer == Gatherer::Ally || isOther);
    scoutBtn->SetActive(isOther);
    attackBtn->SetActive(isOther);
    // Each panel goes with its button.
    if (!isOwn) troopInfoPanel->SetActive(false);
    // Panels are closed here but not opened, so an update that leaves the gatherer in the same
    // class does not disturb an open one.
    if (!isOther) scoutPanel->SetActive(false);
}

void MineInfoUI::ShowAmounts(const ResourceTileInfo& mine, bool force) {
    HOTFIX(ShowAmounts, mine, force);
    const auto* const player = GetSubsystem<PlayerSystem>();
    if (!mine.Miner() || !player) return;
    const bool isOwn = mine.Miner()->name == player->PlayerName().Value();
    // A forced call skips both tests. Otherwise a battle freezes the numbers, and the clock
    // decides whether they are due.
    if (!force && (_isBattling || !IsTimeForAmounts(isOwn))) return;
    rssAmountText->SetText(ORVUtility::ConvertIntToStringWithCommas(mine.CurrentRestAmount()));
    // Time, load and progress are shown for the player's own troop alone; ShowActions hides their
    // objects for everyone else.
    if (!isOwn) return;
    timeText->SetSeconds(mine.RestTime());
    // A load of 1500 out of 20000 reads "1,500/20,000".
    weightText->SetText(Core::Format("{0:#,0}/{1:#,0}", mine.CurrentGatherAmount(), mine.MaxGatherAmount()));
    progressbar->SetFillAmount(mine.CurrentGatherPercentage());
}

// What the resource is.

const MineInfoUI::RssTypeString* MineInfoUI::StringsOf(EItemType type) const {
    // The first entry for a type wins. The result points into typeStrings, so it is meant for use
    // at once and not for keeping.
    for (const auto& entry : typeStrings)
        if (entry->rssType == type) return &*entry;
    return nullptr;
}

std::string MineInfoUI::GetTypeAmountString(EItemType type) const {
    HOTFIX(GetTypeAmountString, type);
    const RssTypeString* const strings = StringsOf(type);
    return strings ? strings->typeAmountStr.Get() : "";
}

void MineInfoUI::OnHintClick() {
    HOTFIX(OnHintClick);
    const auto mine = Mine();
    if (!mine || !mine->RssTileSetting) return;
    if (const auto* const strings = StringsOf(EItemType(mine->RssTileSetting->Type)))
        hintText->SetStringKey(strings->hintStrKey.Get());
    hintRoot->SetActive(true);
}

void MineInfoUI::OnHintCloseClick() {
    HOTFIX(OnHintCloseClick);
    hintRoot->SetActive(false);
}

// Gathering.

void MineInfoUI::OnGatherClick() {
    HOTFIX(OnGatherClick);
    const auto mine = Mine();
    if (!mine || !MessageBoxUtility::CheckTroopCountEnoughAndAlert()) return;
    // The gather button shows only for a free mine, but somebody may have arrived since the last
    // update, so the miner is looked up again before a fleet is sent.
    mine->Miner() ? HintManager::PushHintMessage("{Buildinginfo_34_MaxGatheringMember}") : SendFleet(false);
}

void MineInfoUI::OnCallbackClick() {
    HOTFIX(OnCallbackClick);
    auto* const fleets = GetSubsystem<FleetSystem>();
    if (!fleets || !Mine()) return;
    fleets->RecallArrivedTroop(CurrentTileInfo()->X(), CurrentTileInfo()->Y(), ETroopType::eGATHER_RESOURCE);
    Hide();
}

void MineInfoUI::OnShowTroopClick() {
    HOTFIX(OnShowTroopClick);
    // Opens the panel only if a gathering troop has arrived at the tile, and closes it otherwise.
    TileOwner::ShowOwnTroop(CurrentTileInfo(), ETroopType::eGATHER_RESOURCE, *troopInfoPanel, *playerTroopInfo);
}

void MineInfoUI::OnTroopsChanged() {
    HOTFIX(OnTroopsChanged);
    // Going through the click handler again refreshes the card, or closes the panel if the troop
    // has left. A closed panel stays closed.
    if (troopInfoPanel->IsActiveSelf()) OnShowTroopClick();
}

// Against whoever gathers there.

void MineInfoUI::OnPlayerProfileClick() {
    HOTFIX(OnPlayerProfileClick);
    const auto mine = Mine();
    if (mine && mine->Miner()) TileOwner::ShowProfile(*this, mine->Miner()->name);
}

void MineInfoUI::ShowScoutPanel() {
    HOTFIX(ShowScoutPanel);
    if (CurrentTileInfo() && MessageBoxUtility::CheckTroopCountEnoughAndAlert())
        OpenScoutPanel(TableManager::ParameterSettings::SingleSetting().DetectRequirement_other_1,
                       CurrentTileInfo()->AreaSize());
}
