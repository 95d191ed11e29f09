/*
 * Checks the word filter, which finds, masks and refuses words from the content tables, and the
 * black list, which stores players by exact name. The filter must also answer while no tables are
 * loaded, so the first check runs before they are created.
 */
#include "player/filter/ForbiddenKeyHandler.h"

#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "player/filter/BlackListModel.h"
#include "protocol/messages/HomeBase.h"
#include "tables/ContentTables.h"

namespace {

TEST(ForbiddenKeyHandlerTest, FindsAndMasksTheWordsOfTheTablesOnceTheyAreThere) {
    Engine::TestWorld world;
    TableManager::TableBase::DropAll();
    EXPECT_FALSE(ForbiddenKeyHandler::CheckIllegalWord("scurvydog"));

    const TableManager::ContentTables tables;
    struct Case {
        const char *text, *masked;
        bool isIllegal, isRefusedName;
    };
    // The three answers differ on purpose. A listed word is found inside a longer one in any case,
    // yet that text still passes as a name; "admin" is masked only as a whole word and is not
    // illegal; "a<b" is refused only as a name.
    for (const Case& c : {Case{"aSCURVYdogs", "a*********s", true, false},
                          {"Bilgerat", "********", true, true},
                          {"admin admins x", "***** admins x", false, false},
                          {"a<b", "a<b", false, true},
                          {"", "", false, false}}) {
        EXPECT_EQ(ForbiddenKeyHandler::ProcessIllegalWord(c.text), c.masked);
        EXPECT_EQ(ForbiddenKeyHandler::CheckIllegalWord(c.text), c.isIllegal) << c.text;
        EXPECT_EQ(ForbiddenKeyHandler::CheckCustomName(c.text), c.isRefusedName) << c.text;
    }
}

TEST(BlackListModelTest, KeepsTheFirstRecordOfEachExactName) {
    BlackListModel model;
    for (const int id : {1, 2}) {
        const auto info = std::make_shared<Wire::BlackListInfo>();
        info->playerName = "Ann";
        info->u64PlayerId = id;
        model.AddBlackList(info);
    }
    // A name in other case removes nothing. The exact name then removes the entry for good, and
    // the ignored second record does not take its place.
    model.RemoveBlackList("ann");
    EXPECT_EQ(model.BlackDict().at("Ann")->u64PlayerId, 1u);
    model.RemoveBlackList("Ann");
    EXPECT_FALSE(model.IsInBlackList("Ann"));
}

}  // namespace
