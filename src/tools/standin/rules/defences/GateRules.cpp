// The gate with its captains, towers and ammunition. Only lost defences and a game master lower its hit points, and
// only he the ammunition.

#include "core/text/ParseInteger.h"
#include "core/types/ToInteger.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/HomeBase.h"
#include "protocol/messages/Session.h"
#include "protocol/messages/WorldMap.h"
#include "tables/RowGroups.h"
#include "tables/base/TechLevelSettings.h"
#include "tables/base/TowerSettings.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/items/ItemEffectSettings.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/ItemTypes.h"
#include "tools/standin/Rules.h"
#include "tools/standin/Server.h"
#include "tools/standin/rules/base/City.h"
#include "tools/standin/rules/defences/Gate.h"
#include "tools/standin/rules/items/Stock.h"
#include "tools/standin/rules/jobs/Jobs.h"
#include "tools/standin/rules/player/Profile.h"
#include "tools/standin/rules/world/Kingdom.h"

namespace Standin {

namespace {

using GateCaptains = Wire::MSG_GS2CL_GATE_GET_CAPTAIN_RESPONSE;
using GateTowers = Wire::MSG_GS2CL_GATE_SET_TOWER_RESPONSE;
using Priorities = Wire::MSG_GS2CL_GATE_GET_BATTLE_PRIORITY_RESPONSE;
using TableManager::OwnerOf;

/// The hit points or the ammunition: full but for what the job that restores it has left to do.
struct Reserve {
    // This is a short-lived view that holds no amount of its own. The amount follows from the
    // running job each time, so the player must outlive it.
    Player& player;
    EScheduleType type;
    int most;
    float perSecond;

    static Reserve Hp(Player& player) {
        const auto& constants = TableManager::ParameterSettings::SingleSetting();
        // GateHPMakeUp_1 is a share of the full hit points per minute: with 10000 points and a
        // rate of 0.06, the gate mends 600 a minute, or 10 a second.
        return {player, EScheduleType::eGateHp, constants.MaxGateHP_1,
                float(constants.MaxGateHP_1) * constants.GateHPMakeUp_1 / 60};
    }
    static Reserve Ammo(Player& player) {
        // The index of the attribute that speeds up the restoring. A sum of 0.5 makes the rate one
        // and a half times the base, which is already per second and isn't divided by 60 as the
        // gate's is.
        constexpr int RestoreBonus = 108500;
        const auto& constants = TableManager::ParameterSettings::SingleSetting();
        return {player, EScheduleType::eGateAmmo, constants.MaxGateAmmoLoadCount_1,
                constants.GateAmmoRestore_1 * float(1 + Attributes(player)[RestoreBonus])};
    }

    // Looked up anew at each call, so that the view stays right after Set has replaced the job.
    // Null means full.
    std::shared_ptr<Job> RunningJob() const { return FindJob(player, type); }
    // What is missing is the time left times the rate: of 1000 at 5 a second with 40 seconds left,
    // 800 are there. The rate is the present one, so a changed bonus shifts the result even in the
    // middle of a job, and the lower bound keeps it from going negative.
    int Amount() const {
        const auto job = RunningJob();
        return job ? std::max(0, most - Core::Truncate(float(SecondsLeft(player, *job)) * perSecond)) : most;
    }
    /// Both kinds of state have the same numbers.
    void Describe(auto& record) const {
        const auto job = RunningJob();
        record.state = job ? EGateState::eRecovering : EGateState::eFull;
        // The end is given as a point in time on the player's clock, not as seconds left. When
        // full, the field is left untouched.
        if (job) record.switchTimeOffset = std::int32_t(player.Now() + SecondsLeft(player, *job));
    }
    void Set(std::int64_t amount) const {
        // The old job has to go before a new one starts. Two jobs of one type would make it
        // unclear which of them RunningJob describes.
        if (const auto job = RunningJob()) {
            CancelJob(player, job->uId);
            ReportDueAfterAnswer(player, job->uId);
        }
        // The length of the job stores the amount: 500 of 1000 at 5 a second takes 100 seconds.
        // Rounding up keeps the job from ending too early. An amount at or above the maximum
        // starts no job, which means full, and the surplus is dropped.
        if (amount < most) StartJob(player, type, Core::RoundUp(float(most - amount) / perSecond));
    }
};

/// What is left of the gate when its fire ends, which it reaches evenly; empty while none burns.
Wire::GateInfo& FireOf(Player& player) {
    return player.Kept<Wire::GateInfo>();
}

// Only the state is asked, not the clock. A fire whose time is over still counts as burning until
// LetFireEnd has turned it into mending.
bool IsBurning(Player& player) {
    return FireOf(player).state == EGateState::eBurning;
}

int GateHp(Player& player) {
    const Wire::GateInfo& fire = FireOf(player);
    if (!IsBurning(player)) return Reserve::Hp(player).Amount();
    // The kept hp is the value at the end, and what is still to burn is added on top: 400 at the
    // end, 2 a second and 100 seconds left give 600 now. The bound at 0 holds the value at 400
    // once the time is over.
    return fire.hp + Core::Truncate(fire.value * float(std::max(fire.switchTimeOffset - player.Now(), 0)));
}

void DescribeGate(Player& player, auto& message) {
    const Reserve hp = Reserve::Hp(player);
    // The message gets a copy because its hp is overwritten below with the present value. Writing
    // that into the kept record would move the point at which the fire ends.
    Wire::GateInfo& gate = *(message.gateInfo = std::make_shared<Wire::GateInfo>(FireOf(player)));
    // While it burns, state, rate and end come from the copied fire. Otherwise the same fields
    // describe the mending, so value is a loss per second in one case and a gain in the other.
    if (!IsBurning(player)) {
        gate.value = hp.perSecond;
        hp.Describe(gate);
    }
    gate.hp = GateHp(player);
    gate.maxHp = hp.most;
    // Null when the gate is full, and also while it burns, since SetGateOnFire cancels the mending
    // job.
    message.scheduleInfo = hp.RunningJob();
}

void DescribeAmmo(Player& player, auto& message) {
    const Reserve rounds = Reserve::Ammo(player);
    Wire::Ammo& ammo = *(message.ammo = std::make_shared<Wire::Ammo>());
    ammo.count = rounds.Amount();
    ammo.maxCount = rounds.most;
    rounds.Describe(ammo);
    message.scheduleInfo = rounds.RunningJob();
}

void NotifyGate(Player& player) {
    Wire::MSG_GS2CL_GATE_INFO_NOTIFY notice;
    DescribeGate(player, notice);
    player.NotifyOnceLoaded<Wire::MSG_GS2CL_GATE_INFO_RESPONSE>(notice);
}

void NotifyAmmo(Player& player) {
    Wire::MSG_GS2CL_GATE_AMMO_NOTIFY notice;
    DescribeAmmo(player, notice);
    // The ammunition reaches the client together with the towers, in the answer of LoadGateTowers,
    // which is why that message is named here and not one for ammunition.
    player.NotifyOnceLoaded<Wire::MSG_GS2CL_GATE_GET_TOWER_RESPONSE>(notice);
}

EErrorCode LoadGate(Player& player, const Wire::MSG_CL2GS_GATE_INFO_REQUEST&,
                    Wire::MSG_GS2CL_GATE_INFO_RESPONSE& response) {
    // A player without a kingdom has no capital on the map and therefore no gate to show.
    if (ProfileOf(player).KingdomId == 0) return EErrorCode::eEC_Gate_Capital_not_found;
    DescribeGate(player, response);
    return EErrorCode::eEC_Success;
}

// One body serves hit points and ammunition. They differ in the type of the job and in the error
// for having no job, which is the same as being full.
template <class Request, class Response, EScheduleType Type, EErrorCode WithoutJob>
EErrorCode RestoreAtOnce(Player& player, const Request&, Response& response) {
    const auto job = FindJob(player, Type);
    if (!job) return WithoutJob;
    // No goods are missing here, so the price covers only the seconds left and falls as the job
    // goes on.
    Goods price = PriceAtOnce(player, {}, SecondsLeft(player, *job));
    if (const EErrorCode result = Pay(player, price); result != EErrorCode::eEC_Success) return result;
    // The answer states only the gold in the price.
    response.cost = std::int32_t(price[GoldItem]);
    FinishJob(player, job->uId);
    return EErrorCode::eEC_Success;
}

// The notice follows the change because it describes the job that Set has just started.
void SetAmmo(Player& player, std::int64_t rounds) {
    Reserve::Ammo(player).Set(rounds);
    NotifyAmmo(player);
}

EErrorCode UseAmmoCards(Player& player, const TableManager::ItemSetting& item, int amount, const Wire::Parameters&) {
    const Reserve ammo = Reserve::Ammo(player);
    // Without a job there is nothing to refill, so the card is refused and not wasted.
    if (!ammo.RunningJob()) return EErrorCode::eEC_Gate_Ammo_full;
    // With 800 rounds, three cards worth 50 each give 950. A sum beyond the maximum simply means
    // full.
    SetAmmo(player, ammo.Amount() + std::int64_t(item.ItemEffectSetting()->Value1) * amount);
    return EErrorCode::eEC_Success;
}

void SetGateHp(Player& player, std::int64_t hitPoints) {
    // Clearing the fire comes first, because GateHp and the notice look at the fire before they
    // look at the job. The hit points arrive by value, so callers can pass a number read from the
    // very fire that is cleared here.
    player.Keep(Wire::GateInfo());
    Reserve::Hp(player).Set(hitPoints);
    NotifyGate(player);
}

void LetFireEnd(Player& player) {
    // The kept hp is what the fire leaves over, and from there the mending job starts. Without
    // this step the gate would stay at that value, still marked as burning.
    if (IsBurning(player) && FireOf(player).switchTimeOffset <= player.Now()) SetGateHp(player, FireOf(player).hp);
}

/// On the map others see it burn and mend itself also while its owner is away.
void WatchGates(Server& server) {
    // Full gates are skipped before the player is looked up, as nothing about them changes with
    // time. For the others PassTime brings the owner up to date.
    for (const auto& capital : Kingdom::Of(server).All().capitals)
        if (Player* const owner =
                capital->gateState == EGateState::eFull ? nullptr : server.FindPlayer(capital->playerId))
            server.PassTime(*owner);
}

EErrorCode UseFireFoam(Player& player, const TableManager::ItemSetting&, int, const Wire::Parameters&) {
    if (!IsBurning(player)) return EErrorCode::eEC_Gate_Use_item_fail;
    // The foam saves what hasn't burnt yet: if 700 points are left of a fire that would end at
    // 400, mending starts from 700.
    SetGateHp(player, GateHp(player));
    return EErrorCode::eEC_Success;
}

/// setgatehp 500, setgateammo 0
template <void (*Set)(Player&, std::int64_t)>
EErrorCode SetReserve(Player& player, std::span<const std::string> words) {
    // Exactly one word is accepted, and the unsigned type leaves no room for negative amounts.
    // Numbers above the maximum fill the reserve.
    const auto amount = words.size() == 1 ? Core::ParseInteger<std::uint32_t>(words[0]) : std::nullopt;
    if (!amount) return EErrorCode::eEC_PM_Command_General_Error;
    Set(player, *amount);
    return EErrorCode::eEC_Success;
}

EErrorCode SetGateCaptains(Player& player, const Wire::MSG_CL2GS_GATE_SET_CAPTAIN_REQUEST& request,
                           Wire::MSG_GS2CL_GATE_SET_CAPTAIN_RESPONSE& response) {
    constexpr std::size_t Slots = 5;
    // Fewer than five are allowed, and an empty list takes all captains off the gate.
    if (request.captainId.size() > Slots) return EErrorCode::eEC_Gate_Captain_number_error;
    for (const int id : request.captainId) {
        if (!FindById(player.Kept<Wire::MSG_GS2CL_LOAD_CAPTAINS_RESPONSE>().captains, id))
            return EErrorCode::eEC_Gate_Captain_id_not_exist;
        // Each id is counted in the whole list, which is cheap with at most five entries.
        if (std::ranges::count(request.captainId, id) > 1) return EErrorCode::eEC_Gate_Captain_duplicate;
    }
    // Written only after every id has passed, so a refused request leaves the former captains in
    // place.
    response.captainId = player.Kept<GateCaptains>().captainId = request.captainId;
    return EErrorCode::eEC_Success;
}

/// The highest that his research has unlocked; 0 for none.
int UnlockedTowerLevel(Player& player, int towerType) {
    constexpr int UnlocksTower = 31;
    int highest = 0;
    // All research levels are gone through, and the best tower of this type whose research is done
    // wins. If research levels 1, 5 and 9 unlock tower levels 1, 2 and 3, a player at research
    // level 6 gets 2.
    for (const auto& research : TableManager::TechLevelSettings::GetAll()) {
        const auto* const unlock = TableManager::UnlockSettings::Get(research.UnlockID);
        if (!unlock || unlock->Type != UnlocksTower) continue;
        const auto* const tower = TableManager::TowerSettings::Get(unlock->Value1);
        if (tower && tower->Type == towerType && TechLevel(player, OwnerOf(research.TechLevelID)) >= research.Level)
            highest = std::max(highest, tower->Level);
    }
    return highest;
}

/// Fills all four slots, with the levels of the present.
void CopyTowers(Player& player, const auto& from, auto& to) {
    // Each slot gets a new object, so request, kept state and answer never share a tower. A
    // missing one becomes type 0 at level 0, and readers find no null slots.
    const auto copy = [&](const std::shared_ptr<Wire::Tower>& original) {
        const auto tower = std::make_shared<Wire::Tower>();
        tower->type = original ? original->type.Value() : 0;
        // The level is worked out from the research and never taken from the source. That ignores
        // whatever level the client sent, and lets towers placed long ago rise with new research.
        tower->level = tower->type == 0 ? 0 : UnlockedTowerLevel(player, tower->type);
        return tower;
    };
    to.tower1 = copy(from.tower1);
    to.tower2 = copy(from.tower2);
    to.tower3 = copy(from.tower3);
    to.tower4 = copy(from.tower4);
}

EErrorCode LoadGateTowers(Player& player, const Wire::MSG_CL2GS_GATE_GET_TOWER_REQUEST&,
                          Wire::MSG_GS2CL_GATE_GET_TOWER_RESPONSE& response) {
    // Copying from the kept towers brings their levels up to date in the answer, without writing
    // them back.
    CopyTowers(player, player.Kept<GateTowers>(), response);
    DescribeAmmo(player, response);
    return EErrorCode::eEC_Success;
}

EErrorCode SetGateTowers(Player& player, const Wire::MSG_CL2GS_GATE_SET_TOWER_REQUEST& request, GateTowers& response) {
    // All four are checked before the first is stored. A null slot or type 0 passes, which is how
    // a slot is emptied; level 0 means that the type isn't unlocked.
    for (const auto& tower : {request.tower1, request.tower2, request.tower3, request.tower4})
        if (tower && tower->type != 0 && UnlockedTowerLevel(player, tower->type) == 0)
            return EErrorCode::eEC_Gate_Tower_invalid_type;
    CopyTowers(player, request, player.Kept<GateTowers>());
    CopyTowers(player, request, response);
    return EErrorCode::eEC_Success;
}

EErrorCode SetPriorities(Player& player, const Wire::MSG_CL2GS_GATE_SET_BATTLE_PRIORITY_REQUEST& request,
                         Wire::MSG_GS2CL_GATE_SET_BATTLE_PRIORITY_RESPONSE&) {
    // The smallest of the five decides, so a single negative value refuses the whole request and
    // nothing is changed.
    if (std::min<int>(
            {request.battleship, request.destroyer, request.submarine, request.aircraftCarrier, request.power}) < 0)
        return EErrorCode::eEC_Gate_Battle_Priority_Invalid;
    Priorities& kept = player.Kept<Priorities>();
    kept.battleship = request.battleship;
    kept.destroyer = request.destroyer;
    kept.submarine = request.submarine;
    kept.aircraftCarrier = request.aircraftCarrier;
    kept.power = request.power;
    return EErrorCode::eEC_Success;
}

}  // namespace

void NotifyReserveOf(Player& player, const Job& job) {
    if (job.type == int(EScheduleType::eGateHp)) NotifyGate(player);
    if (job.type == int(EScheduleType::eGateAmmo)) NotifyAmmo(player);
}

void SetGateOnFire(Player& player) {
    constexpr float ShareBurnt = 0.6f;  // of the full hit points
    const Reserve hp = Reserve::Hp(player);
    // Read before the job is cancelled and the fire is written, since both would change the answer
    // of GateHp. Of 1000 points the fire takes 600: 800 fall to 200, while 500 fall to 0 and not
    // below. A gate already on fire starts from its present value.
    const int before = GateHp(player), after = std::max(before - Core::RoundUp(float(hp.most) * ShareBurnt), 0);
    // Burning and mending exclude each other. A job left running would still be found and sent
    // along with the fire.
    if (const auto job = hp.RunningJob()) {
        CancelJob(player, job->uId);
        ReportDue(player, job->uId);
    }
    const int seconds =
        player.GetServer().JobSeconds(TableManager::ParameterSettings::SingleSetting().BuildingBurnTime_1);
    Wire::GateInfo& fire = FireOf(player);
    fire.state = EGateState::eBurning;
    fire.hp = after;
    // The loss is spread evenly: from 800 to 200 in 300 seconds is 2 a second. The lower bound of
    // 1 avoids dividing by zero when the burning time is 0.
    fire.value = float(before - after) / float(std::max(seconds, 1));
    fire.switchTimeOffset = player.Now() + seconds;
    NotifyGate(player);
    player.GetServer().PassTime(player);
}

EGateState GateStateOf(Player& player) {
    // The fire is asked first, in the same order as in DescribeGate, so that the map and the
    // gate's own messages agree.
    if (IsBurning(player)) return EGateState::eBurning;
    return FindJob(player, EScheduleType::eGateHp) ? EGateState::eRecovering : EGateState::eFull;
}

void DescribeGate(Player& player, Wire::BattleReport& report) {
    const int ammo = Reserve::Ammo(player).Amount();
    report.castleDefence = {GateHp(player), int(Reserve::Hp(player).most)};
    report.ammoCount = {ammo, ammo};
    // Here the client gets the seconds left, whereas switchTimeOffset holds a point in time. A
    // fire that is overdue gives 0.
    if (IsBurning(player)) report.burningOffsetTime = std::max(FireOf(player).switchTimeOffset - player.Now(), 0);
}

SERVER_RULES(Gate) {
    using namespace Wire;
    // One handler is enough for both types, because NotifyReserveOf looks at the type of the job
    // itself.
    rules.jobEnded[EScheduleType::eGateHp] = rules.jobEnded[EScheduleType::eGateAmmo] = &NotifyReserveOf;
    rules.passTime.push_back(&LetFireEnd);
    rules.eachSecond.push_back(&WatchGates);
    rules.itemUses[int(EItemType::eAMMO_CARD)] = &UseAmmoCards;
    rules.itemUses[int(EItemType::eBUILDING_MATERIAL)] = &UseFireFoam;  // the only one with an effect
    // Besides setting the hit points this puts out a fire, since SetGateHp clears it.
    rules.commands["setgatehp"] = &SetReserve<SetGateHp>;
    rules.commands["setgateammo"] = &SetReserve<SetAmmo>;

    rules.On(&LoadGate);
    rules.On(&RestoreAtOnce<MSG_CL2GS_GATE_INSTANT_RECOVER_REQUEST, MSG_GS2CL_GATE_INSTANT_RECOVER_RESPONSE,
                            EScheduleType::eGateHp, EErrorCode::eEC_Gate_not_recovering>);
    rules.On(&RestoreAtOnce<MSG_CL2GS_GATE_AMMO_INSTANT_RECOVER_REQUEST, MSG_GS2CL_GATE_AMMO_INSTANT_RECOVER_RESPONSE,
                            EScheduleType::eGateAmmo, EErrorCode::eEC_Gate_ammo_not_recovering>);
    rules.Load<MSG_CL2GS_GATE_GET_CAPTAIN_REQUEST, GateCaptains>();
    rules.On(&SetGateCaptains);
    rules.On(&LoadGateTowers);
    rules.On(&SetGateTowers);
    rules.Load<MSG_CL2GS_GATE_GET_BATTLE_PRIORITY_REQUEST, Priorities>();
    rules.On(&SetPriorities);
}

}  // namespace Standin
