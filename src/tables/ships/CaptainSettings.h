#pragma once

#include <string>

#include "tables/Table.h"

namespace TableManager {

/// One captain.
class CaptainSetting : public Tavrin::Table::TableRowParser {
public:
    int CaptainID = 0;
    std::string Name;        ///< text key of the captain's name
    std::string Info;        ///< text key of the captain's description text on the captain detail window
    int IconResources1 = 0;  ///< id in the IconResources table of the full-length picture (IconType Full)
    int IconResources2 = 0;  ///< IconResources id of the half-length picture (IconType Half)
    int IconResources3 = 0;  ///< IconResources id of the head picture (IconType Head)
    std::string DynamicPic;  ///< resource path of the captain's animated portrait, loaded by the captain detail window
    int CaptainSkill1 = 0;   ///< CaptainSkill id of the first fixed skill
    int CaptainSkill2 = 0;   ///< CaptainSkill id of the second fixed skill
    int CaptainSkill3 = 0;   ///< CaptainSkill id of the third fixed skill
    int CaptainSkill4 = 0;   ///< CaptainSkill id of the fourth fixed skill
    int Type = 0;            ///< captain kind: 0 = a regular captain, listed among the captains not yet recruited
    int ShipType = 0;        ///< the ship type the captain is best at
    int CaptainRankUp = 0;   ///< rank-up cost group
    std::string SoundEngineEventKey;  ///< the captain's voice: a sound event name or a numeric sound event id
};

class CaptainSettings : public Table<CaptainSettings, CaptainSetting> {
public:
    CaptainSettings();
};

/// A passive skill of captains.
class CaptainSkillSetting : public Tavrin::Table::TableRowParser {
public:
    int CaptainSkillID = 0;
    std::string Name;  ///< text key of the skill's name
    int Type = 0;
    int Icon = 0;        ///< IconResources id of the skill's icon
    int Ability = 0;     ///< ability table id of the skill's effect
    int BasePower1 = 0;  ///< power the skill adds to its captain's power rating at captain quality 1
    int BasePower2 = 0;
    int BasePower3 = 0;
    int BasePower4 = 0;
    int BasePower5 = 0;
};

class CaptainSkillSettings : public Table<CaptainSkillSettings, CaptainSkillSetting> {
public:
    CaptainSkillSettings();
};

/// A candidate when a captain learns a random skill.
class CaptainSkillRandomSetting : public Tavrin::Table::TableRowParser {
public:
    int CaptainSkillRandomID = 0;
    int CaptainSkill = 0;  ///< CaptainSkill id of the candidate skill
    int Weight = 0;        ///< relative weight of the candidate within its captain's group
};

class CaptainSkillRandomSettings : public Table<CaptainSkillRandomSettings, CaptainSkillRandomSetting> {
public:
    CaptainSkillRandomSettings();
};

}  // namespace TableManager
