// What the player's alliance and its relations make of marches, targets and actions.

#include "alliance/system/GuildSystem.h"
#include "items/MessageBoxUtility.h"
#include "protocol/messages/Alliance.h"
#include "tables/world/WeaponSettings.h"
#include "tools/standin/rules/alliance/Alliances.h"
#include "world/buffs/CapitalBuffSystem.h"
#include "world/fleets/FleetSystem.h"
#include "world/marches/MarchEvents.h"
#include "world/sync/MapClient.h"

namespace Standin {
namespace {

using namespace MapNotices;
using enum ETroopType;
using enum March::MarchRelation;
using testing::HasSubstr;

// Puts a player into an alliance with known relations and feeds the client notices, so that a test
// can ask how it judges marches, tiles and actions. Tests without FoundOwnAlliance show the same
// questions for a player who stands alone.
class FriendOrFoe : public MapClient {
protected:
    // Alliances by their relation to the player's own. Strangers is left out of the list of
    // relations on purpose and stands for an alliance without one.
    static constexpr int Friends = 901, Foes = 902, Allies = 903, Strangers = 904;
    // The id of the object at which the player's troop gathers; a march to it concerns the player
    // although the land is not his.
    static constexpr std::uint64_t Mine = 9500;

    /// Answers its id.
    int FoundOwnAlliance() {
        Alliance& alliance = FoundAlliance(OnServer(), "Gulls", "GUL");
        // The alliance is founded on the server directly, so the client takes it in by connecting
        // anew.
        Reconnect();
        // The relations are written by hand and heard as if the server had answered, so the other
        // alliances need not exist there.
        Wire::MSG_GS2CL_GUILD_GET_RELATION_RESPONSE relations;
        for (const auto& [id, type] : {std::pair(Friends, EGuildRelation::eFriendly),
                                       {Foes, EGuildRelation::eHostile},
                                       {Allies, EGuildRelation::eAlliance}}) {
            auto& relation = *relations.guildRelation.emplace_back(std::make_shared<Wire::GuildRelation>());
            relation.packGuildId = id;
            relation.relationType = type;
        }
        relations.nResult = EErrorCode::eEC_Success;
        Hear(relations);
        return alliance.Id();
    }
    /// The client hears that one of the player's troops has arrived at the Mine.
    void HearOfOwnTroop(int id) {
        Wire::MSG_GS2CL_ADD_TROOP_NOTIFY added;
        added.troop = std::make_shared<Wire::TroopInfo>();
        added.troop->id = id;
        added.troop->type = eGATHER_RESOURCE;
        added.troop->status = ETroopStatus::eARRIVED;
        added.troop->destination = Point(5, 5, Mine);
        Hear(added);
    }

    int done = 0;
    // Stands for the action behind a question: it only counts, so no fleet sails and nothing is
    // spent. It refers to the fixture and must not outlive it.
    const MessageBoxUtility::Action act = MessageBoxUtility::Action::Unowned([this] { ++done; });
};

TEST_F(FriendOrFoe, AMarchIsJudgedByItsOwnerAndItsTarget) {
    const int own = FoundOwnAlliance();
    LookAt(Home());
    HearOfOwnTroop(1);
    // This point, the mine and the member's port share the coordinates 5, 5 and differ only in
    // alliance or object id. A judgement by place alone could not tell them apart.
    const auto ourLand = Point(5, 5);
    ourLand->guildId = own;
    const auto home = Point(Home().x, Home().y), nextDoor = Point(Home().x + 1, Home().y), mine = Point(5, 5, Mine);
    const auto member = Point(5, 5, Realm().CapitalOf(OnServer())->areaObjId);
    struct Case {
        int guildId;
        ETroopType type;
        std::shared_ptr<Wire::AreaObjectInfo> target;
        March::MarchRelation relation;
    };
    std::uint64_t id = 9000;
    // Lets the client hear the notice and returns the relation it has stored for the march. A new
    // id makes a new march, a known one updates it.
    const auto judge = [&](const March::Notice& troop) {
        Hear(troop);
        return World().MarchModelInst().TryGetMarch(troop.areaObjId)->Relation;
    };
    // The own alliance is Guild whatever it does. A foe's attack or scout is Enemy even next door,
    // but not his transport or gathering. A friendly alliance becomes Enemy by attacking home, an
    // allied one does not. Strangers count as Enemy only where the target is the player's home
    // land, mine or member, and for a member only if the march attacks.
    for (const Case& c :
         {Case{own, eATTACK_PLAYER, home, Guild}, Case{Foes, eSCOUT, nextDoor, Enemy},
          Case{Foes, eTRANSPORT_RESOURCE, home, Other}, Case{Foes, eGATHER_RESOURCE, nextDoor, Other},
          Case{Allies, eATTACK_PLAYER, home, Other}, Case{Friends, eATTACK_PLAYER, home, Enemy},
          Case{Strangers, eATTACK_PLAYER, nextDoor, Other}, Case{Strangers, eATTACK_GUILD_BUILDING, ourLand, Enemy},
          Case{Strangers, eGATHER_RESOURCE, ourLand, Enemy}, Case{Strangers, eGATHER_RESOURCE, mine, Enemy},
          Case{Strangers, eSCOUT, mine, Enemy}, Case{Strangers, eRALLY_ATTACK_PLAYER, member, Enemy},
          Case{Strangers, eGATHER_RESOURCE, member, Other}, Case{Strangers, eATTACK_PLAYER, nullptr, Other}}) {
        // Each case has an id of its own, so no relation is carried over from the case before; the
        // number in a failure counts from 1.
        auto troop = MapNotices::Troop(++id, {1, 1}, {2, 2});
        troop.guildPackId = c.guildId;
        troop.type = c.type;
        troop.destination = c.target;
        EXPECT_EQ(judge(troop), c.relation) << "case " << id - 9000;
    }

    // From here on one march is updated step by step under the same id. It starts at the player's
    // home and goes elsewhere, so while it approaches its goal it is no one's enemy.
    auto troop = MapNotices::Troop(++id, Home(), {2, 2});
    troop.type = eATTACK_PLAYER;
    EXPECT_EQ(judge(troop), Other);
    // On the way back the start counts: it comes from the player's home and turns into an enemy.
    troop.status = ETroopStatus::eRETURNING;
    EXPECT_EQ(judge(troop), Enemy);
    troop.startPoint = nextDoor;
    EXPECT_EQ(judge(troop), Enemy) << "it keeps what nothing changes";
    // A sub-troop under the player's name makes the march his own. That outlasts the two changes
    // below, where the names are gone and the alliance is hostile.
    troop.subTroops.emplace_back(std::make_shared<Wire::AreaTroopInfo>())->playerName =
        Get<PlayerSystem>().PlayerName().Value();
    EXPECT_EQ(judge(troop), Self);
    troop.subTroops.clear();
    troop.guildPackId = Foes;
    EXPECT_EQ(judge(troop), Self);
}

TEST_F(FriendOrFoe, AMarchFollowsThePlayersAlliance) {
    Alliance& gulls = FoundAlliance(server.PlayerOf(Account + 1), "Gulls", "GUL");
    LookAt(Home());
    auto troop = MapNotices::Troop(9001, {1, 1}, {2, 2});
    troop.guildPackId = gulls.Id();
    Hear(troop);
    // An unspecified field differs from an alliance of 0: the client must keep the one it heard
    // before, or joining below would not turn the march into Guild.
    troop.guildPackId.SetSpecified(false);
    Hear(troop);  // a later notice need not repeat the alliance
    Settle();
    const auto relation = [] { return World().MarchModelInst().TryGetMarch(9001)->Relation; };
    EXPECT_EQ(relation(), Other);
    // Recording starts after the first notices, so the single event counted below comes from
    // joining.
    const auto& news = Record<MarchUpdateEvent>();
    Get<GuildSystem>().RequestJoinGuild(gulls.Id());
    Settle();
    EXPECT_EQ(relation(), Guild);
    EXPECT_EQ(news.size(), 1) << "it is seen at once";
    // This request takes the player out of the alliance, so the march that was just Guild becomes
    // Other again without a new notice.
    Get<GuildSystem>().RequestLevelGuild();
    Settle();
    EXPECT_EQ(relation(), Other);
}

TEST_F(FriendOrFoe, AWeaponIsForOneSide) {
    // 1: others' cities and fields. 2: own cities and buildings. 3: others' cities, buildings and wonders.
    const auto weaponsFor = [&](const auto& object) {
        Hear(object);
        std::string weapons;
        for (const int id : {1, 2, 3})
            if (TableManager::WarWeaponSettings::Get(100000 + id)->IsTargetable(*Map().GetTileInfoAt(600, 610)))
                weapons += char('0' + id);
        return weapons;
    };
    const auto city = [](const std::string& name, int guildId) {
        auto capital = Capital(9001, 600, 610);
        capital.playerName = name;
        capital.packGuildId = guildId;
        return capital;
    };
    const auto field = [](const std::string& miner, bool isRich) {
        auto tile = Field(9002, 600, 610, isRich);
        tile.minerCount = 1;
        tile.miners.emplace_back(std::make_shared<Wire::MinerInfo>())->name = miner;
        return tile;
    };
    const std::string me = Get<PlayerSystem>().PlayerName().Value();
    // The view has to cover the tile before the notices arrive, as the map is asked for it right
    // after.
    LookAt({600, 600});
    EXPECT_EQ(weaponsFor(Field(9002, 600, 610)), "");
    EXPECT_EQ(weaponsFor(field(me, false)), "");
    // A field is a target only if it is rich and being mined, and the first weapon does not spare
    // the player's own miner.
    EXPECT_EQ(weaponsFor(field(me, true)), "1");
    EXPECT_EQ(weaponsFor(city(me, 0)), "2");
    // The same city is asked about again below. Without an alliance the player has no allies, so
    // here it is fair game; once the relation is known no weapon may be aimed at it.
    EXPECT_EQ(weaponsFor(city("Ada", Allies)), "13");
    EXPECT_EQ(weaponsFor(Building(9003, 600, 610, 200001)), "");

    const int own = FoundOwnAlliance();
    EXPECT_EQ(weaponsFor(city("Ada", Allies)), "");
    EXPECT_EQ(weaponsFor(city("Ada", Friends)), "13");
    EXPECT_EQ(weaponsFor(city("Ada", own)), "2");
    EXPECT_EQ(weaponsFor(Building(9003, 600, 610, Fort, own)), "2");
    // A wonder is not a building to the second weapon: held by the own alliance it is no target,
    // held by foes only the third one reaches it.
    EXPECT_EQ(weaponsFor(Building(9003, 600, 610, Wonder, own)), "");
    EXPECT_EQ(weaponsFor(Building(9003, 600, 610, Wonder, Foes)), "3");
}

TEST_F(FriendOrFoe, ACapitalShowsItsAlliance) {
    LookAt(Home());
    const int own = FoundOwnAlliance();
    // The map was in view before the alliance existed, so the tile must have been brought up to
    // date. GuildName holds the short "GUL" and not "Gulls". This is a copy, which is why the tile
    // is fetched again after leaving.
    const CapitalTileInfo home = Map().GetTileInfoAt(Home().x, Home().y)->CapitalTileInfo();
    EXPECT_EQ(std::tuple(home.GuildId, home.GuildName), std::tuple(own, "GUL"));
    Get<GuildSystem>().RequestLevelGuild();
    Settle();
    EXPECT_EQ(Map().GetTileInfoAt(Home().x, Home().y)->CapitalTileInfo().GuildId, 0);
}

TEST_F(FriendOrFoe, ATargetsProtectionStopsAnActionWhileItRuns) {
    // One notice serves for two ports: each tile info is made from it before the state is changed
    // for the next. Both protections end 100 seconds from now.
    auto notice = Capital(1, 0, 0);
    notice.level = 1;
    notice.dueTimeOffset = Now() + 100;
    notice.state = EPlayerCapitalState::ePLAYER_CAPITAL_STATE_ANTI_SCOUT;
    const CapitalTileInfo jammed(notice);
    notice.state = EPlayerCapitalState::ePLAYER_CAPITAL_STATE_SHIELD;
    const CapitalTileInfo shielded(notice);

    MessageBoxUtility::ScoutCapital(jammed, act);
    EXPECT_THAT(Question(), HasSubstr("Scout jammer"));
    // Agreeing here only closes the message. The protection still holds, so the action must not
    // run and the count stays at 0.
    Agree();
    MessageBoxUtility::AttackCapital(shielded, act);
    EXPECT_THAT(Question(), HasSubstr("Shield"));
    Agree();
    // The jammer is no obstacle to a rally; what stops this one is the player's command centre.
    MessageBoxUtility::RallyAttackCapital(jammed, act);
    EXPECT_THAT(LastHint(), HasSubstr("command centre"));
    EXPECT_EQ(done, 0);

    // A jammer stops scouts and not attacks, so this runs while it is still active. The scout
    // below comes after the 100 seconds are over.
    MessageBoxUtility::AttackCapital(jammed, act);
    Pass(100, 5);
    MessageBoxUtility::ScoutCapital(shielded, act);
    EXPECT_EQ(done, 2);
    // Fills every travel slot with a troop of the player, so the next action fails for want of a
    // fleet before it asks anything.
    for (int id = 1; id <= Get<PlayerSystem>().TravelQueueCount().Value(); ++id) HearOfOwnTroop(id);
    MessageBoxUtility::AttackResouceTile({}, act);
    EXPECT_THAT(LastHint(), HasSubstr("fleets are at sea"));
    EXPECT_EQ(done, 2);
}

TEST_F(FriendOrFoe, TheCostIsCheckedAfterTheQuestionAboutAFriend) {
    FoundOwnAlliance();
    const GuildBuildingTileInfo tower(Building(1, 0, 0, Tower, Friends)), fort(Building(1, 0, 0, Fort, Allies));
    // Brings the food to exactly 300 whatever the player began with. That covers scouting the
    // tower but not the fort.
    Change(OnServer(), Currency::Food, 300 - AmountOf(OnServer(), Currency::Food));
    Settle();
    MessageBoxUtility::ScoutWorldBuilding(tower, act);
    Decline();
    EXPECT_EQ(done, 0);
    // Asked again after the refusal, which shows that declining is not remembered. The action only
    // counts, so the 300 food are still there for the fort.
    MessageBoxUtility::ScoutWorldBuilding(tower, act);
    Agree();
    EXPECT_EQ(done, 1);
    // An ally's fort raises no question, so the missing food shows at once: the window for
    // resources opens and the action does not run.
    MessageBoxUtility::ScoutWorldBuilding(fort, act);
    Settle();
    EXPECT_EQ(Question(), "");
    EXPECT_TRUE(Utility::UI::UIManager::Instance()->IsShow(UIName::ResourceUseUI));
    EXPECT_EQ(done, 1);
}

TEST_F(FriendOrFoe, TheOwnShieldIsAskedAboutOnce) {
    MessageBoxUtility::JoinRally(act);
    EXPECT_THAT(Question(), HasSubstr("cannot be called back"));
    Agree();
    EXPECT_EQ(done, 1);

    constexpr int Shield = 27401;
    Grant({{Shield, 1}});
    const auto use = std::make_shared<Wire::MSG_CL2GS_USE_ITEM_REQUEST>();
    use->itemId = Shield;
    use->amount = 1;
    Send(use);
    Settle();
    // Without the shield the rest would test nothing, so the test stops here if the item had no
    // effect.
    ASSERT_TRUE(Get<CapitalBuffSystem>().HasCapitalBuffType(CapitalBuffType::Shield));
    MessageBoxUtility::JoinRally(act);
    EXPECT_THAT(Question(), HasSubstr("ends your Shield"));
    Agree();
    // One agreement is enough: the question about the shield takes the place of the one about
    // calling back, and no second one follows it.
    EXPECT_EQ(std::tuple(done, Question()), std::tuple(2, ""));

    Command("pm setcitybuildinglevel 1 4");
    MessageBoxUtility::AttackWorldBuilding({}, act);
    EXPECT_THAT(Question(), HasSubstr("for 30 minutes"));
    Agree();
    EXPECT_EQ(done, 3);
}

}  // namespace
}  // namespace Standin
