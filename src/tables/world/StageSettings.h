#pragma once

#include <string>
#include <vector>

#include "tables/Kept.h"
#include "tables/RowGroups.h"
#include "tables/Table.h"
#include "tables/ships/ShipTypes.h"

namespace TableManager {

/// A chapter of stages.
class ChapterSetting : public Tavrin::Table::TableRowParser {
public:
    int ChapterID = 0;
    int Reward1 = 0;     ///< Reward id, claimable from progress 10
    int Reward2 = 0;     ///< Reward id, claimable from progress 20
    int Reward3 = 0;     ///< Reward id, claimable from progress 30
    std::string Name;    ///< text key
    int Background = 0;  ///< IconResources id of the chapter's background picture
};

class ChapterSettings : public Table<ChapterSettings, ChapterSetting> {
public:
    ChapterSettings();
};

class PVEStageSetting : public Tavrin::Table::TableRowParser {
public:
    int StageId = 0;
    int Chapter = 0;          ///< chapter the stage belongs to, the id of a row of the Chapter table
    int Unit = 0;             ///< number of the stage within its chapter
    std::string Name;         ///< text key of the stage's name
    std::string Information;  ///< description text
    int BeginStory = 0;       ///< story before the stage
    int EndStory = 0;         ///< story after the stage
    int IconResource = 0;     ///< the picture that marks a special stage; 0 for an ordinary one
    int Stamina = 0;          ///< stamina one play of the stage costs, for an attempt and for each sweep alike
    int EXP = 0;              ///< player experience for a won attempt, before the player's experience bonus
    int RewardID = 0;         ///< for every victory
    int RewardID2 = 0;        ///< for the first one
    int Limit = 0;            ///< number of plays allowed; with the player's bonus 255 or more means no limit
    int Precondition = 0;     ///< StageId of the stage that must have been cleared before this one unlocks
    int CaptainEXP = 0;       ///< captain experience
    int RaidsReward = 0;
    int MaxFleetCount = 0;  ///< number of fleets the player may deploy into the stage's battle
    int ArmySizeBase = 0;   ///< base number of ships in each of the player's fleets in this stage
    int Condition = 0;      ///< owner id of a group of Condition rows
    // 1 allows the type of ship, any other value forbids it.
    int UseBattleShip = 0;
    int UseDestroyerShip = 0;
    int UseSubmarineShip = 0;
    int UseAirCarrierShip = 0;

    /// What is no ship of these types is allowed.
    bool AllowsShipType(EShipType type) const;
    /// Of the player's fleets, in percent. One that he has not sent in counts as left.
    int SurvivalRate(int fleetsLeft) const;
    /// What a victory earns with so many fleets left.
    int Stars(int fleetsLeft) const;
};

class PVEStageSettings : public Table<PVEStageSettings, PVEStageSetting> {
public:
    PVEStageSettings();

    /// How many stages a chapter has, as counted at the first use.
    static int GetChapterStageNum(int chapterId);
    /// The smallest id among the stages of a chapter; 1 without any.
    static int GetChapterFirstStageId(int chapterId);
    /// The stages of a chapter in table order, which is their order on the chapter's map.
    static std::vector<const PVEStageSetting*> GetStagesByChaterId(int chapterId);

private:
    Kept<RowGroups<PVEStageSetting>> _byChapter;
};

/// A building of a stage.
class PVEBuildingSetting : public Tavrin::Table::TableRowParser {
public:
    int PVEBuildingID = 0;
    std::string BuildingName;
    std::string BuildingInfo;  ///< description text
    int BuildingType = 0;
    int BuildingLevel = 0;
    int BuildingCount = 0;
    std::string BuildingResource;  ///< name of its visual resource
    int StartAngle = 0;            ///< facing at the start
    int AttackAngle = 0;
    float AttackPower = 0;
    float Armor = 0;   ///< armour
    float MaxHp = 0;   ///< maximum hit points
    int CoolDown = 0;  ///< cool-down between attacks
    float AttackRange = 0;
    float SearchRange = 0;
    int SkillIndex = 0;
    std::string TemplatePath;  ///< path of the building's scene object template
    int UseMissileId = 0;      ///< id of the missile it fires
};

class PVEBuildingSettings : public Table<PVEBuildingSettings, PVEBuildingSetting> {
public:
    PVEBuildingSettings();
};

/// A computer opponent.
class PVPStageSetting : public Tavrin::Table::TableRowParser {
public:
    int PVPStageId = 0;
    std::string CommanderName;  ///< name shown for the opponent's commander
    int CommanderIcon = 0;      ///< icon of the commander, shown as the attacker's picture
    int Army1 = 0;
    int Army2 = 0;
    int Army3 = 0;
    int Army4 = 0;
    int Army5 = 0;
    int Army6 = 0;
    int Army7 = 0;
    int Army8 = 0;
    int Army9 = 0;
    int Army10 = 0;
};

class PVPStageSettings : public Table<PVPStageSettings, PVPStageSetting> {
public:
    PVPStageSettings();
};

/// An army of a computer opponent.
class PVPStageArmySetting : public Tavrin::Table::TableRowParser {
public:
    int PVPStageArmyId = 0;
    int ShipGroup1 = 0;
    int ShipGroup2 = 0;
    int ShipGroup3 = 0;
    int ShipGroup4 = 0;
    int ShipGroup5 = 0;
};

class PVPStageArmySettings : public Table<PVPStageArmySettings, PVPStageArmySetting> {
public:
    PVPStageArmySettings();
};

}  // namespace TableManager
