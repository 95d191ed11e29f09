#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "core/types/OrderedMap.h"
#include "tables/RowGroups.h"
#include "tables/RowReference.h"
#include "tables/Snapshot.h"
#include "tables/Table.h"

namespace TableManager {

class IconResourcesSetting;
class RewardSetting;

/// One level of the player.
class PlayerLevelSetting : public Tavrin::Table::TableRowParser {
public:
    int PlayerLevel = 0;
    int Exp = 0;
    int RewardId = 0;   ///< Reward id: the reward shown on reaching this level
    int BasePower = 0;  ///< power credited to a player of this level

    /// Null when there is no such reward.
    const TableManager::RewardSetting* RewardSetting() const;
};

class PlayerLevelSettings : public Table<PlayerLevelSettings, PlayerLevelSetting> {
public:
    PlayerLevelSettings();
};

/// Some of the features that LevelFunction rows belong to.
enum class LevelFunctionType { Fury = 4, PiggyExtraBuffer = 7, PiggyAccumulate = 8, ChestOfSevenDayActivity = 12 };

/// What a feature offers from one level on.
class LevelFunctionSetting : public Tavrin::Table::TableRowParser {
public:
    int Index = 0;
    int Type = 0;   ///< the feature whose list the row belongs to
    int Level = 0;  ///< the level the row applies to
    int Value1 = 0;
    int Value2 = 0;
};

class LevelFunctionSettings : public Table<LevelFunctionSettings, LevelFunctionSetting> {
public:
    LevelFunctionSettings();

    /// The rows of a feature. Null when there are none.
    static RowList<LevelFunctionSetting> GetGroupByType(int typeId) { return GetInstance()._byType.Find(typeId); }
    /// The row of the lowest level from this one on. Null above the highest.
    static const LevelFunctionSetting* GetSettingByTypeAndLevel(int typeId, int level);

private:
    void OnReload() override;

    RowGroups<LevelFunctionSetting> _byType;
};

/// Some of the kinds of privileges.
enum class VIPDataSettingType {
    HeadIconUnlock = 4,  ///< Value1 is the id of a portrait frame
    GoldednRequest = 10
};

/// A privilege of one VIP level.
class VIPDataSetting : public Tavrin::Table::TableRowParser {
public:
    int VIPDataID = 0;  ///< group × 100 + VIP level
    int Type = 0;       ///< kind of privilege
    int Value1 = 0;     ///< the privilege's value
    int Value2 = 0;
    std::string Name;  ///< text key of the privilege's text, a format with the placeholder "{0}" for the value

    int Level() const { return LevelOf(VIPDataID); }
    /// Rows of one group are the same privilege at several levels.
    int Group() const { return OwnerOf(VIPDataID); }

    /// How the privilege is shown: a text with the placeholder "{0}", and the value for it. Both are empty when the
    /// privilege is an ability that does not exist.
    struct Information {
        std::string content, valueStr;
    };
    Information GetInformation() const;
};

class VIPDataSettings : public Table<VIPDataSettings, VIPDataSetting> {
public:
    /// The privileges of one level by group, in table order.
    using Privileges = Core::OrderedMap<int, const VIPDataSetting*>;

    VIPDataSettings();

    /// The number of levels, which is also the highest one when they run from 1 without a gap.
    static int MaxLevel() { return int(Levels().size()); }

    // Null when there is none.
    using Table::Get;
    static const VIPDataSetting* Get(int level, int group);
    static const Privileges* GetLevelDic(int level);
    /// The first privilege of this kind.
    static const VIPDataSetting* Find(int type, int level);

    /// Adds the privilege that shows a portrait frame for each level that has one and is not in the map yet.
    static void GetAllVipFrameSetting(std::map<int, const VIPDataSetting*>& frames);
    /// The level of the first privilege of this kind with this value.
    static std::optional<int> FindLevelByValue1(int type, int value1);

private:
    void OnReload() override { _levels.Drop(); }
    static const Core::OrderedMap<int, Privileges>& Levels();

    Snapshot<Core::OrderedMap<int, Privileges>> _levels;
};

/// A picture or frame for the player's profile.
class PortraitSetting : public Tavrin::Table::TableRowParser {
public:
    int PortraitID = 0;
    int IconResource = 0;

    /// Null when there is no such icon.
    const TableManager::IconResourcesSetting* IconResourcesSetting() const;
    /// Empty when there is no such icon.
    std::string IconResourcesPath() const;

private:
    RowReference<TableManager::IconResourcesSetting> _iconResources;
};

class PortraitSettings : public Table<PortraitSettings, PortraitSetting> {
public:
    PortraitSettings();

    /// The pictures that a player can choose.
    static std::vector<const PortraitSetting*> GetAllPlayerPortraits();
    /// The frames that VIP levels unlock.
    static std::vector<const PortraitSetting*> GetAllVipFrames();
};

}  // namespace TableManager
