/*
 * Lists data tables and reloads them as one batch. Instances turns the class names in SettingsList
 * into pointers to the single tables, making those that do not exist yet. AllSettingsReload starts
 * a load on each of them with the same callback, whose copies share one countdown. A table reports
 * after its rows are read, perhaps after the loop has ended if its loader answers late, and the
 * last report calls onLoaded.
 */
#include "tables/SettingsManager.h"

#include "core/log/Debug.h"
#include "tables/base/BuildingSettings.h"
#include "tables/base/BuildingSpaceSettings.h"
#include "tables/base/ConditionSettings.h"
#include "tables/base/ManufactureSettings.h"
#include "tables/base/PowerTowerSettings.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/base/TechLevelSettings.h"
#include "tables/base/TowerSettings.h"
#include "tables/constants/BattleParameterSettings.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/growth/GuildSettings.h"
#include "tables/growth/GuildTechSettings.h"
#include "tables/growth/PlayerLevelSettings.h"
#include "tables/growth/TalentSettings.h"
#include "tables/growth/TechSettings.h"
#include "tables/items/AbilitySettings.h"
#include "tables/items/AttributeTypeSettings.h"
#include "tables/items/CapitalBuffSettings.h"
#include "tables/items/ItemEffectSettings.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/RewardSettings.h"
#include "tables/items/StoreSettings.h"
#include "tables/player/ActivitySettings.h"
#include "tables/player/ExpectedErrorSettings.h"
#include "tables/player/HelpSettings.h"
#include "tables/player/LanguageSettings.h"
#include "tables/player/LinkSettings.h"
#include "tables/player/NotificationSettings.h"
#include "tables/player/QuestSettings.h"
#include "tables/player/TutorialSettings.h"
#include "tables/player/WordSettings.h"
#include "tables/ships/BattleEffectSettings.h"
#include "tables/ships/CaptainRankSettings.h"
#include "tables/ships/CaptainSettings.h"
#include "tables/ships/PartSettings.h"
#include "tables/ships/ShipGroupSettings.h"
#include "tables/ships/ShipSettings.h"
#include "tables/ships/SkillSettings.h"
#include "tables/world/AliensSettings.h"
#include "tables/world/EffectResourcesSettings.h"
#include "tables/world/ResourceTileSettings.h"
#include "tables/world/StageSettings.h"
#include "tables/world/StorySettings.h"
#include "tables/world/WeaponSettings.h"
#include "tables/world/WorldBuildingSettings.h"

namespace TableManager {

namespace {

// Each class must be complete here to become a TableBase pointer, so a new name in the list also
// needs its header above.
template <class... Tables>
std::vector<TableBase*> Instances() {
    // Braces evaluate from left to right, so missing tables are made in list order.
    return {&Tables::GetInstance()...};
}

}  // namespace

// Built anew on each call: after TableBase::DropAll a new call gives new tables, while pointers
// from an earlier list are dead.
std::vector<TableBase*> SettingsManager::SettingsList() {
    // AbilitySettings is number 0, ActivitySettings 1. A name put in the middle raises the number
    // of each table after it; one added after PriceSettings leaves the others as they are.
    return Instances<
        AbilitySettings, ActivitySettings, ActivitySourceGroupSettings, ActivitySourceTypeSettings, AliensSettings,
        AliensBornSettings, AliensSkillSettings, AnimationResourcesSettings, ApproximateSettings, AttributeTypeSettings,
        AuthoritySettings, AvailableBuildingSettings, BattleEffectSettings, BattleParameterSettings,
        BattleSuppressSettings, BuildingSettings, BuildingButtonSettings, BuildingCitySettings, BuildingLevelUpSettings,
        BuildingResourcesSettings, CapitalBuffSettings, CapitalBuffTypeSettings, CaptainSettings, CaptainLevelSettings,
        CaptainRankSettings, CaptainRankUpSettings, CaptainSkillSettings, CaptainSkillRandomSettings, CashFlowSettings,
        ChapterSettings, ConditionSettings, CutsceneIndexSettings, CutsceneResourcesSettings, DetectSettings,
        EffectResourcesSettings, EmojiFilterSettings, ExpectedErrorSettings, FanGroupSettings, ForumSettings,
        GoldenQuestSettings, GooglePlayGlorySettings, GuildFlagSettings, GuildTechSettings, GuildTechGroupSettings,
        GuildTechLevelSettings, GuildWarehouseSettings, HelpSettings, IconResourcesSettings, ItemSettings,
        ItemBagSortSettings, ItemEffectSettings, ItemHaveSettings, ItemTypeLabelSettings, KeyWordsSettings,
        LanguageSettings, LevelFunctionSettings, LoadingTipsSettings, MaintenanceSettings, ManufactureSettings,
        ManufactureConditionSettings, ManufactureMaterialSettings, MaterialGroupSettings, Md5FileConfigSettings,
        NewbieSettings, NotificationSettings, ParameterSettings, PartBaseSettings, PartLevelSettings,
        PartQualitySettings, PartResourcesSettings, PartSetSettings, PatchViewBGSettings, PerformSettings,
        PerformPictureSettings, PlayerLevelSettings, PortraitSettings, PowerTowerSettings, PowerTowerEffectSettings,
        PresiceKeyWordsSettings, PVEBuildingSettings, PVEStageSettings, PVPStageSettings, PVPStageArmySettings,
        QuestSettings, RechargeLevelSettings, ResourceTileSettings, RewardSettings, RewardChestSettings,
        SensitiveWordSettings, SevenDaysEvenSettings, ShipSettings, ShipGroupSettings, ShipPVESettings,
        ShipResourcesSettings, SkillSettings, SkillEffectSettings, SourceLinkSettings, StoreSettings, StoryLogSettings,
        StoryRoleSettings, SuperResourceTileSettings, TacticSkillSettings, TalentSettings, TalentConditionSettings,
        TalentLevelSettings, TeachSettings, TechSettings, TechGroupSettings, TechLevelSettings, TimerRewardSettings,
        TowerSettings, UltimateWeaponSettings, UnlockSettings, VIPDataSettings, WarWeaponSettings, WeaponEffectSettings,
        WeaponIndexSettings, WeaponResourcesSettings, WorldBuildingSettings, WorldBuildingLevelSettings,
        PriceSettings>();
}

void SettingsManager::AllSettingsReload(std::function<void()> onLoaded) {
    const std::vector<TableBase*> tables = SettingsList();
    // Holds the full count before the first load starts, because a loader may answer at once:
    // counted up in the loop, it would go from 1 back to 0 with the first table and call onLoaded
    // too early.
    const auto waiting = std::make_shared<std::size_t>(tables.size());
    const auto tableLoaded = [waiting, onLoaded = std::move(onLoaded)] {
        // With three tables the reports take the count from 3 to 2, 1 and 0. The last one calls
        // onLoaded before that table's own OnReload has run. The count is a plain number, so
        // reports must not come from two threads at once.
        if (--*waiting == 0 && onLoaded) onLoaded();
    };
    for (TableBase* table : tables) {
        try {
            // A table reports at most once for this call, even when several loaders answer, so the
            // count cannot pass below zero.
            table->ReloadAll(tableLoaded);
        } catch (const std::exception& error) {
            // The table itself logs errors in its rows; a loader or reading from disk may throw up
            // to here. The count then stays above zero.
            CommonUtility::Debug::LogErrorFormat("{0} cannot be loaded: {1}", table->FileName(), error.what());
        }
    }
}

}  // namespace TableManager
