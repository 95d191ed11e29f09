/*
 * These modules run the robot's life in an alliance: joining or founding one, leaving it, moving
 * next to the leader, and trading help, gifts and resources. Most of them read the alliance's
 * state, send a request and return, leaving the next step to a later run. Joining is different, as
 * its request is answered by an event, and the handler that receives it sends the request to join
 * or to found. Steps that need something first, such as map data or gold, ask for it and try again
 * in a later run.
 */
#include "tools/robots/world/GuildModules.h"

#include <ranges>

#include "alliance/GuildAnswerEvents.h"
#include "alliance/model/GuildGiftInfo.h"
#include "alliance/model/HelpInfo.h"
#include "alliance/system/GuildSystem.h"
#include "core/config/ConstantDefine.h"
#include "core/log/Debug.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/GuildEvents.h"
#include "items/ItemSystem.h"
#include "items/MaterialCheck.h"
#include "jobs/schedules/ScheduleSystem.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/HomeBase.h"
#include "protocol/messages/Records.h"
#include "protocol/messages/Store.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/items/ItemSettings.h"
#include "tools/robots/panel/RobotSettings.h"
#include "tools/robots/world/MarchSteps.h"
#include "world/fleets/FleetSystem.h"
#include "world/sync/WorldMapSystem.h"

using namespace MarchSteps;

namespace {

constexpr int SearchLanguage = 10002, Relocator = ConstantDefine::TeleportItemId, CargoOfEach = 100, GiftsInATurn = 2;
// The search makes 49 rings, and the last reaches 196 cells from the leader, because the limit is
// a multiple of the width.
constexpr int RingWidth = 4, FarthestRing = 196;
constexpr float NearEnough = 50;

std::vector<GuildMemberInfo::Member> OtherMembers(const DetailGuildInfo& guild, const PlayerSystem& player) {
    // A copy, so that removing the robot leaves the alliance's own list unchanged.
    std::vector<GuildMemberInfo::Member> others = guild.MembersInfo().MemberList;
    std::erase_if(others, [&](const auto& member) { return member->u64PlayerId == player.PlayerId().Value(); });
    return others;
}

}  // namespace

// Joining and leaving.

bool GuildJoinModule::Act(const RobotModuleConfig& config) {
    auto& guild = Get<GuildSystem>();
    if (HomeOf(*_manager).k == 0 || guild.IsJoinGuild()) return false;
    _targetGuildName = config.setting->joinTargetGuild;
    // In both branches the listener is registered before the request goes out, so that even an
    // immediate answer finds it. The name is kept in a field because the search handler compares
    // it later.
    if (_targetGuildName.empty()) {
        Await(&GuildJoinModule::OnRecvRandomGuildResponseEvent);
        guild.RequestRandomGuild();
    } else {
        Await(&GuildJoinModule::OnRecvSearchGuildResponseEvent);
        guild.RequestSearchGuilds(_targetGuildName, SearchLanguage);
    }
    return true;
}

template <class Event>
void GuildJoinModule::Await(void (GuildJoinModule::*handler)(const Event&)) {
    // The bus drops the listener with its owner, and so with the robot's subsystems.
    auto& guild = Get<GuildSystem>();
    // The lambda is built before its registration exists. Both therefore share this cell, which
    // the last line of the method fills. The counted reference to the module keeps it alive while
    // the listener waits.
    const auto listener = std::make_shared<CommonUtility::EventSystem::EventListener*>();
    const auto hearOnce = [self = Utility::MemoryManagement::Counted(this), handler, listener](const Event& event) {
        // Emptying the cell first makes the handler run once: a second event, or one raised while
        // the handler is working, finds null and is ignored.
        if (auto* const registered = std::exchange(*listener, nullptr)) {
            registered->Unregister();
            (self.Get()->*handler)(event);
        }
    };
    *listener = guild.usedEventSystem().RegisterListenerWithObject<Event>(hearOnce, &guild).Get();
}

void GuildJoinModule::OnRecvSearchGuildResponseEvent(const SearchGuildEvent& event) {
    using enum EGuildResultSearch;
    // An unknown result is accepted as long as it brings a list. Any other failure ends the
    // attempt, with no fall back to a random alliance.
    if ((event.SearchResult != eGRS_Unknown && event.SearchResult != eGRS_Success) || event.GuildList.empty()) return;
    const auto named =
        std::ranges::find_if(event.GuildList, [this](const auto& guild) { return guild->Name == _targetGuildName; });
    // An exact match wins over the order of the answer: a search for "Sea" that returns "Seahawk"
    // and "Sea" joins the second. Without an exact match the first one is taken.
    Get<GuildSystem>().RequestJoinGuild((named == event.GuildList.end() ? event.GuildList.front() : *named)->GuildId);
}

void GuildJoinModule::OnRecvRandomGuildResponseEvent(const RandomGuildResponseEvent& event) {
    auto& guild = Get<GuildSystem>();
    // Time has passed since the request, and the robot may have joined an alliance in between.
    if (guild.IsJoinGuild() || event.SearchResult != EGuildResultSearch::eGRS_Success) return;
    for (const auto& offer : event.GuildList)
        if (!offer->IsVerify && offer->KingdomId == HomeOf(*_manager).k && offer->MemberCount < offer->MaxMemberCount)
            return guild.RequestJoinGuild(offer->GuildId);
    // Reached when no offer fits, also when the list is empty.
    TryCreateGuild();
}

void GuildJoinModule::TryCreateGuild() {
    const auto& player = Get<PlayerSystem>();
    const int price = TableManager::ParameterSettings::SingleSetting().CreatGuildRequirement;
    // Asks for the full price, not the difference, and founds nothing yet. A later run has to come
    // back here with the gold in hand.
    if (player.Gold().Value() < price) return Command(Core::Format("pm addattr gold {0}", price));
    // The zeros guarantee at least four characters, without which the subtraction below would wrap
    // around and substr would throw. Player 7 gets "0007", player 12345 gets "2345".
    const std::string id = "000" + std::to_string(player.PlayerId().Value());
    GuildInfo wish;
    wish.Name = player.PlayerName().Value();
    wish.ShortName = id.substr(id.size() - 4);
    wish.Bulletin = "Robot Create";
    Get<GuildSystem>().RequestCreateGuild(wish);
}

bool GuildLeaveModule::Act(const RobotModuleConfig&) {
    auto& guilds = Get<GuildSystem>();
    const DetailGuildInfo* const guild = guilds.GuildInfo();
    // A leader may go only when he is the last member. Anyone else may leave at any time.
    if (!guild || (guild->MemberCount != 1 && guild->MembersInfo().IsLeader(Get<PlayerSystem>().PlayerId().Value())))
        return false;
    guilds.RequestLevelGuild();
    return true;
}

// Moving.

bool GuildFlyToLeaderModule::Act(const RobotModuleConfig&) {
    const WorldMapPosition home = HomeOf(*_manager);
    const DetailGuildInfo* const guild = Get<GuildSystem>().GuildInfo();
    if (home.k == 0 || !guild || !HandleTroops(*_manager).empty()) return false;
    const auto others = OtherMembers(*guild, Get<PlayerSystem>());
    const auto found = std::ranges::find_if(
        others, [guild](const auto& member) { return guild->MembersInfo().IsLeader(member->u64PlayerId); });
    // The robot itself is not among the others, so a robot that leads the alliance stops here.
    if (found == others.end()) return false;
    const WorldMapPosition leader((*found)->nKingdomId, (*found)->positionX, (*found)->positionY);
    if (leader.Distance(home) < NearEnough) return false;

    auto& map = Get<WorldMapSystem>();
    // Cells can be judged only once the map around the leader is loaded. This run asks for it, and
    // a later one looks for a place.
    if (!map.WorldMapInfo().IsInViewPort(leader.x, leader.y)) {
        map.RequestWorldMapData(leader);
        return true;
    }
    const auto place = GetAvilableTarget(leader, home, map.WorldMapInfo().MapLength(),
                                         [&map](int x, int y) { return map.CheckTargetPositionCanPlaceCapital(x, y); });
    if (!place) {
        CommonUtility::Debug::LogWarningFormat("not found place, leader {0},{1}", leader.x, leader.y);
        return false;
    }
    const TableManager::ItemSetting* const relocator = TableManager::ItemSettings::Get(Relocator);
    // A missing table row counts as a price of 0. When the gold does not suffice, the run still
    // counts as used and the move is tried again later.
    if (!AffordOrAskGold(relocator ? relocator->GoldValuation : 0)) return true;
    const auto target = std::make_shared<Wire::Parameters>();
    target->iParams = {place->x, place->y};
    Get<ItemSystem>().AskBuyAndUseItemByItemID(Relocator, 1, target);
    return true;
}

std::optional<WorldMapPosition> GuildFlyToLeaderModule::GetAvilableTarget(
    WorldMapPosition leader, WorldMapPosition home, int mapLength, const std::function<bool(int x, int y)>& isFree) {
    struct Span {
        // The default range is empty, so the first square is tested in full.
        int first = 0, last = -1;
        bool Holds(int cell) const { return cell >= first && cell <= last; }
    };
    const auto around = [mapLength](int middle, int off) {
        // Clips the square to the map. For middle 10 and length 20, an offset of 4 gives 6 to 14
        // and one of 12 gives 1 to 20.
        return Span{middle < off ? 1 : middle - off, std::min(middle + off, mapLength)};
    };
    // Each square holds the one before, but for its cells at 0, to which no later one comes back.
    Span testedColumns, testedRows;
    // Within a ring the first free cell in row order wins, not the closest. With everything free
    // around a leader at 100,100 the result is 96,96.
    for (int off = RingWidth; off <= FarthestRing; off += RingWidth) {
        const Span columns = around(leader.x, off), rows = around(leader.y, off);
        for (int y = rows.first; y <= rows.last; ++y)
            for (int x = columns.first; x <= columns.last; ++x) {
                // Jumps over the columns already tested in this row. With the leader at 100, the
                // second square's row 100 tests 92 to 95, skips from 96 to 104 and goes on with
                // 105 to 108.
                if (testedRows.Holds(y) && testedColumns.Holds(x))
                    x = testedColumns.last;
                else if ((x != home.x || y != home.y) && isFree(x, y))
                    return WorldMapPosition(leader.k, x, y);
            }
        testedColumns = columns;
        testedRows = rows;
    }
    return std::nullopt;
}

// Everyday services.

bool GuildHelpModule::Act(const RobotModuleConfig&) {
    // The name follows the service being tried, so after a false result it is that of the last one
    // reached.
    _moduleName = "AskGuildHelp";
    auto& guild = Get<GuildSystem>();
    if (!guild.IsJoinGuild() || !guild.HelpInfo()) return false;
    for (const EScheduleType type : {EScheduleType::eResearch, EScheduleType::eCity_Building_Work}) {
        const auto job = Get<ScheduleSystem>().TryGetScheduleByType(type);
        // A job that cannot ask for help does not block the other one. Helping others comes only
        // when neither can ask.
        if (!job || !job->GuildHelp) continue;
        guild.RequestRegisterGuildHelp(job->UId);
        return true;
    }
    _moduleName = "SendGuildHelp";
    if (guild.HelpInfo()->GetHelpCount() < 1) return false;
    guild.RequestDoHelp();
    return true;
}

bool GuildGiftModule::Act(const RobotModuleConfig&) {
    auto& guild = Get<GuildSystem>();
    GuildGiftInfo* const all = guild.IsJoinGuild() ? guild.GuildGiftInfo() : nullptr;
    std::vector<GuildGiftInfo::Gift> gifts;
    if (all) all->GetGiftList(gifts);
    std::ranges::sort(gifts, {}, [](const auto& gift) { return gift->deadline.Value(); });
    for (const GuildGiftInfo::Gift& gift : gifts | std::views::take(GiftsInATurn)) {
        if (gift->state == EGuildGiftState::eReward) {
            // The clear request takes no gift as an argument, so the mark must be set before it
            // and is dropped after it.
            all->AddFakeClear(gift->index);
            guild.RequestClearFakeGuildGift();
            all->RemoveAllFakeClearData();
        } else if (gift->state == EGuildGiftState::eNotRewarded) {
            guild.RequestGuildReward(gift->index);
            // Neither branch handles this state, so the gift is not asked for again while it
            // lasts.
            gift->state = EGuildGiftState::eUnknown;
        }
    }
    // Having gifts counts as acting, even if neither of the two was in a state to be handled.
    return !gifts.empty();
}

bool GuildTransportModule::Act(const RobotModuleConfig&) {
    auto& guilds = Get<GuildSystem>();
    const DetailGuildInfo* const guild = guilds.GuildInfo();
    if (!guild || !HasFreeMarch(*_manager)) return false;
    if (guild->MemberCount == 1) {
        guilds.RequestLevelGuild();
        return true;
    }
    const auto& player = Get<PlayerSystem>();
    const auto others = OtherMembers(*guild, player);
    // The member count and the member list are separate data, so the list can be empty although
    // the count is not 1.
    if (others.empty()) return false;
    const Wire::GuildMemberData& member = *PickFrom(others);
    std::vector<std::pair<int, int>> cargo;
    for (const ECurrencyType type :
         {ECurrencyType::eFood, ECurrencyType::eMetal, ECurrencyType::eOil, ECurrencyType::eUranium})
        if (MaterialCheck::ResourceOf(player, EItemType(type)) > CargoOfEach)
            cargo.emplace_back(int(type), CargoOfEach);
    Get<FleetSystem>().CreateTransport(member.areaObjectId, member.positionX, member.positionY, cargo);
    return true;
}
