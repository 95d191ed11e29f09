/*
 * Follows a troop's way over the map and works out where it is at a given moment. A notice creates
 * the march, and later ones come through RefreshMarch, which hands the fields to UpdateMarch. The
 * shown place is not stored but interpolated from a base point and its time towards the end and
 * the arrival. RefreshMarch moves that base when the way changes, so the march goes on from where
 * it was seen instead of jumping back.
 */
#include "world/marches/March.h"

#include <algorithm>
#include <array>

#include "engine/device/Random.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/WorldMap.h"
#include "services/time/TimeManager.h"
#include "tables/ships/ShipSettings.h"
#include "world/map/SyncFields.h"

namespace {

/// From so many stacks of ships on, a march shows one more icon.
constexpr std::array StacksForIcon{1, 2, 3, 4, 5, 6, 11, 21, 41};
constexpr int ScoutIcon = 4, FreighterIcon = 5;

}  // namespace

March::March(const Notice& msg, MarchRelation relation, std::int64_t updateTime)
    : ID(msg.areaObjId), Relation(relation), UpdateTime(updateTime) {
    // Update leaves the ids of the ends alone, so they are set here once.
    if (msg.startPoint) StartPos.AreaObjID = msg.startPoint->id;
    if (msg.destination) EndPos.AreaObjID = msg.destination->id;
    UpdateMarch(msg);
    // The base needs the start time and place that UpdateMarch has just taken.
    _preTime = StartTime();
    _prePos = Start3DPos();
}

// Builds a march without a notice, starting now and with five random icons.
March::March(std::uint64_t id, int startX, int startY, int endX, int endY, int seconds, MarchRelation relation)
    : ID(id), Relation(relation), Duration(seconds), ShipTypeList(5), _startTime(-Sync::SecondsUntil(0)) {
    StartPos.PosX = startX;
    StartPos.PosY = startY;
    EndPos.PosX = endX;
    EndPos.PosY = endY;
    for (int& icon : ShipTypeList) icon = Engine::Service<Engine::Random>().Between(1, 5);
    _preTime = StartTime();
    _prePos = Start3DPos();
}

void March::UpdateMarch(const Notice& msg) {
    HOTFIX(UpdateMarch, msg);
    Sync::Take(msg.type, TroopType);
    // The type has to be taken before this, since the icons depend on it. A notice without troops
    // keeps the old list and icons.
    if (!msg.subTroops.empty()) {
        TroopList = msg.subTroops;
        ChooseShipIcons();
    }
    if (msg.startPoint) StartPos.Update(*msg.startPoint);
    if (msg.destination) EndPos.Update(*msg.destination);
    Sync::TakeTime(msg.startTimeOffset, _startTime);
    Sync::Take(msg.duration, Duration);
    Sync::Take(msg.truncation, Truncation);
}

void March::ChooseShipIcons() {
    ShipTypeList.clear();
    if (TroopType == ETroopType::eGATHER_RESOURCE || TroopType == ETroopType::eTRANSPORT_RESOURCE)
        return ShipTypeList.push_back(FreighterIcon);
    if (TroopType == ETroopType::eSCOUT) return ShipTypeList.push_back(ScoutIcon);

    std::vector<const Wire::ShipInfo*> stacks;
    for (const auto& troop : TroopList)
        if (troop->member)
            for (const auto& stack : troop->member->fleet) stacks.push_back(stack.get());
    std::ranges::stable_sort(stacks, {}, [](const Wire::ShipInfo* stack) {
        // The product of id and count orders the stacks, smallest first. Unsigned arithmetic makes
        // an overflow defined, but a huge product can turn negative and sort to the front.
        return std::int32_t(std::uint32_t(stack->nShipId) * std::uint32_t(stack->nCount));  // wraps
    });
    // Counts the thresholds reached: 8 stacks reach 1 to 6 and give 6 icons, 11 give 7, and 41 or
    // more give 9. The count never exceeds the number of stacks, so this only shortens the list.
    stacks.resize(std::size_t(std::ranges::upper_bound(StacksForIcon, std::ssize(stacks)) - StacksForIcon.begin()));
    for (const Wire::ShipInfo* const stack : stacks)
        if (const auto* const ship = TableManager::ShipSettings::Get(stack->nShipId))
            ShipTypeList.push_back(int(ship->Type) - 1);
}

void March::RefreshMarch(const Notice& msg) {
    HOTFIX(RefreshMarch, msg);
    constexpr std::int64_t Recently = 2;  // seconds
    const auto way = [this] { return std::tuple(Start3DPos(), End3DPos(), _startTime, ArrivalTime()); };
    const auto before = way();
    // Has to be read before UpdateMarch overwrites the way.
    const Engine::Vector3 place = NowPosition(0);
    UpdateMarch(msg);
    if (way() == before) return;
    // A new start more than 2 seconds back is drawn from its real start and time; a fresher one
    // goes on from the present place.
    const bool isOldNews = _startTime != std::get<2>(before) && -Sync::SecondsUntil(_startTime) > Recently;
    _prePos = isOldNews ? Start3DPos() : place;
    _preTime = isOldNews ? StartTime() : Sync::Now();
}

Core::DateTime March::StartTime() const {
    HOTFIX(StartTime);
    return Utility::Time::TimeManager::ToDateTime(_startTime);
}

Core::DateTime March::EndTime() const {
    HOTFIX(EndTime);
    return Utility::Time::TimeManager::ToDateTime(ArrivalTime());
}

std::int64_t March::RemindTime() const {
    HOTFIX(RemindTime);
    return std::max<std::int64_t>(Sync::SecondsUntil(ArrivalTime()), 0);
}

Engine::Vector3 March::Start3DPos() const {
    HOTFIX(Start3DPos);
    return Get3DPosition(StartPos.PosX, StartPos.PosY, StartPos.OffsetX, StartPos.OffsetY, 1);
}

Engine::Vector3 March::End3DPos() const {
    HOTFIX(End3DPos);
    return Get3DPosition(EndPos.PosX, EndPos.PosY, EndPos.OffsetX, EndPos.OffsetY, 1);
}

const LineConverttoRectangleClass::Line& March::Line() const {
    if (!_line) _line = {{StartPos.X(), StartPos.Y()}, {EndPos.X(), EndPos.Y()}};
    return *_line;
}

// Gives the centre of a ship that stays within the way. On a length of 10 a ship of 2 moves from 1
// to 9, and is at 5 halfway through the time.
Engine::Vector3 March::NowPosition(float shipSize) const {
    HOTFIX(NowPosition, shipSize);
    const Engine::Vector3 way = End3DPos() - _prePos;
    const float length = Length(way);
    // A way no longer than the ship shows it in the middle; this also keeps a length of 0 from
    // being divided by.
    if (!(shipSize < length)) return _prePos + way * 0.5f;
    const double seconds = (EndTime() - _preTime).TotalSeconds();
    const float done = seconds > 0 ? std::min(float((Sync::Now() - _preTime).TotalSeconds() / seconds), 1.f) : 1;
    const float ship = shipSize / length;
    return _prePos + way * (ship * 0.5f + done * (1 - ship));
}

// Averages over the whole way, whatever base RefreshMarch has set.
float March::Speed() const {
    HOTFIX(Speed);
    const std::int64_t seconds = ArrivalTime() - _startTime;
    return seconds > 0 ? Length(End3DPos() - Start3DPos()) / float(seconds) : 0;
}

const Wire::AreaTroopInfo* March::FirstTroopOf(const std::string& name) const {
    for (const auto& troop : TroopList)
        if (troop->playerName == name) return troop.get();
    return nullptr;
}

int March::GetSelfTroopID(const std::string& selfName) const {
    HOTFIX(GetSelfTroopID, selfName);
    const auto* const troop = FirstTroopOf(selfName);
    return troop ? troop->troopId.Value() : 0;
}

// Looks only at the player's first troop, while IsInMarch looks at all: with troops 3 and 7 of one
// name, asking for 7 gives false here and true there.
bool March::ContainsTroopID(const std::string& selfName, int troopID) const {
    HOTFIX(ContainsTroopID, selfName, troopID);
    const auto* const troop = FirstTroopOf(selfName);
    return troop && troop->troopId == troopID;
}

bool March::IsInMarch(const std::string& name, int troopID) const {
    HOTFIX(IsInMarch, name, troopID);
    return std::ranges::any_of(
        TroopList, [&](const auto& troop) { return troop->playerName == name && troop->troopId == troopID; });
}

bool March::IsAttackType(ETroopType type, bool scout) {
    HOTFIX_STATIC(March, IsAttackType, type, scout);
    using enum ETroopType;
    return type == eATTACK_PLAYER || type == eRALLY_ATTACK_PLAYER || type == eATTACK_GUILD_BUILDING ||
           (type == eSCOUT && scout);
}

// Returns the centre of a square with its lowest corner at x and y; the map's y becomes the third
// axis. Tile 5 with size 1 and no offset gives 5.5.
Engine::Vector3 March::Get3DPosition(int x, int y, float offsetX, float offsetY, int size) {
    HOTFIX_STATIC(March, Get3DPosition, x, y, offsetX, offsetY, size);
    return {float(x) + offsetX + float(size) * 0.5f, 0, float(y) + offsetY + float(size) * 0.5f};
}
