#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/types/DateTime.h"
#include "protocol/messages/Forward.h"

namespace GameLogic {
enum class CampType : int;
}
namespace TableManager {
class ResourceFieldSetting;
}

/// The digests that a mail keeps of its report.
namespace MailExtraData {

/// Turns a text key into the player's language.
using GetLanguage = std::function<std::string(const std::string& key)>;

/// Null when the tables lack it.
const TableManager::ResourceFieldSetting* FindResourceTile(int tileId, bool isSuper);
/// "Oil field Lv. 3"; the id itself when the tables lack it.
std::string ResourceTileText(int tileId, bool isSuper, const GetLanguage& getLanguage);
/// The text key of its name; the id itself when the tables lack it.
std::string WorldBuildingName(int buildingId);

/// How the ships of one kind fared.
class FleetInformation {
public:
    FleetInformation() = default;
    explicit FleetInformation(const Wire::BattleReportFleetDetail& detail);

    int ShipID = 0;
    int KillCount = 0, DeadCount = 0, HurtCount = 0, AliveCount = 0, BattleDamage = 0;

    void AddCount(const Wire::BattleReportFleetDetail& detail);
};

/// One player's share of a battle.
class PlayerFleet {
public:
    explicit PlayerFleet(const Wire::BattleReportDetail& detail);

    std::string PlayerName;
    std::string GuildName;  ///< the short one
    std::shared_ptr<const Wire::PlayerPhoto> PlayerPhoto;
    int KingdomID, PosX, PosY;
    int ReducePower = 0;  ///< of the ships that were sunk or damaged
    int FleetCount = 0;
    int BattleDamageCount = 0, KillCount = 0, DeadCount = 0, HurtCount = 0, AliveCount = 0;
    std::vector<std::shared_ptr<Wire::CaptainInfo>> CaptainList;
    std::vector<std::shared_ptr<Wire::ArmyEquipmentUnit>> EquipmentList;
    std::vector<FleetInformation> FleetInformationList;
};

/// The alliance building that was fought over.
struct GuildBuildingReport {
    int BuildingID = 0;
    std::shared_ptr<const Wire::GuildFlag> Flag;
    int KingdomID = 0, PosX = 0, PosY = 0;
};

struct PowerTowerData {
    PowerTowerData() = default;
    explicit PowerTowerData(const Wire::PowerTowerInfo& info);
    PowerTowerData(int id, int effectID, float effectValue)
        : PowerTowerID(id), EffectId(effectID), EffectValue(effectValue) {}

    int PowerTowerID = 0;
    int EffectId = 0;
    float EffectValue = 0;
};

/// What is shown of a battle. Its texts depend on who reads it, whose name they take.
class BattleReportData {
public:
    BattleReportData() = default;
    /// Stays empty without a report.
    BattleReportData(const std::string& ownerName, bool isOwner, const Wire::BattleReport* battleReport);

    std::string OwnerName;  ///< who got the report
    bool IsOwner = false;   ///< it lies in the player's own mail box
    int KingdomID = 0, PosX = 0, PosY = 0;
    Core::DateTime BattleTime;  ///< local
    std::int64_t BattleID = 0;

    // Whether the replay lies on the file server, and where.
    bool remoteReport = false;
    std::uint32_t day = 0;
    std::string domainName;
    std::uint64_t gameId = 0;
    std::string version;
    std::int64_t timestamp = 0;

    // The owner's share of the plunder, and his whole side's.
    int FoodReduce = 0, MetalReduce = 0, OilReduce = 0, UraniumReduce = 0;
    int AllFoodReduce = 0, AllMetalReduce = 0, AllOilReduce = 0, AllUraniumReduce = 0;
    int BurnSeconds = 0;
    int CastleDefence = 0, CastleMaxDefence = 0;

    std::vector<PlayerFleet> AttackerFleet, DefenserFleet;
    std::shared_ptr<const Wire::GuildFlag> AttackerFlag, DefenderFlag;
    std::string AttackerGuildName, AttackerGuildShortName, DefenderGuildName, DefenderGuildShortName;
    int AmmoCount = 0;
    int AmmoRemindCount = 0;  ///< left after the battle
    int AmmoDamageCount = 0;
    int WinCamp = 0;
    bool SelfCampSpecified = false;
    int SelfCamp = 0;
    std::optional<MailExtraData::GuildBuildingReport> GuildBuildingReport;
    int ResourceID = 0;  ///< of the resource tile that was fought over, if any
    bool IsSuperResource = false;
    bool IsHideDefender = false;

    // The first of each side; null without any.
    const PlayerFleet* AttackerMVP() const { return AttackerFleet.empty() ? nullptr : &AttackerFleet.front(); }
    const PlayerFleet* DefenderMVP() const { return DefenserFleet.empty() ? nullptr : &DefenserFleet.front(); }

    /// The camp that the report states holds for any name; otherwise whoever did not attack is a defender.
    GameLogic::CampType GetPlayerCamp(const std::string& name) const;
    bool IsWin(const std::string& name) const;
    /// The first of the reader's side, or nobody.
    std::string MainPlayerName(const std::string& name) const;
    /// Of what was fought over, in tiles; 1 when the tables lack it.
    int AreaSize() const;

    // Text keys, and what fills the places of the second.
    std::string GetBattleResult(const std::string& name) const;
    std::string GetBattleDescription(const std::string& name) const;
    void GetBattleDescriptionParamList(const std::string& name, const GetLanguage& getLanguage,
                                       std::vector<std::string>& list) const;

private:
    void ReadReplayAddress(const Wire::BattleReportInfoPacket& info);
    void ReadPlunder(const std::vector<std::int32_t>& amounts);
};

}  // namespace MailExtraData
