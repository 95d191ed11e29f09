/*
 * Fills free seats on the field from four queues of waiting ships. CheckUnitChange counts the
 * ships already there by role, then lets the attackers and the defender's side fill up separately.
 * Each side prepares two supplies of arrival points, one for destroyers and one for the other
 * ships, before it takes a point for an admitted ship and announces that ship by an event. The
 * supplies are members reused from call to call, so ChooseSupportPoints has to run before
 * TakeSupportPoint. The draws come from the battle's one generator, so their number and order
 * affect what follows.
 */
#include <algorithm>
#include <stdexcept>

#include "battle/formulas/FleetBind.h"
#include "battle/formulas/Wrapping.h"
#include "battle/module/BattleModule.h"
#include "battle/units/records/UnitEvents.h"
#include "battle/units/settings/ShipInfo.h"
#include "battle/units/ships/BaseShip.h"
#include "core/log/Debug.h"

// Ships that wait for a seat on the field. Every count, order and draw here decides the course of the battle.
namespace GameLogic {

namespace {

constexpr int SupportPointCount = 15;
constexpr int FewSupportPoints = 7;
// Destroyers leave out places 0 to 2: their window is 3 to 9, or 3 to 14 when more than seven of
// them come.
constexpr int FirstDestroyerPoint = 3;

bool IsDestroyerEntry(const BattleModule::RuntimeInvolveData& entry) {
    return entry.type == UnitType::Destroyer;
}

}  // namespace

// A type beyond the four queues is dropped silently.
void BattleModule::AddQueueUnit(UnitInvolveType type, const RuntimeInvolveData& data) {
    if (std::size_t(type) < _arrivalQueues.size()) QueueOf(type).push_back(data);
}

bool BattleModule::HasReadyEntry(UnitInvolveType type) {
    return std::ranges::any_of(QueueOf(type), [this](const RuntimeInvolveData& entry) { return IsReady(entry); });
}

void BattleModule::CheckUnitChange() {
    if (std::ranges::all_of(_arrivalQueues, &ArrivalQueue::empty)) return;

    // Indexed by the ship's role, so the numeric order of the roles has to match the names bound
    // below. A ship that has not appeared yet takes no seat.
    std::array<int, std::tuple_size_v<decltype(_arrivalQueues)>> onField{};
    for (const IUnit* unit : _unitContainer) {
        if (!unit->AsShip() || !unit->UnitInfo()->IsAppear) continue;
        const auto role = std::size_t(unit->AsShip()->UnitInfo()->ShipBattleAbility->type);
        if (role < onField.size()) ++onField[role];
    }
    const auto [attackers, defenders, reinforcements, lateArrivals] = onField;

    const auto logFailure = [this](std::string_view check, const std::exception& error) {
        CommonUtility::Debug::LogErrorFormat("{0} ERROR {1} :: {2}", _elapsedFrames, check, error.what());
    };
    // Each side has its own try block, so a failure among the attackers is logged and the
    // defenders still get their turn.
    try {
        CheckAttackerUnitSpace(std::max(0, MAX_ONE_SIDE - attackers));
    } catch (const std::exception& error) {
        logFailure("CheckAttackerUnitSpace", error);
    }
    try {
        CheckDefenderUnitSpace(std::max(0, MAX_ONE_SIDE - defenders - reinforcements - lateArrivals), defenders,
                               reinforcements, lateArrivals);
    } catch (const std::exception& error) {
        logFailure("CheckDefenderUnitSpace", error);
    }
}

void BattleModule::CheckAttackerUnitSpace(int canFillAmount) {
    if (canFillAmount == 0 || !HasReadyEntry(UnitInvolveType::Attacker)) return;
    const auto* const points = SupportPointsOf(CampType::Attacker);
    if (!points) return;

    ArrivalQueue& queue = QueueOf(UnitInvolveType::Attacker);
    const auto readyDestroyers =
        std::ranges::count_if(queue, [this](const auto& entry) { return IsReady(entry) && IsDestroyerEntry(entry); });
    // The shuffle draws even if the head of the queue then has to wait.
    ChooseSupportPoints(*points, int(readyDestroyers), canFillAmount);

    // Strictly first come, first served: a head that is not ready holds back ready ships behind
    // it.
    for (int seat = 0; seat < canFillAmount && !queue.empty() && IsReady(queue.front()); ++seat) {
        const RuntimeInvolveData entry = queue.front();
        const std::optional<SupportPointData> point = TakeSupportPoint(entry);
        // Destroyers further back can use up the estimate. With 20 seats and 14 ready destroyers
        // behind eight other ships, only 7 points are laid out for the others, so the eighth finds
        // none and stays queued for a later call.
        if (!point) return;
        queue.erase(queue.begin());
        SendAppearEvent(entry, *point);
    }
}

void BattleModule::CheckDefenderUnitSpace(int canFillAmount, int defenderCount, int reinforceCount, int runtimeCount) {
    using enum UnitInvolveType;
    if (canFillAmount == 0 || !(HasReadyEntry(Defender) || HasReadyEntry(Reinforce) || HasReadyEntry(RuntimeInvolve)))
        return;
    const auto* const points = SupportPointsOf(CampType::Defender);
    if (!points) return;

    int defenderMax = 0, defenderQuota = 0, reinforceQuota = 0, runtimeQuota = 0;
    CheckFillAmountAction(MAX_ONE_SIDE, defenderCount, reinforceCount, runtimeCount, defenderMax, defenderQuota,
                          reinforceQuota, runtimeQuota);
    // Caps what the defender's own ships may inherit. With a maximum of 40 and a quota of 30 this
    // is 10; if the other two groups leave 6 and 8 seats, only 10 of those 14 are passed on.
    const int beyondDefenderQuota = defenderMax - defenderQuota;

    _defenderNextJoin.clear();
    // A copy that all four passes draw down; the full number is still needed to choose the points.
    int freeSeats = canFillAmount;
    HandleEachDefenderSpace(defenderQuota, defenderCount, Defender, freeSeats);
    HandleEachDefenderSpace(reinforceQuota, reinforceCount, Reinforce, freeSeats);
    HandleEachDefenderSpace(runtimeQuota, runtimeCount, RuntimeInvolve, freeSeats);
    // What the others leave of their quotas goes to the defender's own ships.
    int leftOver = std::min(WrappingSum(reinforceQuota, runtimeQuota), beyondDefenderQuota);
    HandleEachDefenderSpace(leftOver, 0, Defender, freeSeats);

    // The destroyers are counted among the admitted ships only, so at least as many other points
    // are laid out as other ships were admitted, and value() below finds one each time.
    ChooseSupportPoints(*points, int(std::ranges::count_if(_defenderNextJoin, IsDestroyerEntry)), canFillAmount);
    for (const RuntimeInvolveData& entry : _defenderNextJoin) SendAppearEvent(entry, TakeSupportPoint(entry).value());

    if (QueueOf(Defender).size() < MAX_CREATE_DEFENDER_COUNT)
        EventSystem().SendEvent(RequestNextDefenderUnit::Allocate(Context(), MAX_CREATE_DEFENDER_COUNT), true);
}

// Admits ships from the head of one queue until the quota, the seats or the ready entries run out.
// On return quota holds what is left: a quota of 20 with 17 in use becomes 3, and admitting two
// leaves 1. It turns negative if more are in use than allowed, which admits nobody and lowers the
// sum of the leftovers.
void BattleModule::HandleEachDefenderSpace(int& quota, int usedCount, UnitInvolveType type, int& canFillAmount) {
    ArrivalQueue& queue = QueueOf(type);
    auto waiting = queue.begin();
    quota = WrappingSum(quota, -usedCount);  // the input of a battle can make it any number
    for (; quota > 0 && canFillAmount > 0 && waiting != queue.end() && IsReady(*waiting); ++waiting) {
        --quota;
        --canFillAmount;
        _defenderNextJoin.push_back(*waiting);
    }
    queue.erase(queue.begin(), waiting);
}

// Null if no points are set, the camp has no entry or its list is empty; the callers then leave
// their queues untouched.
const std::vector<SupportPointData>* BattleModule::SupportPointsOf(CampType camp) const {
    if (!_campSupportPoints) return nullptr;
    const auto found = _campSupportPoints->find(camp);
    return found == _campSupportPoints->end() || found->second.empty() ? nullptr : &found->second;
}

void BattleModule::ChooseSupportPoints(const std::vector<SupportPointData>& points, int destroyerCount,
                                       int canFillAmount) {
    const auto pointAt = [&points](int place) {
        // Even the smallest choice reaches place 9, so a camp needs at least ten points, and
        // fifteen once a larger set is chosen.
        if (place >= std::ssize(points))
            throw std::out_of_range(Core::Format("The camp has only {0} support points", points.size()));
        return points[place];
    };

    const int destroyerPoints =
        destroyerCount <= FewSupportPoints ? FewSupportPoints : SupportPointCount - FirstDestroyerPoint;
    _dsResult.clear();
    for (int place = 0; place < destroyerPoints; ++place) _dsResult.push_back(pointAt(FirstDestroyerPoint + place));

    const int others = canFillAmount - destroyerCount;
    // Eight others get 15 points, and 20 get 20, where places 0 to 4 occur twice. A negative count
    // gives the smallest set.
    const int otherPoints = others <= FewSupportPoints ? FewSupportPoints : std::max(others, SupportPointCount);
    _supportResult.clear();
    for (int place = 0; place < otherPoints; ++place) _supportResult.push_back(pointAt(place % SupportPointCount));
    // Seven points cost six draws and fifteen cost fourteen, so the sizes above also shift every
    // later draw.
    Shuffle(_supportResult);
}

std::optional<SupportPointData> BattleModule::TakeSupportPoint(const RuntimeInvolveData& entry) {
    // A destroyer costs a draw and leaves its point in the supply; any other ship uses its point
    // up without drawing.
    if (IsDestroyerEntry(entry)) return _dsResult[_Random.Next(int(_dsResult.size()))];
    if (_supportResult.empty()) return {};
    const SupportPointData point = _supportResult.front();
    _supportResult.erase(_supportResult.begin());
    return point;
}

void BattleModule::SendAppearEvent(const RuntimeInvolveData& entry, const SupportPointData& point) {
    // A draw of 0.75 moves the ship by 1. X is drawn before Z.
    const auto drawOffset = [this] { return _Random.NextFloatNonZero() * 4.0f - 2.0f; };
    Vector3 position = point.position;
    position.SetX(position.x() + drawOffset());
    position.SetZ(position.z() + drawOffset());
    // Stored before sending, because the event itself is given only the serial index.
    Context().lastArrival = {position, point.eulerAngles};
    EventSystem().SendEvent(UnitActionEvent::Allocate(Context(), entry.serialIdx), true);
}

}  // namespace GameLogic
