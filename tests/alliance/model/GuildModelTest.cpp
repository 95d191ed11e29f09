/*
 * Checks the client's records of an alliance by loading messages built by hand and reading back
 * what is kept, with no server involved. The main concern is merging: partial records, members
 * reported twice, log pages that arrive one after another, and gifts cleared in the view before
 * the server has confirmed it. The fixture supplies the tables, a clock that can be stepped and a
 * list of complaints.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "alliance/model/DetailGuildInfo.h"
#include "alliance/model/GuildGiftInfo.h"
#include "alliance/model/WareHouseInfo.h"
#include "alliance/system/GuildSystem.h"
#include "engine/TestWorld.h"
#include "protocol/messages/Alliance.h"
#include "services/time/TimeManager.h"
#include "services/time/WireTime.h"
#include "tables/ContentTables.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::SizeIs;

class GuildModelTest : public testing::Test {
protected:
    static std::shared_ptr<Wire::GuildMemberData> Member(std::uint64_t id, int positionId) {
        const auto member = std::make_shared<Wire::GuildMemberData>();
        member->u64PlayerId = id;
        member->positionId = positionId;
        return member;
    }
    static Wire::GuildPosition Position(int id, int level, int iconId = 0, std::uint32_t rights = 0) {
        Wire::GuildPosition position;
        position.positionId = id;
        position.level = level;
        position.iconId = iconId;
        position.flag = rights;
        return position;
    }

    TableManager::ContentTables tables;
    Engine::TestWorld world;
};

TEST_F(GuildModelTest, ARecordChangesOnlyWhatItCarries) {
    DetailGuildInfo guild;
    guild.Name = "Gulls";
    guild.Bulletin = "Ahoy";
    // The number does not fit into 32 bits, so the comparisons below would fail if the power were
    // narrowed on the way.
    guild.MinRequiredPower = 5'000'000'000;
    Wire::GuildData data;
    data.baseGuildData = std::make_shared<Wire::BaseGuildData>();
    // Just the level limit is present. The name, the bulletin and the required power must stay as
    // they were, and both limits include their own value.
    data.baseGuildData->limitLevel = 3;
    guild.Load(data);
    EXPECT_EQ(guild.Name + guild.Bulletin, "GullsAhoy");
    EXPECT_TRUE(guild.IsEligibility(5'000'000'000, 3));
    EXPECT_FALSE(guild.IsEligibility(4'999'999'999, 3) || guild.IsEligibility(5'000'000'000, 2));
    // An empty text that is present counts as a change, unlike one that is absent.
    data.bulletin = "";
    guild.Load(data);
    EXPECT_EQ(guild.Bulletin, "");

    Wire::MSG_GS2CL_GUILD_VARIATION_DATA_RESPONSE figures;
    // The largest unsigned value would become -1 if it passed through a signed 32-bit number.
    figures.totalKilled = UINT32_MAX;
    guild.Load(figures);
    EXPECT_EQ(guild.Kill, 4'294'967'295);

    guild.MembersInfo().AddMember(Member(1, 4));
    Wire::GuildMemberData changes;
    changes.u64PlayerId = 1;
    changes.isOnline = true;
    // The update carries this number, but the member's own stays 0, so not everything present is
    // taken over. His position is absent from the update and is kept.
    changes.areaObjectId = 9;
    guild.MembersInfo().UpdateMemberInfo(changes);
    const auto member = guild.MembersInfo().GetMemberInfo(1);
    EXPECT_TRUE(member->isOnline && member->positionId == 4 && member->areaObjectId == 0u);
}

TEST_F(GuildModelTest, AMemberWhoIsReportedTwiceStandsOnce) {
    GuildMemberInfo members;
    // The second id differs from the first only above the lower 32 bits, so cutting ids short
    // would merge two members. The third is the first member again, and his new position replaces
    // the old one in the same place.
    for (const auto& member : {Member(1, 1), Member(1 + (1ull << 32), 1), Member(1, 2)}) members.AddMember(member);
    EXPECT_THAT(members.MemberList, SizeIs(2));
    EXPECT_EQ(members.MemberList[0]->positionId, 2);

    GuildSystem system;
    system.RankingInfo.AddMember(1, 1);
    system.RankingInfo.AddMember(1, 1);
    EXPECT_THAT(system.RankingInfo.GetSortedList(eGuildRankingType::Weekly), SizeIs(1));
    EXPECT_EQ(system.RankingInfo.Count(), 1);
}

TEST_F(GuildModelTest, EvenALeaderHasOnlyTheRightsOfHisPosition) {
    using enum EGuildAuthority;
    DetailGuildInfo guild;
    guild.MembersInfo().GuildAuthority.Load(Position(7, 5, 0, 32));
    guild.MembersInfo().AddMember(Member(1, 7));
    guild.MembersInfo().AddMember(Member(2, 8));
    EXPECT_TRUE(guild.MembersInfo().IsLeader(1) && guild.CheckAuthority(1, eGA_KickMember) &&
                guild.CheckAuthority(1, eGA_None));
    // He has right 32 but not right 1. When several rights are asked for together, each must be
    // present.
    EXPECT_FALSE(guild.CheckAuthority(1, EGuildAuthority(32 | 1)));
    // Even asking for no right fails without a known position or a known member. Because the first
    // check fails, the second is evaluated too, which gives the two complaints in this order.
    EXPECT_FALSE(guild.CheckAuthority(2, eGA_None) || guild.CheckAuthority(3, eGA_None));
    EXPECT_THAT(world.complaints,
                ElementsAre(HasSubstr("Can't find AuthorityInfo:8"), HasSubstr("Can't find Member:3")));
}

TEST_F(GuildModelTest, NewPositionsGetTheRightsOfTheirLevelAndAFreeIcon) {
    GuildAuthorityInfo position;
    EXPECT_EQ(position.AuthorityFlag, 4u);
    position.IconId = 3;
    position.SetLevel(2);
    // Setting the level replaces the rights with those of the level and resets the icon to 0.
    EXPECT_EQ(position.AuthorityFlag, 1u | 4 | 524'288);
    EXPECT_EQ(position.IconId, 0);
    // Permissions count from 1, so number 20 is bit 19, which is 524,288.
    EXPECT_TRUE(position.IsPermission(20) && !position.IsPermission(21));
    position.PositionId = 9;
    // The rights are cleared to show the difference: a clone keeps the position's id, while a
    // default starts with id 0 and gets its rights back.
    position.AuthorityFlag = 0;
    EXPECT_EQ(position.Clone()->PositionId, 9);
    EXPECT_TRUE(position.CreateDefault(1)->PositionId == 0 && position.CreateDefault(1)->IsPermission(20));

    GuildAuthority positions;
    // Before each load the icons below the counter are in use, so the counter is the first free
    // one, with 5 as the highest answer. A position is alone in its level just when one has been
    // loaded, which is at counter 1.
    for (int icon = 0; icon < 9; ++icon) {
        EXPECT_EQ(positions.GetDefaultIcon(2), std::min(icon, 5));
        EXPECT_EQ(positions.IsOnlyInLevel(2), icon == 1);
        positions.Load(Position(icon + 1, 2, icon));
    }
    // Icons are counted for each level separately, so an empty level still offers 0.
    EXPECT_EQ(positions.GetDefaultIcon(3), 0);
    EXPECT_FALSE(positions.IsMaxLimit());
    positions.Load(Position(10, 4));
    EXPECT_TRUE(positions.IsMaxLimit());
    // The tenth position has level 4 and the others level 2, so the higher level stands first.
    EXPECT_EQ(positions.GetAuthorityList().front().first, 10);
}

TEST_F(GuildModelTest, FourLostTaxesOfOneMomentBecomeOneLine) {
    // A letter for each entry: a tax over the limit, one within it, an exchange, and a lost tax of another moment.
    struct Case {
        std::vector<std::string> pages;
        const char* lines;  ///< G for a group
    };
    // A group takes four entries in a row from one moment, and the first must be a tax over the
    // limit. Exchanges may follow it, so oxxxo gives a group and a single line, while xooo gives
    // none. Pages are joined before grouping: woo and oo give a line and a group. A group from an
    // earlier page takes in three more.
    for (const Case& c :
         {Case{{"oooo"}, "G"}, Case{{"ooo"}, "..."}, Case{{"oowo"}, "...."}, Case{{"oool"}, "...."},
          Case{{"xooo"}, "...."}, Case{{"oxxxo"}, "G."}, Case{{"woo", "oo"}, ".G"}, Case{{"oooo", "ooo"}, "G"}}) {
        WareHouseInfo warehouse;
        for (const std::string& letters : c.pages) {
            Wire::MSG_GS2CL_GET_GUILD_WAREHOUSE_LOG_RESPONSE page;
            for (const char letter : letters) {
                auto& entry = *page.logs.emplace_back(std::make_shared<Wire::GuildWarehouseLog>());
                entry.type =
                    letter == 'x' ? EGuildWarehouseLogType::eAUTO_CONVERT : EGuildWarehouseLogType::eGUILD_AREA_TAX;
                // This is true for exchanges and for the tax of another moment too, so those
                // differ from the plain case by type or time alone.
                entry.isOverLimit = letter != 'w';
                entry.timeOffset = letter == 'l' ? 9 : 10;
            }
            warehouse.Load(page);
        }
        std::string lines;
        for (const auto& line : warehouse.WarehouseLog()) lines += line.IsAllOverLimit ? 'G' : '.';
        EXPECT_EQ(lines, c.lines) << testing::PrintToString(c.pages);
    }
}

TEST_F(GuildModelTest, AGiftThatWasClearedInTheViewShowsAgainOnlyWhenItComesAnew) {
    Utility::Time::TimeManager::Instance()->SetServerTime(Utility::Time::WireTimeStart + 100, 0, false);
    Wire::MSG_GS2CL_GUILD_GIFT_LIST_RESPONSE list;
    Wire::MSG_GS2CL_GUILD_GIFT_LIST_NOTIFY notice;
    for (const int deadline : {100, 101, 102}) {
        auto& gift = *notice.gift.emplace_back(std::make_shared<Wire::GuildGift>());
        // Index and deadline get the same number, so 101 below names both the gift and the second
        // in which it ends.
        gift.index = std::uint64_t(gift.deadline = deadline);
    }
    list.gift = {notice.gift[0], notice.gift[1]};
    list.level = 4;
    GuildGiftInfo gifts;
    // The marks are set before the gifts arrive. The list then brings gift 101, which stays
    // hidden, and says nothing of 102, whose mark remains.
    gifts.AddFakeClear(101);
    gifts.AddFakeClear(102);
    gifts.Load(list);
    EXPECT_EQ(gifts.GetGiftCount(), 0) << "the first has expired this second";
    // Gift 102 is new to the client, so its mark is dropped and it shows. Gift 101 was known
    // already and stays hidden, which leaves one visible.
    gifts.Load(notice);
    EXPECT_THAT(gifts.GetFakeClearList(), ElementsAre(101));
    EXPECT_EQ(gifts.GetGiftCount(), 1);
    EXPECT_EQ(gifts.Level, 4);

    EXPECT_FALSE(gifts.DeleteExpiredGift());
    // The clock reaches 101.5, past the deadline of gift 101 but not of 102. The expired gift
    // takes its mark with it.
    world.Step(1.5);
    EXPECT_TRUE(gifts.DeleteExpiredGift());
    EXPECT_THAT(gifts.GetFakeClearList(), SizeIs(0));
    EXPECT_EQ(gifts.GetGiftCount(), 1);
}

}  // namespace
