/*
 * Checks the text typed for a command and its description: commands for the server get "pm "
 * before the name, local ones the bare name, both in lower case.
 */
#include "tools/console/commands/PmCmdType.h"

#include <gtest/gtest.h>

namespace {

TEST(PmCmdType, TypesCommandsForTheServerAndLocalOnes) {
    EXPECT_EQ(CommandText(PmCmdType::PmAddAttr), "pm addattr");
    EXPECT_EQ(CommandText(PmCmdType::Pmvipnextday), "pm vipnextday");
    EXPECT_EQ(CommandText(PmCmdType::SyncServerTime), "syncservertime");
    EXPECT_EQ(CommandText(PmCmdType::PartShowIdx), "partshowidx");
    EXPECT_EQ(DescriptionOf(PmCmdType::PmAddAttr), "更新玩家屬性資料");
    EXPECT_EQ(DescriptionOf(PmCmdType::PmSetperiodquestvalue), "完成週期性任務");
}

}  // namespace
