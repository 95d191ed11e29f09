/*
 * Checks the length limits, the hint and the prefilled text that the data for a change of name
 * gets from the kind of item. The guild's limits come from the parameter tables, which must
 * therefore be loaded before Create is called.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "player/ChangeNameInitData.h"
#include "tables/TestConstants.h"
#include "tables/items/ItemTypes.h"

namespace {

using testing::ElementsAre;

TEST(ChangeNameInitDataTest, EachKindOfNameHasItsLimits) {
    Engine::TestWorld world;
    TableManager::TestTables tables;
    TableManager::LoadParameters(tables, {{"GuildNameWordMinCount", "4"}, {"GuildNameWordMaxCount", "15"}});
    struct Case {
        EItemEffectType type;
        int least, most;
        const char* original;
    };
    // The guild name takes 4 and 15 from the parameters above. Both guild kinds start from the old
    // name, the other two from an empty text.
    for (const Case& sample : {Case{EItemEffectType::eCHANGE_NAME, 3, 12, ""},
                               {EItemEffectType::eCHANGE_GUILD_NAME, 4, 15, "Gulls"},
                               {EItemEffectType::eCHANGE_GUILD_SHORT_NAME, 4, 4, "Gulls"},
                               {EItemEffectType::eCHANGE_IMAGE, 3, 12, ""}}) {
        const auto data = ChangeNameInitData::Create(sample.type, true, "Gulls");
        EXPECT_EQ(std::pair(data->MinLimit, data->MaxLimit), std::pair(sample.least, sample.most));
        EXPECT_THAT(data->LimitHintParams, ElementsAre(std::to_string(sample.most)));
        EXPECT_EQ(data->OriginalValue, sample.original);
    }
}

}  // namespace
