// The subsystem's life, and the attributes.

#include "player/system/PlayerSystem.h"

#include "account/playtime/OrvFatigueSystem.h"
#include "app/CommonNames.h"
#include "app/commands/PmCmdEvent.h"
#include "app/subsystems/SubsystemClasses.h"
#include "core/log/Debug.h"
#include "core/types/ToInteger.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "events/properties/PropertyManager.h"
#include "net/ConnectionInfo.h"
#include "net/messages/Message.h"
#include "player/system/PlayerSystemParts.h"
#include "protocol/messages/MessageIds.h"
#include "protocol/messages/Session.h"
#include "protocol/messages/WorldMap.h"
#include "resources/database/DataBaseManager.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/items/AbilitySettings.h"
#include "tables/items/AttributeTypeSettings.h"

using TableManager::AbilitySetting;
using TableManager::AbilitySettings;
using TableManager::AttributeTypeSetting;

REGISTER_SUBSYSTEM(PlayerSystem);

namespace {

using Property = std::pair<PropertyKey, const CommonUtility::EventSystem::ISubscribableField*>;

// OnAttached publishes this list and OnDetached withdraws it, so a property added here is handled
// at both ends. The maxima of stamina and energy are missing on purpose: InitAttributeDic
// publishes them once the table rows have their fields.
std::vector<Property> PropertiesOf(const PlayerSystem& player) {
    return {{PropertyKey::PlayerId, &player.PlayerId()},
            {PropertyKey::PlayerName, &player.PlayerName()},
            {PropertyKey::PlayerLevel, &player.Level()},
            {PropertyKey::PlayerExp, &player.Exp()},
            {PropertyKey::PlayerVipExp, &player.VipExp()},
            {PropertyKey::PlayerVip, &player.Vip()},
            {PropertyKey::PlayerVipContinuousDays, &player.VipContinuousDays()},
            {PropertyKey::PlayerTotalPower, &player.TotalPower()},
            {PropertyKey::PlayerHasEnergy, &player.Energy()},
            {PropertyKey::PlayerHasStamina, &player.Stamina()},
            {PropertyKey::PlayerHasFood, &player.FoodRes()},
            {PropertyKey::PlayerHasMetal, &player.MetalRes()},
            {PropertyKey::PlayerHasOil, &player.OilRes()},
            {PropertyKey::PlayerHasUranium, &player.UraniumRes()},
            {PropertyKey::PlayerHasGold, &player.Gold()},
            {PropertyKey::PlayerHasDiamond, &player.Diamond()},
            {PropertyKey::PlayerHonorPoint, &player.HonorPoint()},
            {PropertyKey::PlayerPosition, &player.PlayerPosition()},
            {PropertyKey::PlayerGuildCoin, &player.GuildCoin()},
            {PropertyKey::PlayerGuildCoinDaily, &player.GuildCoinDaily()}};
}

void LogMissingAttribute(int attributeId) {
    Debug::LogErrorFormat("attribute Setting is null !!!!, attri id : {0}", attributeId);
}

// The type asked for selects the dictionary. An int attribute read as a float is therefore not
// found: the value becomes 0 and the result is false. The value is written in both cases, so
// callers may pass an uninitialised variable.
template <class T>
bool ReadAttribute(const AttrValue& attributes, int attributeId, T& value) {
    const auto* const field = attributes.Find<T>(attributeId);
    value = field ? field->Value() : 0;
    return field != nullptr;
}

template <class T>
T AttributeOrZero(const AttrValue& attributes, int attributeId) {
    T value;
    ReadAttribute(attributes, attributeId, value);
    return value;
}

}  // namespace

// Each member keeps references to the player's fields and copies no values, so changed revenues,
// bonuses and caps take effect at the next update. This works because a reset of the attributes
// leaves the field objects in place.
PlayerSystem::Accumulations::Accumulations(PlayerSystem& player)
    : food(player._foodRes, player.FoodRevenueAdd(), player.FoodRevenueBonus(), player.FoodResMax()),
      metal(player._metalRes, player.MetalRevenueAdd(), player.MetalRevenueBonus(), player.MetalResMax()),
      oil(player._oilRes, player.OilRevenueAdd(), player.OilRevenueBonus(), player.OilResMax()),
      uranium(player._uraniumRes, player.UraniumRevenueAdd(), player.UraniumRevenueBonus(), player.UraniumResMax()),
      stamina(player._stamina, player.Float(AttributeType::StaminaRevenueBonus), player.StaminaMax()),
      energy(player._energy, player.Float(AttributeType::EnergyRevenueBonus), player.MaxEnergy()) {}

PlayerSystem::PlayerSystem() : NetworkSubsystemBase(SystemId), _queries(std::make_unique<Queries>()) {
    // InitAttributeDic reads the attribute rows and the base values from the tables.
    AddDependencySubsystemId(SubsystemType::TableSystem);
    AddDependencySubsystemId(SubsystemType::PmSystem);
}

PlayerSystem::~PlayerSystem() = default;

void PlayerSystem::OnAttached() {
    HOTFIX(OnAttached);
    ClaimMessages();
    for (const auto& [key, field] : PropertiesOf(*this)) usedPropertyManager().AddProperty(key, *field);
    usedEventSystem().RegisterListenerWithObject(&PlayerSystem::OnPmCommand, this);
}

void PlayerSystem::ClaimMessages() {
    Handle(&PlayerSystem::OnAttributeResponse);
    Handle(&PlayerSystem::OnAttributeNotify);
    Handle(&PlayerSystem::OnReceiveLoadBookmark);
    Handle(&PlayerSystem::OnReceiveAddBookmark);
    Handle(&PlayerSystem::OnReceiveDeleteBookmark);
    Handle(&PlayerSystem::OnReceiveUpdateBookmark);
    Handle(&PlayerSystem::OnBookmarkLimit);
    Handle(&PlayerSystem::OnPlayerMini);
    Handle(&PlayerSystem::OnSelfPlayerMini);
    Handle(&PlayerSystem::OnSystemFly);
    Handle(&PlayerSystem::OnLanguageResponse);
    Handle(&PlayerSystem::OnPortraitResponse);
    Handle(&PlayerSystem::OnPlayerPhotos);
    Handle(&PlayerSystem::OnPlayerRankBoard);
    Handle(&PlayerSystem::OnGuildRankBoard);
    Handle(&PlayerSystem::OnSearchPlayer);
    Handle(&PlayerSystem::OnVipLoad);
    Handle(&PlayerSystem::OnTeleport);
    Handle(&PlayerSystem::OnQuestPower);
    Handle(&PlayerSystem::OnQuestPowerNotify);
    Handle(&PlayerSystem::OnInstantInfo);
    Handle(&PlayerSystem::OnInstantNotify);
    Handle(&PlayerSystem::OnInstantReceived);
    Handle(&PlayerSystem::OnLevelUpRewardInfo);
    // This response is claimed by its id alone; unlike the others it is given no handler here.
    AddConcentratingMessage(EMsgType::MSG_GS2CL_LEVEL_UP_REWARD_RECEIVE_RESPONSE);
    Handle(&PlayerSystem::OnRoleResponse);
    Handle(&PlayerSystem::OnStatistics);
    Handle(&PlayerSystem::OnStatisticsNotify);
    Handle(&PlayerSystem::OnBindReward);
    Handle(&PlayerSystem::OnAccountBind);
}

void PlayerSystem::OnReceiveMessage(NetSystem::Message& message) {
    HOTFIX(OnReceiveMessage, message);
    // Without a body these would read as a move to the map's corner, a compensation withdrawn, or news.
    constexpr std::array NeedABody{EMsgType::MSG_GS2CL_TELEPORT_NOTIFY, EMsgType::MSG_GS2CL_PLAYER_SYSTEM_FLY_NOTIFY,
                                   EMsgType::MSG_GS2CL_INSTANT_COMPENSATE_NOTIFY,
                                   EMsgType::MSG_GS2CL_UPDATE_STATISTICS_NOTIFY};
    const auto id = EMsgType(message.MessageId);
    // Only these four are stopped when the body is missing. Other messages without one are still
    // routed, so their handlers have to cope with that.
    if (!message.Data && std::ranges::count(NeedABody, id) > 0)
        return Debug::LogFormat("respond is null, {0}", Core::EnumText(id));
    RouteMessage(message);
}

// Undoes OnAttached and also what the loading added later: the two maxima, the listeners on the
// profile and the state tied to the connection.
void PlayerSystem::OnDetached() {
    HOTFIX(OnDetached);
    for (const auto& [key, field] : PropertiesOf(*this)) usedPropertyManager().RemoveProperty(key);
    usedPropertyManager().RemoveProperty(PropertyKey::MaxStamina);
    usedPropertyManager().RemoveProperty(PropertyKey::MaxEnergy);
    usedEventSystem().UnregisterAll(this);
    // The member is emptied before the first listener is unregistered. An empty list is also what
    // makes DoInitProcess register them anew.
    for (const Listener& listener : std::exchange(_profileListeners, {})) listener->Unregister();
    _isGainVipExp = _isVipLevelUp = false;
    _connectionLife.reset();
    ClearFatigueSystem();
}

// Prepares a fresh load. Going back to Init makes DoInitProcess run from the start, and the cached
// profiles and portraits of the last connection are dropped.
void PlayerSystem::OnConnected() {
    HOTFIX(OnConnected);
    _initState.Transit(InitState::Init);
    // Without this stopwatch Accumulate does nothing, so resources do not grow on top of values
    // from before the connection.
    _timeInterval.reset();
    _playerId.SetValue(ConnectionInfo().PlayerId);
    _vip.SetValue(0);
    _queries->profiles.Clear();
    _queries->portraits.Clear();
    SawMySelf = false;
    Load<Wire::MSG_CL2GS_UTILITY_GET_ACCOUNT_BIND_REQUEST>(false);
    // The name joins the player's id and the server type, so the id must be set above first. Two
    // players, or one id on two server types, get separate databases.
    if (auto* const database = usedDataBaseSystem())
        database->InitDataBaseManager(Core::Format("{0}_{1}", _playerId.Value(), LastLoginServerType()));
}

void PlayerSystem::OnDisconnected(NetSystem::DisconnectReason reason) {
    HOTFIX(OnDisconnected, reason);
    _connectionLife.reset();
    ClearFatigueSystem();
}

// Called repeatedly until it returns true. Init resets the attributes, Async sends the requests
// and waits for their answers, and Finish attaches the listeners. Each change of state takes
// effect on a later call, so loading takes several calls even if the answers are there at once.
bool PlayerSystem::DoInitProcess() {
    HOTFIX(DoInitProcess);
    switch (_initState.Tick()) {
        case InitState::Init:
            InitAttributeDic();
            _vip.SetValue(0);  // a notice may have come since the connection, and its abilities are gone now
            _bookmarkList.clear();
            _initState.Transit(InitState::Async);
            return false;
        case InitState::Async:
            // Entering limits the requests to the first pass through this state; the passes after
            // it just check whether the answers have come.
            if (_initState.Entering()) RequestAll();
            if (_asyncState.IsFinished()) _initState.Transit(InitState::Finish);
            return false;
        case InitState::Finish:
            break;
    }
    // The listeners are attached after the first load, so the values arriving during it do not
    // count as changes. They stay through a reconnection, and the test for an empty list keeps
    // them from being registered twice.
    if (_profileListeners.empty())
        _profileListeners = {
            _level.AddValueChangeListener(&PlayerSystem::OnLevelChanged, this),
            _vip.AddValueChangeListener(&PlayerSystem::OnVipChanged, this),
            _vipExp.AddValueChangeListener(&PlayerSystem::OnVipExpChanged, this),
            ShipProduceCountMax().AddValueChangeListener(&PlayerSystem::RefreshShipProduceCountMax, this),
            ShipProduceCountBonus().AddValueChangeListener(&PlayerSystem::RefreshShipProduceCountMax, this)};
    // The attributes may have changed before the listeners existed, so the final count is worked
    // out once by hand.
    RefreshShipProduceCountMax();
    return true;
}

void PlayerSystem::RequestAll() {
    HOTFIX(RequestAll);
    // The steps are listed before any request goes out, so the list is complete when the first
    // answer arrives. The reset drops steps left from a load that was cut short.
    _asyncState.Reset();
    for (const AsyncState step : {AsyncState::Attr, AsyncState::Bookmark, AsyncState::QuestPower, AsyncState::Instant,
                                  AsyncState::LevelUpReward, AsyncState::VipLogin})
        _asyncState.AddState(step);
    Load<Wire::MSG_CL2GS_ATTRIBUTE_REQUEST>();
    RequestBookmark();
    RequestQuestPower();
    RequestInstantInfo();
    RequestLevelUpRewardInfo();
    RequestVipDailyBonus();
    // The statistics and the binding reward have no step in the list above, so loading finishes
    // without waiting for them.
    RequestStatistics();
    CheckAndReqBindReward();
}

void PlayerSystem::OnUpdate() {
    HOTFIX(OnUpdate);
    Accumulate();
    RequestPhotos();
}

// What grows by itself.

void PlayerSystem::Accumulate() {
    constexpr std::chrono::milliseconds Pace(501);
    // The stopwatch is empty until loading has set it, and it must not be set before
    // InitAttributeDic has made the accumulations, which are dereferenced below without a test.
    if (!_timeInterval || _timeInterval->Elapsed() < Pace) return;
    Accumulations& all = *_accumulations;
    // Each accumulation measures its own elapsed time, so a late frame loses no growth here.
    // Stamina is the exception in kind: it takes at most one step per call, however long the pause
    // was.
    for (ResourceAccumulation* const resource : {&all.food, &all.metal, &all.oil, &all.uranium}) resource->Update();
    all.stamina.Update();
    all.energy.Update();
    _timeInterval->Restart();
}

// Null until InitAttributeDic has run for the first time, so callers must test it. From then on
// the same object serves every later load.
StaminaAccumulation* PlayerSystem::StaminaState() const {
    return _accumulations ? &_accumulations->stamina : nullptr;
}

EnergyAccumulation* PlayerSystem::EnergyState() const {
    return _accumulations ? &_accumulations->energy : nullptr;
}

int PlayerSystem::PerHour(const Count& revenue, const Fraction& bonus) {
    // The revenue is what one ResourceRevenueTime yields, in seconds. With a revenue of 100, a
    // bonus of 0.25 and a time of 60 this gives 100 × 1.25 × 3600 / 60 = 7500. A fraction left
    // over is cut off.
    return Core::Truncate(float(revenue.Value()) * (bonus.Value() + 1) * 3600 /
                          TableManager::ParameterSettings::SingleSetting().ResourceRevenueTime);
}

// Attributes.

void PlayerSystem::InitAttributeDic() {
    HOTFIX(InitAttributeDic);
    // Done once in the object's life. The rows come first because the accumulations bind to the
    // fields made from them, and the maxima are published from those same fields.
    if (!_accumulations) {
        _attrValue.AddTableRows();
        _accumulations = std::make_unique<Accumulations>(*this);
        usedPropertyManager().AddProperty(PropertyKey::MaxStamina, StaminaMax());
        usedPropertyManager().AddProperty(PropertyKey::MaxEnergy, MaxEnergy());
    }
    // Runs at every load, also the first, and takes away all bonuses that were added since the
    // last one.
    _attrValue.Reset();
    // Tells each BonusBook that its entries are gone from the attributes. Without it a book would
    // subtract them again from the fresh base values.
    ++_attributeResetCount;
}

void PlayerSystem::RefreshShipProduceCountMax() {
    HOTFIX(RefreshShipProduceCountMax);
    // Rounded up, so that a part of a place counts as a whole one: 2 with a bonus of 0.25 makes
    // 2.5 and gives 3. A bonus of 0 leaves the count as it is.
    _shipProduceCountMaxFinal.SetValue(
        Core::RoundUp(float(ShipProduceCountMax().Value()) * (ShipProduceCountBonus().Value() + 1)));
}

// The type of the output argument decides which kind of attribute is searched. False with a value
// of 0 means that there is no int attribute of this id, which sets it apart from one that stands
// at 0.
bool PlayerSystem::GetAttributeValue(int attributeId, std::int32_t& value) const {
    return ReadAttribute(_attrValue, attributeId, value);
}

bool PlayerSystem::GetAttributeValue(int attributeId, std::int64_t& value) const {
    return ReadAttribute(_attrValue, attributeId, value);
}

bool PlayerSystem::GetAttributeValue(int attributeId, float& value) const {
    return ReadAttribute(_attrValue, attributeId, value);
}

// Looks among the float attributes alone. An int or long attribute gives 0 here, the same as an
// unknown id.
float PlayerSystem::GetAttributeValue(int attributeId) const {
    HOTFIX(GetAttributeValue, attributeId);
    return AttributeOrZero<float>(_attrValue, attributeId);
}

std::int32_t PlayerSystem::GetAbilityIntValue(int abilityType, int targetType) const {
    HOTFIX(GetAbilityIntValue, abilityType, targetType);
    // The two numbers form the id: type 71 with target 0 is 7100, MaxShipProduceCountAdd.
    return AttributeOrZero<std::int32_t>(_attrValue, AttributeType::Of(abilityType, targetType));
}

std::int64_t PlayerSystem::GetAbilityLongValue(int abilityType, int targetType) const {
    HOTFIX(GetAbilityLongValue, abilityType, targetType);
    return AttributeOrZero<std::int64_t>(_attrValue, AttributeType::Of(abilityType, targetType));
}

float PlayerSystem::GetAbilityValue(int abilityType, int targetType) const {
    HOTFIX(GetAbilityValue, abilityType, targetType);
    // A target other than 0 picks one variant of a bonus: type 1092 with target 31 is 109231,
    // WorkBonusShipProducing. It is read by itself; the general WorkBonus at 109200 is not added
    // in.
    return AttributeOrZero<float>(_attrValue, AttributeType::Of(abilityType, targetType));
}

// The other ways to add or remove an attribute or ability in this class end here. Nothing is
// remembered about who made the change, so whoever adds must later remove the same amount, or keep
// a BonusBook for it.
void PlayerSystem::AddAttribute(const AttributeTypeSetting& setting, float value) {
    HOTFIX(AddAttribute, setting, value);
    _attrValue.Add(setting.AttributeTypeID, value);
}

void PlayerSystem::AddAttribute(int attributeId, float value) {
    HOTFIX(AddAttribute, attributeId, value);
    const AttributeTypeSetting* const setting = TableManager::AttributeTypeSettings::Get(attributeId);
    // An id that the table lacks is logged and changes nothing.
    setting ? AddAttribute(*setting, value) : LogMissingAttribute(attributeId);
}

void PlayerSystem::RemoveAttribute(const AttributeTypeSetting& setting, float value) {
    HOTFIX(RemoveAttribute, setting, value);
    // Removing is adding the negative. For whole numbers this cancels exactly, because each change
    // is rounded by itself and alike in both directions.
    AddAttribute(setting, -value);
}

void PlayerSystem::RemoveAttribute(int attributeId, float value) {
    HOTFIX(RemoveAttribute, attributeId, value);
    AddAttribute(attributeId, -value);
}

// Shared by adding and removing, with a sign of 1 or -1. A missing ability, attribute or value is
// logged and leaves the attributes untouched. The id is passed separately so that the log can name
// it when the setting is null.
void PlayerSystem::ModifyAbility(const AbilitySetting* setting, int abilityId, int valueIndex, float sign) {
    if (!setting) return Debug::LogErrorFormat("ability Setting is null !!!!, ability id : {0}", abilityId);
    const AttributeTypeSetting* const attribute = setting->TypeSetting();
    if (!attribute) return LogMissingAttribute(AttributeType::Of(setting->Type, setting->TargetType));
    const auto& values = setting->ValueList();
    // The cast turns a negative index into a huge one, so this test catches -1 as well as an index
    // past the end.
    if (std::size_t(valueIndex) >= values.size())
        return Debug::LogErrorFormat("The ability {0} has no value {1}", abilityId, valueIndex);
    AddAttribute(*attribute, sign * values[std::size_t(valueIndex)]);
}

void PlayerSystem::AddAbility(const AbilitySetting& setting, int valueIndex) {
    HOTFIX(AddAbility, setting, valueIndex);
    ModifyAbility(&setting, setting.AbilityID, valueIndex, 1);
}

// A failed lookup passes null on, and ModifyAbility reports it.
void PlayerSystem::AddAbility(int abilityId, int valueIndex) {
    HOTFIX(AddAbility, abilityId, valueIndex);
    ModifyAbility(AbilitySettings::Get(abilityId), abilityId, valueIndex, 1);
}

void PlayerSystem::RemoveAbility(const AbilitySetting& setting, int valueIndex) {
    HOTFIX(RemoveAbility, setting, valueIndex);
    ModifyAbility(&setting, setting.AbilityID, valueIndex, -1);
}

// The index must be the one used for adding. With values of 5 and 10, adding index 1 and removing
// index 0 would leave 5 behind.
void PlayerSystem::RemoveAbility(int abilityId, int valueIndex) {
    HOTFIX(RemoveAbility, abilityId, valueIndex);
    ModifyAbility(AbilitySettings::Get(abilityId), abilityId, valueIndex, -1);
}

// Null entries are skipped without a log, unlike an unknown id given to AddAbility. One index
// applies to the whole list, and an ability with too few values is logged while the rest are still
// added.
void PlayerSystem::AddAbilitys(std::span<const AbilitySetting* const> settings, int valueIndex) {
    for (const AbilitySetting* const setting : settings)
        if (setting) AddAbility(*setting, valueIndex);
}

// Takes the same list and index as AddAbilitys to undo it; the order does not matter for whole
// numbers.
void PlayerSystem::RemoveAbilitys(std::span<const AbilitySetting* const> settings, int valueIndex) {
    for (const AbilitySetting* const setting : settings)
        if (setting) RemoveAbility(*setting, valueIndex);
}
