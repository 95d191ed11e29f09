#pragma once

#include <array>
#include <string>
#include <unordered_map>

#include "core/types/EnumNames.h"
#include "tables/RowReference.h"
#include "tables/Table.h"

namespace TableManager {

class IconResourcesSetting;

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
    int Type = 0;            ///< 0 for a regular captain; others are listed only once the player has a medal of theirs
    int ShipType = 0;        ///< the ship type the captain is best at
    int CaptainRankUp = 0;   ///< rank-up cost group
    std::string SoundEngineEventKey;  ///< the captain's voice: a sound event name or a numeric sound event id

    /// The pictures: at full length, half length, and the head alone.
    NESTED_NAMED_ENUM(IconType, Full = 1, Half = 2, Head = 3);

    /// The ids of the four fixed skills.
    std::array<int, 4> CaptainSkill() const { return {CaptainSkill1, CaptainSkill2, CaptainSkill3, CaptainSkill4}; }
    /// Names the ship type that the captain is best at.
    std::string ShipTypeStringKey() const;

    // The paths of the pictures; empty without one.
    std::string IconResource1Path() const;
    std::string IconResource2Path() const;
    std::string IconResource3Path() const;
    std::string GetIconPath(IconType type) const;
    int GetIconResourceId(IconType type) const;

private:
    RowReference<IconResourcesSetting> _iconResource1, _iconResource2, _iconResource3;
};

class CaptainSettings : public Table<CaptainSettings, CaptainSetting> {
public:
    CaptainSettings();
};

/// A passive skill of captains.
class CaptainSkillSetting : public Tavrin::Table::TableRowParser {
public:
    int CaptainSkillID = 0;
    std::string Name;    ///< text key of the skill's name
    int Type = 0;        ///< 0 for battle, any other for the economy
    int Icon = 0;        ///< IconResources id of the skill's icon
    int Ability = 0;     ///< ability table id of the skill's effect
    int BasePower1 = 0;  ///< power the skill adds to its captain's power rating at captain quality 1
    int BasePower2 = 0;
    int BasePower3 = 0;
    int BasePower4 = 0;
    int BasePower5 = 0;

    /// The power by captain quality, from 1 on.
    std::array<int, 5> BasePower() const { return {BasePower1, BasePower2, BasePower3, BasePower4, BasePower5}; }
    bool IsForBattle() const { return Type == 0; }
    /// Names the kind.
    std::string TypeStringKey() const;
    /// Empty without an icon.
    std::string IconResourcePath() const;

private:
    RowReference<IconResourcesSetting> _iconResource;
};

class CaptainSkillSettings : public Table<CaptainSkillSettings, CaptainSkillSetting> {
public:
    CaptainSkillSettings();
};

/// A candidate when a captain learns a random skill.
class CaptainSkillRandomSetting : public Tavrin::Table::TableRowParser {
public:
    int CaptainSkillRandomID = 0;  ///< CaptainID × 100 + a running number
    int CaptainSkill = 0;          ///< CaptainSkill id of the candidate skill
    int Weight = 0;                ///< relative weight of the candidate within its captain's group
};

class CaptainSkillRandomSettings : public Table<CaptainSkillRandomSettings, CaptainSkillRandomSetting> {
public:
    CaptainSkillRandomSettings();

    /// The candidates of a captain; null without any.
    static RowList<CaptainSkillRandomSetting> GetRandomSkillList(int captainID) {
        return GetInstance()._byCaptain.Find(captainID);
    }
    /// How likely a candidate is among those of its captain, in hundredths from 0 to 1; they add up to 1.
    static float GetRandomSkillPercent(int randomSkillSettingID);

private:
    void OnReload() override;
    void InitSkillPercent(const std::vector<const CaptainSkillRandomSetting*>& candidates);

    RowGroups<CaptainSkillRandomSetting> _byCaptain;
    std::unordered_map<int, float> _skillPercent;
};

}  // namespace TableManager
