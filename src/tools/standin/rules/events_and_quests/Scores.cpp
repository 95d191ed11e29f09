/*
 * Turns one reported deed into all the counts that it touches: the counters behind the conditions,
 * the player's statistics and his short profile. ReportDeed passes the deed to the activities
 * first and then to CountEverywhere, which picks the counters by the kind of deed. Tally raises
 * each of them by the same amount and tells them apart by type, as an enum value and the two kinds
 * of member pointer each have their own Add.
 */
#include "tools/standin/rules/events_and_quests/Scores.h"

#include <array>

#include "core/config/ConstantDefine.h"
#include "core/types/Saturate.h"
#include "events_and_quests/conditions/ConditionTypes.h"
#include "protocol/messages/Session.h"
#include "tools/standin/Rules.h"
#include "tools/standin/rules/events_and_quests/Conditions.h"
#include "tools/standin/rules/store/Offers.h"

namespace Standin {

namespace {

/// Adds one deed to the counters that it is given.
class Tally {
public:
    Tally(Player& player, int what, std::int64_t times) : _player(player), _what(what), _times(times) {}

    /// Conditions may ask for a certain thing or for any.
    void Add(EConditionType type) {
        CountDeed(_player, type, _what, _times);
        // Five deeds on thing 3 add 5 under 3 and 5 under 0. For a deed without a thing the two
        // are one counter, and a second call would count it twice.
        if (_what != 0) CountDeed(_player, type, 0, _times);
    }
    template <class Whole>
    void Add(Protocol::Field<Whole> Wire::StatisticsData::*counter) {
        using Statistics = Wire::MSG_GS2CL_QUERY_STATISTICS_RESPONSE;
        // The notice gets a fresh record in which only this counter is set, and to its new total,
        // not to the increase.
        Wire::MSG_GS2CL_UPDATE_STATISTICS_NOTIFY notice;
        notice.statisticsData = std::make_shared<Wire::StatisticsData>();
        *notice.statisticsData.*counter = Raise(*_player.Kept<Statistics>().statisticsData.*counter);
        _player.NotifyOnceLoaded<Statistics>(notice);
    }
    template <class Whole>
    void Add(Protocol::Field<Whole> Wire::MSG_GS2CL_QUERY_PLAYER_MINI_RESPONSE::*counter) {
        // Raised only in the kept record; unlike the statistics, it sends no notice.
        Raise(_player.Kept<Wire::MSG_GS2CL_QUERY_PLAYER_MINI_RESPONSE>().*counter);
    }
    // Takes any mix of counters and raises them from left to right, the type of each choosing its
    // Add.
    void To(auto... counters) { (Add(counters), ...); }

private:
    template <class Whole>
    Whole Raise(Protocol::Field<Whole>& counter) const {
        // The sum is capped before it is cast to the counter's own type, so that a very large
        // count stops instead of wrapping round.
        counter = Whole(Core::Saturate(counter.Value() + _times));
        return counter;
    }

    Player& _player;
    const int _what;
    const std::int64_t _times;
};

void CountEverywhere(Tally tally, Deed deed, int what) {
    using enum EConditionType;
    using Data = Wire::StatisticsData;
    using Mini = Wire::MSG_GS2CL_QUERY_PLAYER_MINI_RESPONSE;
    // The order is that of the levels, since the level less one is the index.
    constexpr std::array killsByLevel{&Data::killL1Cyber, &Data::killL2Cyber, &Data::killL3Cyber, &Data::killL4Cyber,
                                      &Data::killL5Cyber};
    // The order has to match the item ids, which are counted from that of food.
    constexpr std::array goodsSent{&Mini::transactionFood, &Mini::transactionMetal, &Mini::transactionOil,
                                   &Mini::transactionUranium};
    switch (deed) {
        case Deed::Scout:
            return tally.To(eDetect, &Data::scout);
        case Deed::WinAttack:
            // All four outcomes of a battle raise battleCount, so it is the sum of wins and losses
            // in attack and defence.
            return tally.To(eAttack_Win_Total, &Data::attackwin, &Mini::attackWinCount, &Mini::battleCount);
        case Deed::LoseAttack:
            return tally.To(&Mini::attackLoseCount, &Mini::battleCount);
        case Deed::WinDefence:
            return tally.To(eDefence_Win_Total, &Data::defensewin, &Mini::defenceWinCount, &Mini::battleCount);
        case Deed::LoseDefence:
            return tally.To(&Mini::defenceLoseCount, &Mini::battleCount);
        case Deed::SinkShips:
            return tally.To(eShip_Type_Destroy_Total, &Data::sinkShip, &Mini::killedShipCount);
        case Deed::AttackAlien:
            return tally.To(eAttack_Alien_total, &Data::attackAlien);
        case Deed::DefeatAlien:
            // A level outside 1 to 5 has no counter of its own, but the general ones below still
            // count it.
            if (what >= 1 && what <= std::ssize(killsByLevel)) tally.Add(killsByLevel[std::size_t(what - 1)]);
            return tally.To(eDefeat_Alien, eDefeat_Alien_Level, &Mini::killAliensCount);
        case Deed::Gather:
            return tally.To(eCollect_Resource, &Mini::resourceCollention);
        case Deed::HelpMember:
            return tally.To(eGuild_Help, &Mini::guildHelpCount);
        case Deed::Donate:
            return tally.To(eDonate_Guild_Tech, &Data::guildDonate);
        case Deed::BuildShips:
            return tally.To(eProduce_Ship, eProduce_Ship_Type_Total, &Data::produceShip);
        case Deed::LoseShips:
            return tally.To(&Mini::beKilledShipCount);
        case Deed::DamageShips:
            return tally.To(&Mini::beDamagedShipCount);
        case Deed::RepairShips:
            return tally.To(&Mini::repairShipCount);
        case Deed::SendGoods:
            // The item id less that of food is the index, so two above food counts as oil. An id
            // outside the four goods makes `at` throw.
            return tally.To(goodsSent.at(std::size_t(what - ConstantDefine::FoodItemId)));
        case Deed::ClearStage:
            return tally.To(eFinish_PVE_Times);
        case Deed::TradeAtPort:
            return tally.To(ePort_Exchange);
        case Deed::SpendGold:
            return tally.To(eSpend_Gold);
        case Deed::BuyPackage:
            return tally.To(eCash_Purchase, &Data::purchaseCount);
    }
}

}  // namespace

void ReportDeed(Player& player, Deed deed, int what, std::int64_t times) {
    // Nothing done is nothing to report, and a negative number would lower the counters.
    if (times <= 0) return;
    ScoreInActivities(player, deed, Core::Saturate(times));
    CountEverywhere(Tally(player, what, Core::Saturate(times)), deed, what);
}

}  // namespace Standin
