#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "tables/RowReference.h"
#include "tables/Table.h"

namespace TableManager {

class BuildingResourcesSetting;
class IconResourcesSetting;

/// An alien of the world map.
class AliensSetting : public Tavrin::Table::TableRowParser {
public:
    int AliensID = 0;
    std::string Name;  ///< text key of the alien's name
    int Type = 0;
    int Type2 = 0;
    int Underwater = 0;  ///< whether the alien is under water
    int Level = 0;       ///< the alien's level, shown and used by the map search
    int MaxHP = 0;       ///< full hit points
    int Attack = 0;
    int Defence = 0;
    int DamageType = 0;    ///< kind of damage it deals
    float SkillVsSub = 0;  ///< skill factor against submarines
    float SkillVsDs = 0;   ///< skill factor against destroyers
    float SkillVsAr = 0;   ///< skill factor against aircraft carriers
    float SkillVsBt = 0;   ///< skill factor against battleships
    int Skill1 = 0;
    int Skill2 = 0;
    int Skill3 = 0;
    int Skill4 = 0;
    int BattleResources = 0;
    int Resources = 0;       ///< BuildingResources id
    int Area = 0;            ///< side length in tiles of the alien on the world map
    int RequiredEnergy = 0;  ///< energy that an attack on the alien costs before the player's modifiers
    int Reward = 0;
    int AliensReward1 = 0;  ///< first further reward id
    int AliensReward2 = 0;  ///< second further reward id
    int AliensReward3 = 0;  ///< third further reward id
    std::string Info;       ///< text key of the alien's description
    int GuildGift = 0;      ///< alliance gift for defeating it
    int IconResources = 0;
    int PlayerExp = 0;   ///< experience the player gains
    int CaptainExp = 0;  ///< experience the captains gain
    float BySub = 0;     ///< factor for attacks by submarines
    float ByDs = 0;      ///< factor for attacks by destroyers
    float ByAr = 0;      ///< factor for attacks by aircraft carriers
    float ByBt = 0;      ///< factor for attacks by battleships
    int Antimatter = 0;  ///< antimatter gained by one attack

    const BuildingResourcesSetting* ResourcesSetting() const;
    const IconResourcesSetting* IconResourceSetting() const;
    /// Empty when there is no icon.
    std::string IconResourcePath() const;

private:
    RowReference<BuildingResourcesSetting> _model;
    RowReference<IconResourcesSetting> _icon;
};

class AliensSettings : public Table<AliensSettings, AliensSetting> {
public:
    AliensSettings();
};

/// One phase of the cycle in which aliens appear. The phases follow each other in table order, again and again from the
/// server's time origin on.
class AliensBornSetting : public Tavrin::Table::TableRowParser {
public:
    int AliensBornID = 0;
    int Type1Probability = 0;  ///< weight of alien type 1 in this phase
    int Type2Probability = 0;
    int Type3Probability = 0;
    int Type4Probability = 0;
    int Type5Probability = 0;
    int Type6Probability = 0;
    int Type7Probability = 0;
    int Type8Probability = 0;
    int IntervalTime = 0;  ///< length of the phase in seconds
};

class AliensBornSettings : public Table<AliensBornSettings, AliensBornSetting> {
public:
    AliensBornSettings();

    // Times count in seconds from the server's time origin.
    /// The current phase. Null while there is none that lasts.
    static const AliensBornSetting* GetNowSetting(std::int64_t serverOffsetTime);
    /// The alien types that appear in the current phase, with the seconds that it has left.
    static std::map<int, int> GetNowAlienTypeEndTimeDict(std::int64_t serverOffsetTime);
};

/// A skill in an alien's profile.
class AliensSkillSetting : public Tavrin::Table::TableRowParser {
public:
    int AliensSkillID = 0;
    std::string Name;  ///< text key of the skill's name
    int IconResources = 0;
    std::string Info;  ///< text key of the skill's description
};

class AliensSkillSettings : public Table<AliensSkillSettings, AliensSkillSetting> {
public:
    AliensSkillSettings();
};

}  // namespace TableManager
