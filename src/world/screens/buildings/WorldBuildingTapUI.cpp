// What the menu of an alliance's building shows. WorldBuildingTapUIActions.cpp has what its buttons do.

#include "world/screens/buildings/WorldBuildingTapUI.h"

#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "core/text/ORVUtility.h"
#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "protocol/messages/Alliance.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/world/WorldBuildingSettings.h"
#include "ui/text/UITextHandler.h"
#include "ui/time/TimeText.h"
#include "world/map/TileInfo.h"
#include "world/screens/buildings/WorldBuildingAbilityList.h"
#include "world/screens/tiles/WorldBuildingReinforcePanel.h"

ENGINE_COMPONENT(WorldBuildingTapUI);

// Closes the panels, hides every button and clears the abilities left from the last showing. This
// happens before the base class's OnShow, so that nothing filled in by that call is wiped again.
void WorldBuildingTapUI::OnShow() {
    HOTFIX(OnShow);
    repairPanel->SetActive(false);
    extinguishPanel->SetActive(false);
    reinforcePanelPanel->GetObject().SetActive(false);
    ShowButtons(0);
    abilityList->Clear();
    TargetTileWindow::OnShow();
    // Without a tile there are no hit points to follow, so no timer is set.
    if (CurrentTileInfo()) Schedule(hpUpdateInterval, &WorldBuildingTapUI::OnHpTimer);
}

void WorldBuildingTapUI::OnHide() {
    HOTFIX(OnHide);
    // Ends the schedule made in OnShow, so that OnHpTimer does not go on for a hidden window.
    UnshceduleAll();
    TargetTileWindow::OnHide();
}

// Fills the whole window anew from the tile. Everything below the check of the row relies on it,
// as do NameOf and the two Show methods, so a building without settings closes the window instead.
void WorldBuildingTapUI::OnTileInfoUpdated(TileInfo& tile) {
    HOTFIX(OnTileInfoUpdated, tile);
    const Building building = tile.HasGuildBuilding() ? tile.GuildBuildingTileInfo() : Building();
    const auto* const row = building.BuildingSetting;
    if (!row) return OnCloseClick();
    areaObjectIdText->SetText(std::to_string(tile.AreaObjId));
    positionText->SetText(tile.Position().ToString());
    reinforcePanelPanel->SetAreaObjectId(&tile);
    reinforcePanelPanel->OnInfoUpdate();
    buildingContent->SetStringKey(row->Info);
    speedText->SetText(std::to_string(std::lround(building.Speed)));
    // The frames are not exclusive: size 1 shows both, size 2 only frame2X2, and size 3 or more
    // neither.
    frame2X2->SetActive(row->Size < 3);
    frame1X1->SetActive(row->Size == 1);
    titleText->SetStringKey(NameOf(building));

    const bool isBase = building.IsStrategicBase();
    // The roots must be switched before the branch below, because RefreshValues writes the hit
    // points only while hpTextRoot is active.
    hpSlider->GetObject().SetActive(!isBase);
    hpTextRoot->SetActive(!isBase);
    abilityListRoot->SetActive(!isBase);
    isBase ? ShowStrategicBase(tile, building) : ShowGuildBuilding(building);
}

// Needs a building with settings. The result goes into SetStringKey and GetTextValue, so it is a
// key and not yet the text to show.
std::string WorldBuildingTapUI::NameOf(const Building& building) const {
    const std::string& name = building.BuildingSetting->Name;
    return building.IsStrategicBase() ? name : ORVUtility::NameWithGuildName(building.GuildName, name);
}

void WorldBuildingTapUI::ShowNote(const std::string& key) {
    HOTFIX(ShowNote, key);
    stateInfoText->GetObject().SetActive(!key.empty());
    // An empty key only hides the text; the key set before stays in it.
    if (!key.empty()) stateInfoText->SetStringKey(key);
}

void WorldBuildingTapUI::ShowButtons(unsigned buttons) {
    HOTFIX(ShowButtons, buttons);
    // Each button has its own bit. CheckReinforce | Reinforce | Demolish is 2 + 4 + 8 = 14, which
    // shows these three and hides the other seven. A new button needs a free bit and an entry
    // here, or it is never switched.
    const std::pair<unsigned, Engine::SceneObject*> all[] = {
        {Build, buildBtn},           {CheckReinforce, checkReinforceBtn},
        {Reinforce, reinforceBtn},   {Demolish, demolishBtn},
        {Repair, repairBtn},         {Scout, scoutBtn},
        {Attack, attackBtn},         {RallyAttack, rallyAttackBtn},
        {Extinguish, extinguishBtn}, {GuildInfo, guildInfoBtn}};
    for (const auto& [button, object] : all) object->SetActive((buttons & button) != 0);
}

void WorldBuildingTapUI::ShowStrategicBase(const TileInfo& tile, const Building& base) {
    HOTFIX(ShowStrategicBase, tile, base);
    timeTextRoot->SetActive(false);
    const auto* const alliances = GetSubsystem<GuildSystem>();
    // Membership is tested before GuildInfo() is dereferenced, so keep this order.
    const bool isOurs = alliances && alliances->IsJoinGuild() && tile.IsBelongTo(alliances->GuildInfo()->GuildId);
    ShowNote(isOurs ? "" : notOurStrategicBaseString.Get());
    ShowButtons(isOurs ? Build : 0);
}

// The order matters: ShowState decides whether timeTextRoot is active, and RefreshValues writes
// the countdown only if it is. The note is cleared early because the branch for allied alliances
// may set it again.
void WorldBuildingTapUI::ShowGuildBuilding(const Building& building) {
    HOTFIX(ShowGuildBuilding, building);
    abilityList->ShowAbilityList(building.BuildingId, building.Level);
    ShowState(building);
    ShowNote("");
    hpFill->SetColor(building.State == GuildBuildingState::Burning ? burningColor : fixingColor);
    // Forced, since the last building shown may have had the same hit points but another maximum,
    // and the texts would then stay as they were.
    RefreshValues(building, true);

    const bool isProtected = building.State == GuildBuildingState::Protected;
    const auto* const alliances = GetSubsystem<GuildSystem>();
    const DetailGuildInfo* const own = alliances ? alliances->GuildInfo() : nullptr;
    // A player without an alliance may scout and attack, but is not offered a rally.
    if (!own) return ShowButtons(isProtected ? GuildInfo : GuildInfo | Scout | Attack);
    // Tested before the protection, so the player's own building never gets the GuildInfo button,
    // and a protected one gets no buttons at all.
    if (building.GuildId == own->GuildId) {
        if (building.State == GuildBuildingState::Broken)
            Debug::LogWarningFormat("broken building !! id: {0}", building.AreaObjId);
        return ShowButtons(ButtonsForOwners(building.State));
    }

    if (isProtected) return ShowButtons(GuildInfo);
    const auto relation = own->GetRelation(building.GuildId);
    // An alliance with which no relation is recorded counts as neutral and can be attacked.
    switch (relation ? EGuildRelation(int(relation->relationType)) : EGuildRelation::eNeutral) {
        case EGuildRelation::eNeutral:
        case EGuildRelation::eFriendly:
        case EGuildRelation::eHostile:
            return ShowButtons(GuildInfo | Scout | Attack | RallyAttack);
        case EGuildRelation::eAlliance:
            ShowNote(isAllianceBuildingString);
            return ShowButtons(GuildInfo);
        default:
            ShowButtons(GuildInfo);
            Debug::LogError("error relation");
    }
}

// Only a burning building adds Extinguish. States not named here, such as Protected and Broken,
// offer nothing.
unsigned WorldBuildingTapUI::ButtonsForOwners(GuildBuildingState state) {
    switch (state) {
        case GuildBuildingState::Building:
        case GuildBuildingState::Idle:
        case GuildBuildingState::Fixing:
            return CheckReinforce | Reinforce | Demolish;
        case GuildBuildingState::Burning:
            return CheckReinforce | Reinforce | Demolish | Extinguish;
        default:
            return 0;
    }
}

void WorldBuildingTapUI::ShowState(const Building& building) {
    HOTFIX(ShowState, building);
    using enum GuildBuildingState;
    const bool lasts = building.State == Building || building.State == Fixing || building.State == Burning;
    timeTextRoot->SetActive(lasts);
    if (!lasts) return;
    // A fire that will destroy the building is looked up as Breaking, so it can have a text other
    // than that of a fire that will go out. The state itself stays Burning, as do the colour and
    // the buttons.
    const auto state = building.State == Burning && building.WillBurnToBreak() ? Breaking : building.State;
    // The first entry with the state wins. If there is none, the text stays as it was.
    for (std::size_t index = 0; index < stateTexts.Size(); ++index)
        if (stateTexts[index]->state.Get() == state)
            return stateText->SetStringKey(stateTexts[index]->stateTimeStrKey.Get());
}

// What follows the clock.

void WorldBuildingTapUI::OnHpTimer() {
    // Moves only the figures on between two updates of the tile. Buttons, note and state text wait
    // for the next OnTileInfoUpdated.
    HOTFIX(OnHpTimer);
    if (CurrentTileInfo() && CurrentTileInfo()->HasGuildBuilding())
        RefreshValues(CurrentTileInfo()->GuildBuildingTileInfo(), false);
}

void WorldBuildingTapUI::RefreshValues(const Building& building, bool force) {
    HOTFIX(RefreshValues, building, force);
    if (!building.BuildingSetting) return;
    const int hp = building.RestHp();
    // _lastHp changes only when the text is written too, so it stands for what is on screen.
    if (hpTextRoot->IsActiveSelf() && (force || hp != _lastHp)) {
        _lastHp = hp;
        hpText->SetText(Core::Format("{0:#,0}/{1:#,0}", hp, building.BuildingSetting->HP));
        hpSlider->SetValue(building.RestHpPercentage());
    }
    if (timeTextRoot->IsActiveSelf()) timeText->SetSeconds(building.RestTime());
    // Open panels get their costs again on each call, so a cost that changes with the building
    // does not go stale while the player looks at it.
    if (repairPanel->IsActiveSelf()) ShowRepairCost(building);
    if (extinguishPanel->IsActiveSelf()) ShowExtinguishCost(building);
}
