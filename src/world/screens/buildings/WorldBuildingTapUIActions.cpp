// What the buttons in the menu of an alliance's building do.

#include "alliance/buildings/GuildBuildingListInitData.h"
#include "alliance/buildings/GuildBuildingSystem.h"
#include "alliance/system/CountSystem.h"
#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/types/ToInteger.h"
#include "engine/script/Hotfix.h"
#include "items/MessageBoxUtility.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Alliance.h"
#include "services/audio/AudioEventCollection.h"
#include "services/audio/AudioManagerSoundEngine.h"
#include "services/localisation/LanguageSwitcher.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/Formula.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/world/WorldBuildingSettings.h"
#include "ui/hints/HintManager.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/numbers/AmountText.h"
#include "ui/windows/UIManager.h"
#include "world/fleets/FleetBattleInitData.h"
#include "world/screens/buildings/WorldBuildingTapUI.h"
#include "world/screens/rallies/TimeSelectUI.h"
#include "world/screens/tiles/WorldBuildingReinforcePanel.h"
#include "world/sync/WorldMapSystem.h"

namespace {

// Tells the player about a refusal itself, so callers simply return. A missing GuildSystem counts
// as a refusal.
bool MayManageBuildings() {
    const auto* const alliances = GetSubsystem<GuildSystem>();
    if (alliances && alliances->CheckPermission(EGuildAuthority::eGA_GuildBuilding)) return true;
    HintManager::PushHintMessage("{Message_100009}");
    return false;
}

// Having exactly the cost is enough: 300 points pay for 300. Like MayManageBuildings it gives the
// hint itself, and without a CountSystem it refuses.
bool CanAlliancePay(int points) {
    const auto* const counts = GetSubsystem<CountSystem>();
    if (counts && counts->GuildPoint().Value() >= points) return true;
    HintManager::PushHintMessage("{UI_GuildBuilding_NotEnoughGuildPoint}");
    return false;
}

/// Half of what the last facility of this type has cost.
int ReturnedPlans(const GuildBuildingSystem& buildings, EWorldBuildingType type) {
    std::vector<GuildBuildingSystem::Building> ofType;
    buildings.GetGuildBuildingInfoByType(int(type), ofType);
    // The formula counts buildings from zero, hence the - 1: with three of the type it is asked
    // for number 2. If that one cost 5, half is 2.5 and 3 are returned.
    return Core::RoundUp(0.5f * float(Formula::GuildStrategicBaseDestroyReturnAmount(type, int(ofType.size()) - 1)));
}

// Runs once the question is answered with yes. A battle may have begun while it was open, so the
// tile is looked up again by its id and tested once more. If the map does not know the tile, the
// request is sent all the same.
void DemolishUnlessBattling(std::uint64_t areaObjId) {
    auto* const world = GetSubsystem<WorldMapSystem>();
    auto* const buildings = GetSubsystem<GuildBuildingSystem>();
    const TileInfo* const tile = world ? world->WorldMapInfo().GetTileInfoByAreaObjId(areaObjId) : nullptr;
    if (tile && tile->IsBattling()) return HintManager::PushHintMessage("battling !!! Can't Remove !!!");
    if (buildings) buildings->RequestRemoveBuilding(areaObjId);
}

}  // namespace

void WorldBuildingTapUI::OnBookmarkClick() {
    HOTFIX(OnBookmarkClick);
    BookmarkTile(titleText->Text());
}

void WorldBuildingTapUI::OnShareClick() {
    HOTFIX(OnShareClick);
    // NameOf gives a key, which has to be turned into text before it is shared. It also needs the
    // building's settings; OnTileInfoUpdated closes the window when they are missing.
    if (CurrentTileInfo())
        ShareTile(LocalizationManager::GetTextValue(NameOf(CurrentTileInfo()->GuildBuildingTileInfo())));
}

void WorldBuildingTapUI::OnHintClick() {
    HOTFIX(OnHintClick);
    HintManager::PushHintMessage("function not implement !!!");
}

void WorldBuildingTapUI::OnGuildInfoClick() {
    HOTFIX(OnGuildInfoClick);
    if (CurrentTileInfo())
        UIManager::Instance()->Show(UIName::GuildUI,
                                    Engine::MakeData(int(CurrentTileInfo()->GuildBuildingTileInfo().GuildId)));
}

// Of the player's own alliance.

void WorldBuildingTapUI::OnDemolishClick() {
    // The battle is tested before the permission, so during a battle a member without the right
    // gets the hint about the battle.
    HOTFIX(OnDemolishClick);
    const TileInfo* const tile = CurrentTileInfo();
    const auto* const buildings = GetSubsystem<GuildBuildingSystem>();
    if (!tile || !buildings) return;
    if (tile->IsBattling()) return HintManager::PushHintMessage("{UI_GuildBuilding_BattleDemolish}");
    if (!MayManageBuildings()) return;

    const auto* const row = tile->GuildBuildingTileInfo().BuildingSetting;
    const auto type = EWorldBuildingType(row->Type);
    // The answer keeps a copy of the id and not the tile pointer, because the window's tile may
    // change or go away before the player answers.
    Utility::Question question{.title = "{UI_GuildBuilding_Demolish}",
                               .onYes = {this, [id = tile->AreaObjId] { DemolishUnlessBattling(id); }},
                               .closesByTouchOutside = false};
    if (type == EWorldBuildingType::eBASIC) question.content = "{UI_GuildBuilding_DemolishInfo1}";
    if (type == EWorldBuildingType::eTOWER) question.content = "{UI_GuildBuilding_DemolishInfo2}";
    if (type == EWorldBuildingType::eWONDER) question.content = "{UI_GuildBuilding_DemolishInfo4}";
    // Comes after the tests of the type, so its text would replace one set there. Only this text
    // has a parameter, the number of plans that come back. A type that matches none of the tests
    // is asked about with the title alone.
    if (row->IsFacility()) {
        question.content = "{UI_GuildBuilding_DemolishInfo3}";
        question.parameters = {ReturnedPlans(*buildings, type)};
    }
    MessageBoxManager::Ask(std::move(question));
}

// Both costs come from the settings row alone, so the damage taken does not change them.
void WorldBuildingTapUI::ShowRepairCost(const Building& building) {
    HOTFIX(ShowRepairCost, building);
    repairGoldAmountText->SetAmount(Formula::WorldBuildingHpFixGoldRequirement(*building.BuildingSetting));
    repairGuildPointAmountText->SetAmount(Formula::WorldBuildingHpFixGuildPointRequirement(*building.BuildingSetting));
}

void WorldBuildingTapUI::OnOpenRepairPanelClick() {
    HOTFIX(OnOpenRepairPanelClick);
    if (!CurrentTileInfo()) return;
    repairPanel->SetActive(true);
    // Fills in the costs at once, as the timer's next refresh may be up to an interval away.
    ShowRepairCost(CurrentTileInfo()->GuildBuildingTileInfo());
}

// Asks for no permission, since the player pays with his own gold. The cost is worked out anew at
// the click, compared with the gold and sent along with the request.
void WorldBuildingTapUI::OnRepairByGoldClick() {
    HOTFIX(OnRepairByGoldClick);
    const auto* const player = GetSubsystem<PlayerSystem>();
    auto* const buildings = GetSubsystem<GuildBuildingSystem>();
    if (!CurrentTileInfo() || !player || !buildings) return;
    const int cost =
        Formula::WorldBuildingHpFixGoldRequirement(*CurrentTileInfo()->GuildBuildingTileInfo().BuildingSetting);
    if (player->Gold().Value() < cost) return HintManager::PushHintMessage("{UI_Storage_ItemInfo_buy_3}");
    repairPanel->SetActive(false);
    buildings->RequestRepairBuilding(CurrentTileInfo()->AreaObjId, true, cost);
}

// Spends the alliance's points, so the right to manage buildings is checked first and then the
// balance. Each check gives its own hint, and the panel stays open if one fails.
void WorldBuildingTapUI::OnRepairClick() {
    HOTFIX(OnRepairClick);
    auto* const buildings = GetSubsystem<GuildBuildingSystem>();
    if (!CurrentTileInfo() || !buildings || !MayManageBuildings()) return;
    const auto* const row = CurrentTileInfo()->GuildBuildingTileInfo().BuildingSetting;
    if (!CanAlliancePay(Formula::WorldBuildingHpFixGuildPointRequirement(*row))) return;
    repairPanel->SetActive(false);
    // With false the alliance pays, so the amount of gold is 0.
    buildings->RequestRepairBuilding(CurrentTileInfo()->AreaObjId, false, 0);
}

// Unlike the costs of a repair, these are worked out from the building itself and not just from
// its settings, so they may change while it burns. RefreshValues therefore calls this again while
// the panel is open.
void WorldBuildingTapUI::ShowExtinguishCost(const Building& building) {
    HOTFIX(ShowExtinguishCost, building);
    extinguishGoldAmountText->SetAmount(Formula::WorldBuildingBurnExtinguishGoldRequirement(building));
    extinguishGuildPointAmountText->SetAmount(Formula::WorldBuildingBurnExtinguishGuildPointRequirement(building));
}

void WorldBuildingTapUI::OnOpenExtinguishPanelClick() {
    HOTFIX(OnOpenExtinguishPanelClick);
    if (!CurrentTileInfo()) return;
    extinguishPanel->SetActive(true);
    ShowExtinguishCost(CurrentTileInfo()->GuildBuildingTileInfo());
}

// Open to members without the permission, like the repair by gold. With too little gold the panel
// stays open behind the message.
void WorldBuildingTapUI::OnExtinguishByGoldClick() {
    HOTFIX(OnExtinguishByGoldClick);
    const auto* const player = GetSubsystem<PlayerSystem>();
    auto* const buildings = GetSubsystem<GuildBuildingSystem>();
    if (!CurrentTileInfo() || !player || !buildings) return;
    const int cost = Formula::WorldBuildingBurnExtinguishGoldRequirement(CurrentTileInfo()->GuildBuildingTileInfo());
    if (player->Gold().Value() < cost) return MessageBoxUtility::GoldNotEnough();
    extinguishPanel->SetActive(false);
    // The sound is optional: without an audio manager the request is still sent.
    if (auto* const sounds = Utility::Audio::AudioManagerSoundEngine::Instance())
        sounds->PlayClickSound(AudioEventCollection::Default().UIButtonBuyItem->AudioId());
    buildings->RequestExtinguishBuilding(CurrentTileInfo()->AreaObjId, true, cost);
}

// The same checks in the same order as in OnRepairClick, but the points needed depend on the
// building as it is now.
void WorldBuildingTapUI::OnExtinguishClick() {
    HOTFIX(OnExtinguishClick);
    auto* const buildings = GetSubsystem<GuildBuildingSystem>();
    if (!CurrentTileInfo() || !buildings || !MayManageBuildings()) return;
    const Building building = CurrentTileInfo()->GuildBuildingTileInfo();
    if (!CanAlliancePay(Formula::WorldBuildingBurnExtinguishGuildPointRequirement(building))) return;
    extinguishPanel->SetActive(false);
    buildings->RequestExtinguishBuilding(CurrentTileInfo()->AreaObjId, false, 0);
}

void WorldBuildingTapUI::OnCheckReinforceClick() {
    HOTFIX(OnCheckReinforceClick);
    reinforcePanelPanel->Show();
}

// The panel acts on the area object that OnTileInfoUpdated gave it last, so it needs no tile from
// here.
void WorldBuildingTapUI::OnReinforceClick() {
    HOTFIX(OnReinforceClick);
    reinforcePanelPanel->OnReinforceClick();
}

// Opens the list of what can be built on this strategic base. The base's position, size and id go
// along, so the list does not depend on this window's tile. The right is checked here because
// ShowStrategicBase offers the button to every member.
void WorldBuildingTapUI::OnBuildClick() {
    HOTFIX(OnBuildClick);
    const TileInfo* const tile = CurrentTileInfo();
    if (!tile || !MayManageBuildings()) return;
    const auto list = std::make_shared<GuildBuildingListInitData>();
    list->position = tile->Position();
    list->buildingType = EWorldBuildingType::eSTRATEGIC;
    list->areaSize = tile->AreaSize();
    list->areaObjectId = tile->AreaObjId;
    UIManager::Instance()->Show(UIName::GuildBuildingListUI, list);
}

// Of others.

bool WorldBuildingTapUI::CheckNeighbourhood(const Building& building) const {
    HOTFIX(CheckNeighbourhood, building);
    const auto type = EWorldBuildingType(building.BuildingSetting->Type);
    // Buildings of other types can be attacked from anywhere, so the map is not searched for them.
    if (type != EWorldBuildingType::eTOWER && type != EWorldBuildingType::eBASIC) return true;
    if (HasGroundBeside(building)) return true;
    HintManager::PushHintMessage("UI_GuildBuilding_Warn");
    return false;
}

// Callers must have made sure that there is a current tile and that the building has settings.
// Without an alliance there is no own ground, so the answer is false.
bool WorldBuildingTapUI::HasGroundBeside(const Building& building) const {
    HOTFIX(HasGroundBeside, building);
    auto* const world = GetSubsystem<WorldMapSystem>();
    const auto* const alliances = GetSubsystem<GuildSystem>();
    if (!world || !alliances || !alliances->IsJoinGuild()) return false;
    const int own = alliances->GuildInfo()->GuildId;
    // The territory with a tile more on each side, but for the corners, which do not touch it.
    const int margin = (building.BuildingSetting->Area - building.BuildingSetting->Size) / 2 + 1;
    // With Area 7 and Size 3 the margin is (7 - 3) / 2 + 1 = 3 and the side 7 + 2 = 9. For X = 100
    // the search covers columns 97 to 105: the building on 100 to 102, its territory on 98 to 104,
    // and one column more at each end.
    const int left = CurrentTileInfo()->X() - margin, bottom = CurrentTileInfo()->Y() - margin;
    const int side = building.BuildingSetting->Area + 2;
    // A tile is a corner only if it is at an end in both directions. With a side of 9 the ends are
    // 0 and 8, so (0, 8) is left out while (0, 4) counts.
    const auto isEnd = [side](int place) { return place == 0 || place == side - 1; };
    for (const auto& [x, y, tile] : world->WorldMapInfo().GetRangeAccessor(left, bottom, side, side)) {
        if (!tile || !tile->HasGuildTerritoryInfo() || (isEnd(x - left) && isEnd(y - bottom))) continue;
        // Ground that is not active does not count. One fitting tile is enough, so the search
        // stops there.
        if (tile->GuildTerritoryInfo->IsActive && tile->GuildTerritoryInfo->GuildId == own) return true;
    }
    return false;
}

void WorldBuildingTapUI::ShowScoutPanel() {
    HOTFIX(ShowScoutPanel);
    if (!CurrentTileInfo() || !MessageBoxUtility::CheckTroopCountEnoughAndAlert()) return;
    const auto& row = *CurrentTileInfo()->GuildBuildingTileInfo().BuildingSetting;
    const auto& constants = TableManager::ParameterSettings::SingleSetting();
    // The first test that holds sets the price, and whatever is neither tower, basic building nor
    // facility pays the last one.
    const int cost = row.IsTower()                                                ? constants.DetectRequirement_other_1
                     : EWorldBuildingType(row.Type) == EWorldBuildingType::eBASIC ? constants.DetectRequirement_other_2
                     : row.IsFacility()                                           ? constants.DetectRequirement_other_3
                                                                                  : constants.DetectRequirement_other_4;
    OpenScoutPanel(cost, row.Area);
}

void WorldBuildingTapUI::OnScoutClick() {
    HOTFIX(OnScoutClick);
    if (CurrentTileInfo())
        MessageBoxUtility::ScoutWorldBuilding(CurrentTileInfo()->GuildBuildingTileInfo(),
                                              {this, &WorldBuildingTapUI::SendScout});
}

// The neighbourhood is checked only here. OnAttackDirectlyClick, which is handed on as the
// callback, does not repeat it, so other callers would have to do so themselves.
void WorldBuildingTapUI::OnAttackClick() {
    HOTFIX(OnAttackClick);
    if (!CurrentTileInfo() || !CurrentTileInfo()->HasGuildBuilding()) return;
    const Building building = CurrentTileInfo()->GuildBuildingTileInfo();
    if (CheckNeighbourhood(building))
        MessageBoxUtility::AttackWorldBuilding(building, {this, &WorldBuildingTapUI::OnAttackDirectlyClick});
}

// Reads the current tile again instead of relying on the one from OnAttackClick, since it is
// called back later and the tile may be gone by then.
void WorldBuildingTapUI::OnAttackDirectlyClick() {
    HOTFIX(OnAttackDirectlyClick);
    const TileInfo* const tile = CurrentTileInfo();
    const auto* const alliances = GetSubsystem<GuildSystem>();
    if (!tile) return;
    UIManager::Instance()->Show(UIName::FleetUI, std::make_shared<Utility::UI::FleetAttackGuildBuildingInitData>(
                                                     tile->AreaObjId, tile->X(), tile->Y(), tile->AreaSize(),
                                                     alliances && alliances->IsJoinGuild()));
}

void WorldBuildingTapUI::OnRallyAttackClick() {
    HOTFIX(OnRallyAttackClick);
    const TileInfo* const tile = CurrentTileInfo();
    if (!tile || !tile->HasGuildBuilding()) return;
    const Building building = tile->GuildBuildingTileInfo();
    if (!CheckNeighbourhood(building)) return;
    // The target is fixed at the click: the callback shares this data and does not look at the
    // window's tile again, unlike the one for a plain attack.
    const auto data = std::make_shared<TimeSelectUI::TimeInitData>(tile->Position(), tile->AreaObjId, tile->AreaSize());
    MessageBoxUtility::RallyAttackWorldBuilding(
        building, {this, [data] { UIManager::Instance()->Show(UIName::TimeSelectUI, data); }});
}
