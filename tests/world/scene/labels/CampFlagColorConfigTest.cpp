/*
 * Checks which colour an alliance's things have for the player, given the id of their owner and
 * the relations of his own alliance.
 */
#include "world/scene/labels/CampFlagColorConfig.h"

#include <gtest/gtest.h>

#include "alliance/model/DetailGuildInfo.h"
#include "protocol/messages/Alliance.h"

namespace {

TEST(CampFlagColorConfig, ColoursByTheRelationOfThePlayersAlliance) {
    // The colours differ only in their red value, from 1 to 5, so a failure tells which one was
    // taken instead.
    constexpr Engine::Color Own{1, 0, 0, 1}, Friend{2, 0, 0, 1}, Ally{3, 0, 0, 1}, Enemy{4, 0, 0, 1}, Other{5, 0, 0, 1};
    CampFlagColorConfig colors;
    colors.myGuildColor = Own;
    colors.friendColor = Friend;
    colors.allianceColor = Ally;
    colors.enemyColor = Enemy;
    colors.otherColor = Other;

    DetailGuildInfo alliance;
    alliance.GuildId = 7;
    const auto relate = [&alliance](int guildId, EGuildRelation type) {
        const auto relation = std::make_shared<Wire::GuildRelation>();
        relation->packGuildId = guildId;
        relation->relationType = type;
        alliance.GuildRelation().Load(relation);
    };
    relate(1, EGuildRelation::eFriendly);
    relate(2, EGuildRelation::eHostile);
    relate(3, EGuildRelation::eAlliance);
    // A number outside the relations used above. It must give no colour at all, unlike alliance 5,
    // with which there is no relation and which has the colour of others.
    relate(4, EGuildRelation(9));

    struct Case {
        const char* owner;
        int guildId;
        std::optional<Engine::Color> color;
    };
    for (const Case& c :
         {Case{"his own", 7, Own}, Case{"a friend", 1, Friend}, Case{"an enemy", 2, Enemy}, Case{"an ally", 3, Ally},
          Case{"a stranger", 5, Other}, Case{"nobody", 0, Other}, Case{"one in an unknown relation", 4, std::nullopt}})
        EXPECT_EQ(colors.RelationColor(c.guildId, &alliance), c.color) << c.owner;
    EXPECT_EQ(colors.RelationColor(0, nullptr), Other) << "a player without an alliance has no ties";
}

}  // namespace
