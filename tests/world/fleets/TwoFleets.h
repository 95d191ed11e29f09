/*
 * Lets two clients give fleet orders against one server and checks that both sides keep the same
 * books. Order sends a request and settles both clients; FinishLeg then jumps the server's clock
 * to the end of the next leg, steps the world until rally battles are over and calls
 * ExpectAgreement, which compares troops, jobs, ships and power. Results of requests come in
 * through server.onResult, and Refusal hands out the last failure and clears it.
 */
#pragma once

#include "jobs/schedules/ScheduleSystem.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/HomeBase.h"
#include "protocol/messages/Mail.h"
#include "ships/ShipSystem.h"
#include "social/TwoWriters.h"
#include "tools/standin/Rules.h"
#include "tools/standin/rules/base/City.h"
#include "tools/standin/rules/social/Mail.h"
#include "tools/standin/rules/world/Troops.h"
#include "world/fleets/FleetSystem.h"
#include "world/fleets/Troop.h"
#include "world/rallies/RallySystem.h"

namespace Standin {

/// Ann, Bob and Cid with capitals some sixty tiles apart, which a destroyer sails in about twenty seconds. Each has 20
/// submarines and destroyers and 10 carriers and battleships; Ann and Bob have an Information Centre.
class TwoFleets : public TwoWriters {
protected:
    static constexpr int Submarine = 101, Destroyer = 201, Carrier = 301, Battleship = 401, Worker = 501;
    static constexpr int Food = 21, Metal = 22, InformationCenter = 10004, CenterSpace = 5;

    void SetUp() override {
        Kingdom& kingdom = Kingdom::Of(server);
        for (int index = 0; Player* const player : {&Ann(), &Bob(), &Cid()}) {
            // Indexes 0, 1 and 2 ask for places near (200, 200), (260, 200) and (200, 260).
            const Square place = kingdom.FreePlaceNear({200 + 60 * (index % 2), 200 + 60 * (index / 2), 2});
            kingdom.MoveCapital(*player, place.x, place.y, ETeleportResaon::eTELEPORT_REASON_NONE);
            // Cid comes third and leaves the loop here, with a capital but without the building.
            if (++index == 3) break;
            BuildingOn(*player, CenterSpace)->id = InformationCenter;
            BuildingOn(*player, CenterSpace)->level = 3;
        }
        server.onResult = [this](auto&, EErrorCode result) {
            // A success is not stored, so it cannot hide an earlier failure that the test has yet
            // to ask for.
            if (result != EErrorCode::eEC_Success) _refusal = result;
        };
        TwoWriters::SetUp();
        // Drops whatever was refused during the set-up, so that a test hears only of its own
        // requests.
        Refusal();
    }

    static FleetSystem& Fleets() { return Get<FleetSystem>(); }
    static Target CapitalOf(Player& player) { return *Target::CapitalOf(player); }
    static Fleet FleetOf(std::initializer_list<FleetShip> stacks) {
        Fleet fleet;
        // The stacks fill the list from its front and must not outnumber its places; the rest stay
        // as a new Fleet has them.
        std::ranges::copy(stacks, fleet.ShipList.begin());
        return fleet;
    }
    /// Puts it onto the map, some thirty tiles from Ann.
    template <class Object>
    Target Place(Object object) {
        const Square place = Kingdom::Of(server).FreePlaceNear({230, 210, 4});
        // The object is a copy, so the caller's own keeps its position; the place has to be set
        // before Add puts it onto the map.
        object.positionX = place.x;
        object.positionY = place.y;
        return *Target::Find(server, Kingdom::Of(server).Add(object).areaObjId);
    }
    Target PlaceFarm(int amount) {
        MapField farm;
        farm.tileId = 2103;
        farm.amount = amount;
        return Place(farm);
    }

    void Order(FleetSystem& fleets, ETroopType type, const Target& target, const Fleet& fleet, int parameter = 0) {
        // A fleet that counts no ships is sent as a null pointer, which is how a scout is ordered.
        fleets.CreateTroop(target.id, target.place.x, target.place.y, type,
                           fleet.GetShipCount() != 0 ? &fleet : nullptr, parameter);
        SettleBoth();
    }
    /// Of the last request that failed since the last call.
    EErrorCode Refusal() { return std::exchange(_refusal, EErrorCode::eEC_Success); }

    /// Lets the time pass until the next leg of any troop has ended.
    void FinishLeg() {
        std::optional<std::int64_t> next;
        // Troops of all owners count, natives and Cid included. With legs of 20 and 7 seconds
        // left, next becomes 7; it stays empty if nobody sails.
        for (const PlayerTroop& troop : TroopsWhere(server, [](auto& any) { return any.Leg() != nullptr; }))
            next = std::min(next.value_or(INT64_MAX), SecondsLeft(*troop.owner, *troop.Leg()));
        // This returns from FinishLeg only, so a loop around it needs ASSERT_NO_FATAL_FAILURE to
        // come to an end.
        ASSERT_TRUE(next) << "no troop is under way";
        // A leg that is already due may have zero seconds or less left; the clock still moves on
        // by one.
        server.Jump(std::chrono::seconds(std::max<std::int64_t>(*next, 1)));
        world.Step(0);
        // Only troops of a rally are waited for. Their battle may need many steps, and the limit
        // of 1000 keeps one that never ends from hanging the test.
        const auto isFighting = [](const PlayerTroop& troop) {
            return troop->rallyId != 0 &&
                   (troop->status == ETroopStatus::eBATTLE || troop->status == ETroopStatus::eWAITING_FOR_BATTLE);
        };
        for (int step = 0; step < 1000 && !TroopsWhere(server, isFighting).empty(); ++step) world.Step(0);
        SettleBoth();
        ExpectAgreement();
    }

    /// Null without any.
    static std::shared_ptr<::Troop> FirstTroop(FleetSystem& fleets = Fleets()) {
        const auto& troops = fleets.TroopGroupInst().TroopDict;
        return troops.empty() ? nullptr : troops.begin()->second;
    }
    static std::vector<std::shared_ptr<Wire::MailContent>> MailsOf(Player& player, EMailType type) {
        // A copy of the list, so that erasing the other types leaves the player's mailbox as it
        // is.
        auto mails = player.Kept<MailBox>().mails;
        std::erase_if(mails, [type](const auto& mail) { return mail->nMailType != type; });
        return mails;
    }

    /// Both clients know their troops, jobs, ships and power as the server does.
    void ExpectAgreement() {
        ExpectAgreement(Ann(), Fleets());
        ExpectAgreement(Bob(), bob.Get<FleetSystem>());
    }

private:
    static void ExpectAgreement(Player& player, FleetSystem& fleets) {
        SCOPED_TRACE(std::string(ProfileOf(player).Name));
        // Equal counts together with a lookup of each of the server's troops by id show that
        // neither side has a troop the other lacks.
        EXPECT_EQ(fleets.TroopGroupInst().TroopDict.size(), TroopsOf(player).size());
        for (const PlayerTroop& kept : TroopsOf(player)) {
            const auto troop = fleets.TroopGroupInst().GetTroop(kept->id);
            // Ends the comparison for this player only, as the lines below read the troop; the
            // other player is still compared.
            ASSERT_TRUE(troop);
            EXPECT_EQ(int(troop->Type), kept->type);
            EXPECT_EQ(int(troop->Status), kept->status);
            EXPECT_TRUE(troop->FleetInst.Compare(Fleet(*kept->member)));
        }
        // Jobs are matched by id alone, in whatever order the two sides list them.
        EXPECT_THAT(
            Each(fleets.GetOtherSystem<ScheduleSystem>()->GetAllSchedule(), &ScheduleInfoBind::UId),
            testing::UnorderedElementsAreArray(Each(JobsOf(player), [](auto& job) { return job.uId.Value(); })));
        const ShipSystem& ships = *fleets.GetOtherSystem<ShipSystem>();
        EXPECT_EQ(ships.ShipSet().GetAllTypeShipCount(), CountOf(ShipsIn(player, EArmyState::eIdle)));
        EXPECT_EQ(fleets.TroopShipCount(), CountOf(ShipsIn(player, EArmyState::eOutside)));
        // The client keeps the power of ships in port and of those in troops apart, while the
        // server has one figure for both.
        EXPECT_EQ(ships.ShipPower() + fleets.TroopPower(),
                  Rules::All().power.at(EPowerModuleType::ePOWER_MODULE_TYPE_SHIP)(player));
    }

    EErrorCode _refusal = EErrorCode::eEC_Success;
};

}  // namespace Standin
