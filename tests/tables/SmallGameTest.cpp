#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <algorithm>

#include "engine/TestWorld.h"
#include "tables/GameSources.h"
#include "tables/ReadFile.h"
#include "tables/SettingsManager.h"
#include "tables/TestTables.h"
#include "tables/base/BuildingSettings.h"
#include "tables/base/BuildingSpaceSettings.h"
#include "tables/base/ManufactureSettings.h"
#include "tables/base/PowerTowerSettings.h"
#include "tables/base/TechLevelSettings.h"
#include "tables/base/TowerSettings.h"
#include "tables/constants/BattleParameterSettingRemap.h"
#include "tables/constants/BattleParameterSettings.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/growth/GuildSettings.h"
#include "tables/growth/GuildTechSettings.h"
#include "tables/growth/PlayerLevelSettings.h"
#include "tables/growth/TalentSettings.h"
#include "tables/growth/TechSettings.h"
#include "tables/items/AbilitySettings.h"
#include "tables/items/CapitalBuffSettings.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/ItemTypes.h"
#include "tables/items/RewardSettings.h"
#include "tables/items/StoreSettings.h"
#include "tables/player/NotificationSettings.h"
#include "tables/player/QuestSettings.h"
#include "tables/player/TutorialSettings.h"
#include "tables/ships/BattleEffectSettings.h"
#include "tables/ships/CaptainSettings.h"
#include "tables/ships/PartSettings.h"
#include "tables/ships/ShipSettings.h"
#include "tables/ships/SkillSettings.h"
#include "tables/world/AliensSettings.h"
#include "tables/world/ResourceTileSettings.h"
#include "tables/world/StageSettings.h"
#include "tables/world/WeaponSettings.h"
#include "tables/world/WorldBuildingSettings.h"

namespace TableManager {
namespace {

using testing::IsEmpty;
using testing::Not;

/// The game's own rows: what the tables answer about them is complete, and nothing is missing in the log.
class SmallGameTest : public testing::Test {
protected:
    SmallGameTest() {
        auto& sources = world.Service<GameSources>();
        sources.checkCondition = [](int, int, int, int&, auto*) { return true; };
        sources.fillRequirementText = [](std::string_view text, int, int, int) { return std::string(text); };
        sources.progressText = [](int, int, int) { return std::string("1/2"); };
        sources.hasMaterials = [](const auto&) { return true; };
        const Tavrin::Modules::CustomLoadSetting loader(
            [&](const std::string& fileName, const Tavrin::Modules::TextCallback& invoke) {
                invoke(Tavrin::ReadFile(world.Service<Engine::Folders>().content / "TableSetting" / fileName));
            });
        SettingsManager::AllSettingsReload(nullptr);
    }
    void TearDown() override { EXPECT_THAT(world.complaints, IsEmpty()); }

    /// What a requirement costs, and that its conditions can be asked.
    static void ExpectAPrice(const ManufactureSetting* requirement) {
        ASSERT_TRUE(requirement);
        const RowList<ManufactureMaterialSetting> materials = requirement->GetMeterialList();
        ASSERT_TRUE(materials && !materials->empty());
        for (const ManufactureMaterialSetting* material : *materials) EXPECT_TRUE(material->ItemSetting());
        std::vector<std::string> missing;
        EXPECT_TRUE(requirement->CheckCondition(missing));
    }

    Engine::TestWorld world;
    TestTables tables;
};

TEST_F(SmallGameTest, Items) {
    for (const ItemSetting& item : ItemSettings::GetAll()) {
        SCOPED_TRACE(item.ItemID);
        EXPECT_THAT(item.FullName(), Not(IsEmpty()));
        EXPECT_THAT(item.FullItemInfo(), Not(IsEmpty()));
        EXPECT_THAT(item.IconResourcesPath(), Not(IsEmpty()));
        item.IconResources2Path();
        item.GetSubInfo();
        const ConditionSetting* unmet = nullptr;
        EXPECT_TRUE(item.CheckCondition(unmet));
        const bool isRewardChest = item.Type == int(EItemType::eCHEST) && !RewardSettings::Has(item.TargetIndex);
        EXPECT_EQ(ItemTypeLabelSettings::GetItemTypeName(item).empty(), isRewardChest);
    }
    for (const AbilitySetting& ability : AbilitySettings::GetAll()) {
        SCOPED_TRACE(ability.AbilityID);
        EXPECT_THAT(ability.Name(), Not(IsEmpty()));
        for (int quality = 1; quality <= 5; ++quality) EXPECT_THAT(ability.AbilityValueString(quality), Not(IsEmpty()));
    }
    for (const CapitalBuffSetting& buff : CapitalBuffSettings::GetAll()) {
        SCOPED_TRACE(buff.CapitalBuffID);
        EXPECT_THAT(buff.GetBuffName(), Not(IsEmpty()));
    }
    for (const RewardSetting& reward : RewardSettings::GetAll()) {
        SCOPED_TRACE(reward.RewardID);
        EXPECT_GT(reward.Count(), 0);
        for (int slot = 0; slot < reward.Count(); ++slot) EXPECT_TRUE(ItemSettings::Has(reward.ItemId(slot)));
    }
}

TEST_F(SmallGameTest, Store) {
    for (const StoreSetting& goods : StoreSettings::GetAll()) {
        SCOPED_TRACE(goods.GoodsID);
        EXPECT_TRUE(goods.ItemSetting() || CashFlowSettings::GetByCashFlowID(goods.CashFlowIndex));
    }
    for (const CashFlowSetting& pack : CashFlowSettings::GetAll()) {
        SCOPED_TRACE(pack.Index);
        EXPECT_THAT(pack.IconResourcePath(), Not(IsEmpty()));
    }
    EXPECT_TRUE(CashFlowSettings::NormalMonthSetting());
    EXPECT_TRUE(CashFlowSettings::ContinueMonthSetting());
}

TEST_F(SmallGameTest, ShipsAndCaptains) {
    for (const ShipSetting& ship : ShipSettings::GetAll()) {
        SCOPED_TRACE(ship.ShipID);
        ExpectAPrice(ship.RequirementSetting1());
        if (ship.Requirement2 != 0) ExpectAPrice(ship.RequirementSetting2());
        EXPECT_THAT(ship.IconPath(), Not(IsEmpty()));
        EXPECT_THAT(ship.Icon2Path(), Not(IsEmpty()));
        EXPECT_THAT(ship.GetLevelType(), Not(IsEmpty()));
        ship.GetProduceCondition();
        int condition = 0;
        ship.TryGetUpgradeCondition(condition);
    }
    for (const PartBaseSetting& part : PartBaseSettings::GetAll()) {
        SCOPED_TRACE(part.PartID);
        EXPECT_THAT(part.IconResourcesPath(), Not(IsEmpty()));
        EXPECT_TRUE(ItemSettings::GetItemsByPartID(part.PartID));
        for (int quality = 1; quality <= 5; ++quality) {
            EXPECT_THAT(part.GetAbilityIDList(1, quality), Not(IsEmpty()));
            part.GetSkillString(quality);
            part.GetBattleEffectStateID(quality);
        }
    }
    for (const SkillSetting& skill : SkillSettings::GetAll()) {
        SCOPED_TRACE(skill.SkillID);
        EXPECT_TRUE(skill.GetIconPath());
        EXPECT_TRUE(skill.BattleEffects());
    }
    for (const SkillEffectSetting& effect : SkillEffectSettings::GetAll()) EXPECT_TRUE(effect.SideEffects());
    for (const CaptainSetting& captain : CaptainSettings::GetAll()) {
        SCOPED_TRACE(captain.CaptainID);
        for (const auto icon :
             {CaptainSetting::IconType::Full, CaptainSetting::IconType::Half, CaptainSetting::IconType::Head})
            EXPECT_THAT(captain.GetIconPath(icon), Not(IsEmpty()));
        EXPECT_TRUE(ItemSettings::GetItemsByCaptainID(captain.CaptainID));
    }
    for (const CaptainSkillSetting& skill : CaptainSkillSettings::GetAll())
        EXPECT_THAT(skill.IconResourcePath(), Not(IsEmpty()));
}

TEST_F(SmallGameTest, BuildingsLevelByLevel) {
    for (const BuildingSetting& building : BuildingSettings::GetAll()) {
        SCOPED_TRACE(building.BuildingID);
        EXPECT_TRUE(building.RequirementSetting());
        EXPECT_TRUE(building.IconResourceSetting());
        EXPECT_EQ(building.GetButtonSettingList().size(), building.GetButtonIdList().size());
        EXPECT_THAT(AvailableBuildingSettings::GetAvailableSpaceIdList(building.BuildingID), Not(IsEmpty()));
        const auto levels = BuildingLevelUpSettings::GetByBuildingId(building.BuildingID);
        ASSERT_TRUE(levels);
        for (int level = 1; level <= int(levels->size()); ++level) {
            SCOPED_TRACE(level);
            const auto* row = BuildingLevelUpSettings::GetByBuildingIdAndLevel(building.BuildingID, level);
            ASSERT_TRUE(row) << "a gap";
            EXPECT_EQ(row->Level, level);
            ExpectAPrice(row->RequirementSetting());
            EXPECT_TRUE(row->GetBuildingResourcesSetting(1));
            row->GetAbilitySettingList();
            row->GetUnlockList();
            row->RequireBuildingList();
        }
    }
    for (const BuildingCitySetting& space : BuildingCitySettings::GetAll()) {
        SCOPED_TRACE(space.SpaceID);
        EXPECT_TRUE(AvailableBuildingSettings::GetAvailableBuildings(space.SpaceID));
        space.ConditionSettins();
    }
    for (const TowerSetting& tower : TowerSettings::GetAll()) {
        SCOPED_TRACE(tower.TowerID);
        EXPECT_THAT(tower.IconResourcesPath(), Not(IsEmpty()));
        EXPECT_GT(tower.GetPower(), 0);
    }
    for (const PowerTowerSetting& tower : PowerTowerSettings::GetAll()) {
        SCOPED_TRACE(tower.PowerTowerID);
        ExpectAPrice(tower.RequirementSetting());
        EXPECT_TRUE(tower.IsMaterialEnough());
        EXPECT_TRUE(tower.BuildingResourceSetting() && tower.BuildingResourcesSetting2());
        EXPECT_TRUE(tower.IconResourcesSetting() && tower.ExtractItemSetting() && tower.ChargeEffectSetting());
        EXPECT_GT(tower.MinPower(), 0);
        EXPECT_LT(tower.MinPower(), tower.MaxPower());
    }
}

TEST_F(SmallGameTest, ResearchAndTalents) {
    for (const TechSetting& tech : TechSettings::GetAll()) {
        SCOPED_TRACE(tech.TechID);
        EXPECT_THAT(tech.IconResourcePath(), Not(IsEmpty()));
        EXPECT_TRUE(TechSettings::GetTechLocationDict(tech.TechGroup));
        TechSettings::GetChildDirection(tech.TechID);
        EXPECT_GT(TechLevelSettings::GetMaxLevel(tech.TechID), 0);
        for (int level = 1; level <= TechLevelSettings::GetMaxLevel(tech.TechID); ++level) {
            const auto* row = TechLevelSettings::GetTechLevelSetting(tech.TechID, level);
            ASSERT_TRUE(row) << "a gap at " << level;
            ExpectAPrice(row->RequirementSetting());
            EXPECT_TRUE(!row->GetAbilitySettingList().empty() || UnlockSettings::Has(row->UnlockID));
        }
    }
    for (const TalentSetting& talent : TalentSettings::GetAll()) {
        SCOPED_TRACE(talent.TalentID);
        EXPECT_THAT(talent.IconResourcePath(), Not(IsEmpty()));
        TalentSettings::GetChildDirection(talent.TalentID);
        for (int level = 1; level <= TalentLevelSettings::GetMaxLevel(talent.TalentID); ++level) {
            const auto* row = TalentLevelSettings::Get(talent.TalentID * 100 + level);
            ASSERT_TRUE(row) << "a gap at " << level;
            EXPECT_TRUE(!row->GetAbilitySettingList().empty() || row->UnlockSetting());
        }
    }
    for (const GuildTechSetting& tech : GuildTechSettings::GetAll()) {
        SCOPED_TRACE(tech.GuildTechID);
        EXPECT_TRUE(tech.GetLevelSetting(1));
        EXPECT_THAT(tech.GetTechValueStr(1), Not(IsEmpty()));
    }
    for (const GuildFlagSetting& flag : GuildFlagSettings::GetAll())
        EXPECT_THAT(flag.IconResourcePath(), Not(IsEmpty()));
    for (const PlayerLevelSetting& level : PlayerLevelSettings::GetAll()) level.RewardSetting();
    for (const PortraitSetting& portrait : PortraitSettings::GetAll())
        EXPECT_THAT(portrait.IconResourcesPath(), Not(IsEmpty()));
    EXPECT_GT(VIPDataSettings::MaxLevel(), 0);
}

TEST_F(SmallGameTest, TheWorldAndItsStages) {
    for (const ChapterSetting& chapter : ChapterSettings::GetAll()) {
        SCOPED_TRACE(chapter.ChapterID);
        const auto stages = PVEStageSettings::GetStagesByChaterId(chapter.ChapterID);
        ASSERT_THAT(stages, Not(IsEmpty()));
        EXPECT_EQ(PVEStageSettings::GetChapterStageNum(chapter.ChapterID), int(stages.size()));
        EXPECT_EQ(PVEStageSettings::GetChapterFirstStageId(chapter.ChapterID), stages.front()->StageId);
    }
    for (const AliensSetting& aliens : AliensSettings::GetAll()) {
        SCOPED_TRACE(aliens.AliensID);
        EXPECT_TRUE(aliens.ResourcesSetting());
        EXPECT_THAT(aliens.IconResourcePath(), Not(IsEmpty()));
    }
    EXPECT_TRUE(AliensBornSettings::GetNowSetting(0));
    const auto expectAppearance = [](const ResourceFieldSetting& field) {
        SCOPED_TRACE(field.Name);
        EXPECT_TRUE(field.ResourcesSetting() && field.ResourcesSetting2());
        EXPECT_TRUE(field.IconResourcesSetting() && field.IconResourcesSetting2());
    };
    std::ranges::for_each(ResourceTileSettings::GetAll(), expectAppearance);
    std::ranges::for_each(SuperResourceTileSettings::GetAll(), expectAppearance);
    for (const WorldBuildingLevelSetting& level : WorldBuildingLevelSettings::GetAll()) {
        SCOPED_TRACE(level.WorldBuildingLevelID);
        EXPECT_TRUE(level.ResourcesSetting());
        EXPECT_TRUE(level.IconResourcesSetting());
    }
    EXPECT_TRUE(WorldBuildingSettings::CapitalSetting());
    EXPECT_TRUE(WorldBuildingSettings::AllianceFortSetting());
    for (const WarWeaponSetting& weapon : WarWeaponSettings::GetAll()) {
        SCOPED_TRACE(weapon.WarWeaponID);
        EXPECT_TRUE(weapon.WeaponEffectSetting());
        EXPECT_TRUE(weapon.CastEffectSetting());
    }
}

TEST_F(SmallGameTest, QuestsAndTheTutorial) {
    for (const QuestSetting& quest : QuestSettings::GetAll()) {
        SCOPED_TRACE(quest.QuestID);
        EXPECT_TRUE(quest.ConditionSetting());
        EXPECT_THAT(quest.GetConditionName("{0}"), Not(IsEmpty()));
        EXPECT_TRUE(quest.CheckCondition());
    }
    for (const TeachSetting& teach : TeachSettings::GetAll()) {
        SCOPED_TRACE(teach.TeachID);
        EXPECT_TRUE(TeachSettings::IsTeachRunable(teach.TeachID));
        EXPECT_THAT(PerformSettings::GetList(teach.PerformId), Not(IsEmpty()));
    }
    for (const NotificationSetting& notification : NotificationSettings::GetAll()) {
        notification.IconSetting();
        notification.PictureSetting();
    }
    EXPECT_THAT(LoadingTipsSettings::GetRandomTips(), Not(IsEmpty()));
}

TEST_F(SmallGameTest, Constants) {
    const ParameterSettingRemap& constants = ParameterSettings::SingleSetting();
    EXPECT_GT(constants.MaxCooldown(), 0);
    EXPECT_GT(constants.MaxAttackRange(), 0);
    EXPECT_GT(BattleParameterSettings::SingleSetting().MaxActionPoint_1, 0);
}

}  // namespace
}  // namespace TableManager
