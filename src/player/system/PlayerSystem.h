#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "app/subsystems/NetworkSubsystemBase.h"
#include "core/state/AsyncState.h"
#include "core/state/FiniteState.h"
#include "core/types/Stopwatch.h"
#include "engine/loop/Routine.h"
#include "net/queries/RequestWaitingObject.h"
#include "player/IPlayerChoices.h"
#include "player/system/Accumulation.h"
#include "player/system/AttrValue.h"
#include "player/system/AttributeType.h"
#include "protocol/messages/Forward.h"
#include "world/WorldTypes.h"

class OrvFatigueSystem;
class PlayerHeadInfo;
class PlayerMiniInfo;
class PmCmdEvent;
template <class Response>
class RankBoardInfoList;
enum class ENormalRankBoardType : int;
enum class ETeleportResaon : int;

namespace OrvSdk {
struct ORVRealNameVerification;
}

namespace TableManager {
class AbilitySetting;
class AttributeTypeSetting;
}  // namespace TableManager

using PlayerRankBoardInfoList = RankBoardInfoList<Wire::MSG_GS2CL_LOAD_PLAYER_RANK_BOARD_RESPONSE>;
using GuildRankBoardInfoList = RankBoardInfoList<Wire::MSG_GS2CL_LOAD_GUILD_RANK_BOARD_RESPONSE>;

/// The player's own profile, and what is known of other players. The server owns every value; between its messages
/// resources, stamina and energy grow here by themselves.
///
/// Other subsystems add their bonuses to the player's attributes. Each connection resets those to their base values
/// before this subsystem is ready, so whoever depends on it adds his bonuses anew and takes none back.
class PlayerSystem : public Subsystems::NetworkSubsystemBase, public IPlayerChoices {
public:
    static constexpr SubsystemType SystemId = SubsystemType::PlayerSystem;
    /// In seconds.
    static constexpr int s_QUERY_MINI_PLAYER_TIMEOUT = 5;

    template <class T>
    using Field = CommonUtility::EventSystem::SubscribableField<T>;
    using Count = Field<std::int32_t>;
    using Amount = Field<std::int64_t>;
    using Fraction = Field<float>;
    using ResourceAccumulation = ::ResourceAccumulation;
    using StaminaAccumulation = ::StaminaAccumulation;
    using EnergyAccumulation = ::EnergyAccumulation;

    PlayerSystem();
    ~PlayerSystem() override;

    // The profile.
    const Field<std::uint64_t>& PlayerId() const { return _playerId; }
    const Field<std::string>& PlayerName() const { return _playerName; }
    const Count& Level() const { return _level; }
    const Count& Exp() const { return _exp; }
    const Amount& TotalPower() const { return _totalPower; }
    const Field<WorldMapPosition>& PlayerPosition() const { return _playerPosition; }
    /// Of the last teleport.
    ETeleportResaon PositionUpdateReason() const { return _positionUpdateReason; }
    /// The world map has shown the capital since it last moved.
    bool SawMySelf = false;
    std::int32_t QuestPower = 0;
    /// Takes the fields that are present.
    void UpdatePlayerAttribute(const Wire::PlayerBaseAttribute& attribute);

    // What he owns.
    const Amount& FoodRes() const { return _foodRes; }
    const Amount& MetalRes() const { return _metalRes; }
    const Amount& OilRes() const { return _oilRes; }
    const Amount& UraniumRes() const { return _uraniumRes; }
    const Amount& Gold() const { return _gold; }
    const Amount& Diamond() const { return _diamond; }
    const Amount& HonorPoint() const { return _honorPoint; }
    const Count& GuildCoin() const { return _guildCoin; }
    const Count& GuildCoinDaily() const { return _guildCoinDaily; }
    const Count& AntiMatter() const { return _antiMatter; }
    const Count& Energy() const { return _energy; }
    const Count& Stamina() const { return _stamina; }
    // Null before the first initialisation.
    StaminaAccumulation* StaminaState() const;
    EnergyAccumulation* EnergyState() const;
    int FoodRevenueAddPerHour() const { return PerHour(FoodRevenueAdd(), FoodRevenueBonus()); }
    int MetalRevenueAddPerHour() const { return PerHour(MetalRevenueAdd(), MetalRevenueBonus()); }
    int OilRevenueAddPerHour() const { return PerHour(OilRevenueAdd(), OilRevenueBonus()); }
    int UraniumRevenueAddPerHour() const { return PerHour(UraniumRevenueAdd(), UraniumRevenueBonus()); }

    // Attributes by name.
    const Amount& FoodResMax() const { return Long(AttributeType::MaxFoodAdd); }
    const Amount& MetalResMax() const { return Long(AttributeType::MaxMetalAdd); }
    const Amount& OilResMax() const { return Long(AttributeType::MaxOilAdd); }
    const Amount& UraniumResMax() const { return Long(AttributeType::MaxUraniumAdd); }
    const Amount& MaxTransport() const { return Long(AttributeType::MaxResourceSupplyAdd); }
    const Count& FoodRevenueAdd() const { return Int(AttributeType::FoodRevenueAdd); }
    const Count& MetalRevenueAdd() const { return Int(AttributeType::MetalRevenueAdd); }
    const Count& OilRevenueAdd() const { return Int(AttributeType::OilRevenueAdd); }
    const Count& UraniumRevenueAdd() const { return Int(AttributeType::UraniumRevenueAdd); }
    const Count& MaxFleetSize() const { return Int(AttributeType::MaxFleetSize); }
    const Count& ShipProduceCountMax() const { return Int(AttributeType::MaxShipProduceCountAdd); }
    const Count& ShipFixCountMax() const { return Int(AttributeType::MaxShipFixCountAdd); }
    const Count& MaxHidArmySizeAdd() const { return Int(AttributeType::MaxHideArmySizeAdd); }
    const Count& TravelQueueCount() const { return Int(AttributeType::MaxTravelQueueCountAdd); }
    const Count& MaxEnergy() const { return Int(AttributeType::MaxEnergyAdd); }
    const Count& StaminaMax() const { return Int(AttributeType::MaxStaminaAdd); }
    const Count& MaxAntiMatter() const { return Int(AttributeType::MaxAntimatterAdd); }
    const Fraction& FoodRevenueBonus() const { return Float(AttributeType::FoodRevenueBonus); }
    const Fraction& MetalRevenueBonus() const { return Float(AttributeType::MetalRevenueBonus); }
    const Fraction& OilRevenueBonus() const { return Float(AttributeType::OilRevenueBonus); }
    const Fraction& UraniumRevenueBonus() const { return Float(AttributeType::UraniumRevenueBonus); }
    const Fraction& TransportTaxRate() const { return Float(AttributeType::ResourceSupplyRateAdd); }
    const Fraction& GuildAreaTaxRate() const { return Float(AttributeType::GuildAreaTaxRate); }
    const Fraction& MaxFleetSizeBonus() const { return Float(AttributeType::MaxFleetSizeBonus); }
    const Fraction& ShipProduceCountBonus() const { return Float(AttributeType::MaxShipProduceCountBonus); }
    const Fraction& WorkBonus() const { return Float(AttributeType::WorkBonus); }
    const Fraction& ShipFixSpeedBonus() const { return Float(AttributeType::WorkBonusShipFixing); }
    /// With its bonus, a frame after either has changed.
    const Count& ShipProduceCountMaxFinal() const { return _shipProduceCountMaxFinal; }

    // Attributes by id. Each is of one kind; as another it is absent, which reads as 0.
    const ::AttrValue& AttrValue() const { return _attrValue; }
    bool GetAttributeValue(int attributeId, std::int32_t& value) const;
    bool GetAttributeValue(int attributeId, std::int64_t& value) const;
    bool GetAttributeValue(int attributeId, float& value) const;
    float GetAttributeValue(int attributeId) const;
    std::int32_t GetAbilityIntValue(int abilityType, int targetType) const;
    std::int64_t GetAbilityLongValue(int abilityType, int targetType) const;
    float GetAbilityValue(int abilityType, int targetType) const;
    /// How often the attributes were reset: bonuses from before a reset are gone.
    int AttributeResetCount() const { return _attributeResetCount; }

    // Bonuses. The index chooses among an ability's five values. What the tables lack is logged and changes nothing.
    void AddAttribute(const TableManager::AttributeTypeSetting& setting, float value);
    void AddAttribute(int attributeId, float value);
    void RemoveAttribute(const TableManager::AttributeTypeSetting& setting, float value);
    void RemoveAttribute(int attributeId, float value);
    void AddAbility(const TableManager::AbilitySetting& setting, int valueIndex);
    void AddAbility(int abilityId, int valueIndex);
    void RemoveAbility(const TableManager::AbilitySetting& setting, int valueIndex);
    void RemoveAbility(int abilityId, int valueIndex);
    /// Null entries are passed over.
    void AddAbilitys(std::span<const TableManager::AbilitySetting* const> settings, int valueIndex);
    void RemoveAbilitys(std::span<const TableManager::AbilitySetting* const> settings, int valueIndex);

    // Levels.
    /// At the top level both amounts are 0.
    struct Progress {
        int level = 0;
        std::int64_t curExp = 0;
        int maxExp = 0;  ///< what the next level needs

        friend bool operator==(const Progress&, const Progress&) = default;
    };
    Progress CalculateExp(int addExp) const;
    static Progress CalculateCaptainExp(int curLevel, int exp, int addExp);
    Progress CalculateVIPExp(int addExp) const;
    static Progress CalculateVIPExp(int curLevel, int exp, int addExp);
    /// The experience with the player's bonus.
    int GetExpBonus(int exp) const;
    /// A new level is shown as soon as it comes.
    bool EnableShowLevel = false;
    /// Queues the window for a level that was not shown yet, unless the tutorial is in the way, and says if it did.
    bool CheckShowLevelUp();
    void RequestLevelUpRewardInfo();
    void RequestLevelUpRewardInfoReceive();

    // VIP.
    const Count& Vip() const { return _vip; }
    const Count& VipExp() const { return _vipExp; }
    const Count& VipContinuousDays() const { return _vipContinuousDays; }
    /// In seconds.
    const Count& FreeSpeedUpTime() const { return _freeSpeepUpTime; }
    const Count& MaxAdventureSupplyTime() const { return _maxAdventureSupplyTime; }
    const Count& StageLimitBonus() const { return _stageLimitBonus; }
    const Count& MaxAliensHit() const { return _maxAliensHit; }
    const Field<bool>& AutoGuildGift() const { return _autoGuildGift; }
    bool EnableShowVIP = false;
    /// As CheckShowLevelUp, for the day's points and a new VIP level.
    bool CheckShowVip();
    void RequestVipDailyBonus();

    // The portrait. A new one shows at once and stays, whatever the server says.
    int PlayerPortraitID() const { return _playerPortraitID; }
    const std::string& PlayerPortraitURL() const { return _playerPortraitURL; }
    int VipFrameId() const { return _vipFrameId; }
    int PlayerRoleId() const { return _playerRoleId; }
    /// Always the same record, brought up to date.
    const std::shared_ptr<Wire::PlayerPhoto>& Photo();
    void RequestChangePortrait(int portraitID, int vipFrameId);
    void SetPlayerRole(std::int32_t id) override;
    /// Gives the advisor the voice of this role.
    void SendGenderEvent(int roleId);

    // Other players. Questions that wait when the connection is lost are never answered.
    template <class T>
    using Request = Utility::MemoryManagement::Counted<RequestWaitingObject<T>>;
    using MiniInfo = std::shared_ptr<PlayerMiniInfo>;
    /// `isFresh`: the server answered just now. Without info there is no such player, or no answer in time.
    using OnPlayerInfo = Engine::Callback<void(bool isFresh, const MiniInfo& info)>;
    const MiniInfo& SelfPlayerMiniInfo() const { return _selfPlayerMiniInfo; }
    void RequestSelfPlayerInfo(Engine::Callback<void(const MiniInfo&)> callback = {});
    /// With `block` the caller tells the player himself when there is no such one.
    Request<PlayerMiniInfo> RequestOtherPlayerInfo(const std::string& playerName, bool block);
    /// Asks the server only for somebody of whom nothing is known.
    Engine::Routine RequestPlayerInfo(std::string playerName, OnPlayerInfo callback);
    MiniInfo GetLocalPlayerInfo(const std::string& playerName) const;
    void ClearEmptyPlayerInfo();
    /// Portraits are kept for half an hour; those asked for in one frame go out together.
    Request<PlayerHeadInfo> RequestOtherHeadInfo(const std::string& playerName);
    /// One board of each type is kept, whatever its kingdom.
    Request<PlayerRankBoardInfoList> RequestPlayerRankInfo(ENormalRankBoardType type, int kingdomId);
    Request<GuildRankBoardInfoList> RequestGuildRankInfo(ENormalRankBoardType type, int kingdomId);
    void RequestSearchPlayer(const std::string& keyword, const std::string& mark);

    /// Null until the server has told them.
    const std::shared_ptr<Wire::StatisticsData>& StatisticsInfo() const { return _statisticsInfo; }
    void RequestStatistics();

    // Bookmarks on the world map. The list follows the server's answers.
    using Bookmark = std::shared_ptr<Wire::BookmarkPacket>;
    const std::vector<Bookmark>& GetAllBookmark() const { return _bookmarkList; }
    std::vector<Bookmark> GetBookmark(int type) const;
    int BookmarkCount() const { return int(_bookmarkList.size()); }
    int BookmarkMax() const { return _bookmarkMax.Value(); }
    void RequestBookmark();
    void RequestAddBookmark(const Bookmark& bookmark);
    void RequestUpdateBookmark(const Bookmark& bookmark);
    void RemoveBookmark(const Bookmark& bookmark);

    /// The resources that wait for the player after an outage, or null.
    const std::shared_ptr<Wire::InstantCompensateInfo>& InstantInfo() const { return _instantInfo; }
    void RequestInstantInfo();
    void RequestReceiveInstant();

    // The reward for linking an outside account.
    bool HasAccountBinded() const { return _hasBinded; }
    static std::string BindRewarKey();
    static bool HasGotBindReward();
    /// Asks for it if the SDK knows of such an account.
    void CheckAndReqBindReward();
    /// Asks for it unless this device knows that it was given.
    void RequestBindReward();

    void RequestQuestPower();
    void RequestSetPlayerLanguage(std::int32_t languageId) override;

protected:
    bool DoInitProcess() override;
    void OnAttached() override;
    void OnDetached() override;
    void OnUpdate() override;
    void OnConnected() override;
    void OnDisconnected(NetSystem::DisconnectReason reason) override;
    void OnReceiveMessage(NetSystem::Message& message) override;

    void InitAttributeDic();

private:
    NESTED_NAMED_ENUM(InitState, Init = 0, Async = 1, Finish = 2);
    enum class AsyncState { Attr, Bookmark, QuestPower, Instant, LevelUpReward, VipLogin };
    using Listener = CommonUtility::EventSystem::Counted<CommonUtility::EventSystem::EventListener>;
    struct Accumulations;
    struct Queries;

    Count& Int(int id) const { return _attrValue.At<std::int32_t>(id); }
    Amount& Long(int id) const { return _attrValue.At<std::int64_t>(id); }
    Fraction& Float(int id) const { return _attrValue.At<float>(id); }
    static int PerHour(const Count& revenue, const Fraction& bonus);
    /// One without fields.
    template <class Message>
    void Ask() {
        SendAndShowLoadingMask(std::make_shared<Message>());
    }

    void ClaimMessages();
    void RequestAll();
    void ModifyAbility(const TableManager::AbilitySetting* setting, int abilityId, int valueIndex, float sign);
    void RefreshShipProduceCountMax();
    void Accumulate();
    void RequestPhotos();

    // PlayerSystemProfile.cpp
    void OnAttributeResponse(const Wire::MSG_GS2CL_ATTRIBUTE_RESPONSE& response);
    void OnAttributeNotify(const Wire::MSG_GS2CL_ATTRIBUTE_NOTIFY& notify);
    void UpdateStocks(const Wire::PlayerBaseAttribute& attribute);
    void UpdatePosition(const Wire::PlayerBaseAttribute& attribute);
    void UpdateFatigueSystem(std::int32_t onlineTime);
    void LimitPlayTime(const OrvSdk::ORVRealNameVerification* verification, std::int32_t onlineTime);
    void ClearFatigueSystem();
    void OnTeleport(const Wire::MSG_GS2CL_TELEPORT_NOTIFY& notify);
    void OnSystemFly(const Wire::MSG_GS2CL_PLAYER_SYSTEM_FLY_NOTIFY& notify);
    void OnRoleResponse(const Wire::MSG_GS2CL_SET_PLAYER_PHOTO_ROLE_RESPONSE& response);
    struct Portrait {
        int id = 1;
        std::string url;
        int frame = 0;
    };
    void ShowPortrait(const Portrait& portrait);
    void OnPortraitResponse(const Wire::MSG_GS2CL_SET_DEFAULT_PLAYER_PHOTO_RESPONSE& response);

    // PlayerSystemLevels.cpp
    void ModifyVipAttr(bool isAdd, int vip);
    void OnVipLoad(const Wire::MSG_GS2CL_VIP_LOAD_RESPONSE& response);
    void OnShowDailyBonus(const Wire::MSG_GS2CL_VIP_LOAD_RESPONSE& response);
    void OnLevelUpRewardInfo(const Wire::MSG_GS2CL_LEVEL_UP_REWARD_INFO_RESPONSE& response);
    void OnLevelChanged();
    void OnVipChanged();
    void OnVipExpChanged();

    // PlayerSystemQueries.cpp
    void OnPlayerMini(const Wire::MSG_GS2CL_QUERY_PLAYER_MINI_RESPONSE& response);
    void OnSelfPlayerMini(const Wire::MSG_GS2CL_LOAD_PLAYER_MINI_RESPONSE& response);
    void OnPlayerPhotos(const Wire::MSG_GS2CL_QUERY_PLAYER_PHOTO_RESPONSE& response);
    void OnPlayerRankBoard(const Wire::MSG_GS2CL_LOAD_PLAYER_RANK_BOARD_RESPONSE& response);
    void OnGuildRankBoard(const Wire::MSG_GS2CL_LOAD_GUILD_RANK_BOARD_RESPONSE& response);
    void OnSearchPlayer(const Wire::MSG_GS2CL_QUERY_PLAYER_RESPONSE& response);
    void OnStatistics(const Wire::MSG_GS2CL_QUERY_STATISTICS_RESPONSE& response);
    void OnStatisticsNotify(const Wire::MSG_GS2CL_UPDATE_STATISTICS_NOTIFY& notify);
    void AnnounceStatistics();

    // PlayerSystemServices.cpp
    void OnReceiveLoadBookmark(const Wire::MSG_GS2CL_LOAD_BOOKMARK_RESPONSE& response);
    void OnReceiveAddBookmark(const Wire::MSG_GS2CL_ADD_BOOKMARK_RESPONSE& response);
    void OnReceiveDeleteBookmark(const Wire::MSG_GS2CL_DELETE_BOOKMARK_RESPONSE& response);
    void OnReceiveUpdateBookmark(const Wire::MSG_GS2CL_UPDATE_BOOKMARK_RESPONSE& response);
    void OnBookmarkLimit(const Wire::MSG_GS2CL_BOOKMARK_LIMIT_NOTIFY& notify);
    void OnQuestPower(const Wire::MSG_GS2CL_QUEST_POWER_RESPONSE& response);
    void OnQuestPowerNotify(const Wire::MSG_GS2CL_QUEST_POWER_NOTIFY& notify);
    void OnInstantInfo(const Wire::MSG_GS2CL_INSTANT_COMPENSATE_INFO_RESPONSE& response);
    void OnInstantNotify(const Wire::MSG_GS2CL_INSTANT_COMPENSATE_NOTIFY& notify);
    void OnInstantReceived(const Wire::MSG_GS2CL_INSTANT_COMPENSATE_RECEIVE_RESPONSE& response);
    void SetInstantInfo(const std::shared_ptr<Wire::InstantCompensateInfo>& info);
    void OnAccountBind(const Wire::MSG_GS2CL_UTILITY_GET_ACCOUNT_BIND_RESPONSE& response);
    void OnBindReward(const Wire::MSG_GS2CL_UTILITY_ACCOUNT_BIND_REWARD_RESPONSE& response);
    void OnLanguageResponse(const Wire::MSG_GS2CL_OPTION_SET_LANGUAGE_RESPONSE& response);
    void OnPmCommand(const PmCmdEvent& event);

    Field<std::uint64_t> _playerId;
    Field<std::string> _playerName;
    Field<WorldMapPosition> _playerPosition;
    Count _level, _exp, _vip, _vipExp, _vipContinuousDays, _energy, _stamina;
    Amount _totalPower, _foodRes, _metalRes, _oilRes, _uraniumRes, _gold, _diamond, _honorPoint;
    Count _guildCoin, _guildCoinDaily, _antiMatter;
    Count _freeSpeepUpTime, _maxAdventureSupplyTime, _stageLimitBonus, _maxAliensHit;
    Field<bool> _autoGuildGift;
    Count _shipProduceCountMaxFinal, _bookmarkMax;

    mutable ::AttrValue _attrValue;  ///< those that have a name are there for whoever asks early
    int _attributeResetCount = 0;
    std::unique_ptr<Accumulations> _accumulations;  ///< made by the first initialisation
    std::optional<Core::Stopwatch> _timeInterval;   ///< paces them, from a connection's first attributes on

    Utility::FiniteState<InitState> _initState{InitState::Init};
    Utility::AsyncState<AsyncState> _asyncState;
    std::vector<Listener> _profileListeners;

    int _playerPortraitID = 1, _vipFrameId = 0, _playerRoleId = 0;
    std::string _playerPortraitURL;
    Portrait _portraitBefore;  ///< in case that the server refuses the present one
    std::shared_ptr<Wire::PlayerPhoto> _photo;
    ETeleportResaon _positionUpdateReason{};

    // Windows that are due.
    bool _showLevelUp = false;
    int _rewardInfoLevel = 1;  ///< the highest that was shown
    bool _isGainVipExp = false, _isVipLevelUp = false;
    int _gainVipExp = 0;

    const std::unique_ptr<Queries> _queries;
    MiniInfo _selfPlayerMiniInfo;
    std::shared_ptr<Wire::StatisticsData> _statisticsInfo;
    std::vector<Bookmark> _bookmarkList;
    std::shared_ptr<Wire::InstantCompensateInfo> _instantInfo;
    bool _hasBinded = false;

    std::unique_ptr<OrvFatigueSystem> _fatigueSystem;
    /// Owns the questions to the SDK that hold for one connection only.
    std::unique_ptr<Engine::Tracked> _connectionLife;
};
