// The mail subsystem's tables on the device.

#include <span>

#include "engine/script/Hotfix.h"
#include "resources/database/DataBaseManager.h"
#include "social/mail/MailSystem.h"

namespace {

using Utility::Database::SqliteDataType;
using Utility::Database::SqliteOperate;
using Utility::Database::SqliteOperates;
using Utility::Database::SqliteTableName;

/// The database refuses a statement of a thousand conditions.
constexpr std::size_t MostIdsInStatement = 900;

// Columns are added in the order they are listed, so the braces in CreateTable also fix the order
// of the columns.
Utility::Database::SqliteArrayCreate TableOf(std::initializer_list<std::pair<const char*, SqliteDataType>> columns) {
    Utility::Database::SqliteArrayCreate table;
    for (const auto& [name, type] : columns) table.AddContent(name, type);
    return table;
}

}  // namespace

// Prepares the three tables that the other methods here write to and empty. The ID columns are
// Text, although DeleteMailDatas takes its ids as 64-bit numbers. Without a database it returns
// before any table is made.
void MailSystem::CreateTable() {
    HOTFIX(CreateTable);
    using enum SqliteDataType;
    auto* const database = usedDataBaseSystem();
    if (!database) return;
    const auto groups =
        TableOf({{"ID", Text}, {"Name", Text}, {"Type", Integer}, {"GuildID", Text}, {"PlayerListID", Text}});
    const auto mails = TableOf({{"ID", Text},
                                {"GroupID", Text},
                                {"GroupType", Integer},
                                {"PlayerID", Text},
                                {"Name", Text},
                                {"HeadID", Integer},
                                {"HeadUrl", Text},
                                {"HeadLevel", Integer},
                                {"HeadVIPLevel", Integer},
                                {"Title", Text},
                                {"Content", Text},
                                {"Type", Integer},
                                {"SendTime", Text},
                                {"Read", Integer},
                                {"Collect", Integer},
                                {"Self", Integer},
                                {"DataType", Integer},
                                {"ParamList", Text},
                                {"ExtraData", Text}});
    database->CreateTable(SqliteTableName::MailGroupTable, groups, true);
    database->CreateTable(SqliteTableName::MailDataTable, mails, true);
    database->CreateTable(SqliteTableName::MailUpdateTime, TableOf({{"Time", Text}}), true);
}

// Reads nothing back. It empties the three tables, so rows stored before this call are gone after
// it.
void MailSystem::LoadAll() {
    HOTFIX(LoadAll);
    DeleteTable();
}

// Goes through the same three tables as CreateTable. A table added there needs its line here too,
// or its rows outlive LoadAll.
void MailSystem::DeleteTable() {
    HOTFIX(DeleteTable);
    auto* const database = usedDataBaseSystem();
    if (!database) return;
    database->DeleteTableData(SqliteTableName::MailGroupTable);
    database->DeleteTableData(SqliteTableName::MailDataTable);
    database->DeleteTableData(SqliteTableName::MailUpdateTime);
}

// Writes one group as one row, found again by its ID, so saving the same group twice is meant to
// leave a single row with the newer values.
void MailSystem::SaveMailGroup(const MailGroupInfo& group) {
    HOTFIX(SaveMailGroup, group);
    auto* const database = usedDataBaseSystem();
    if (!database) return;
    std::string members;
    // Each name is followed by a tab, the last one too: Ann and Bob become Ann, tab, Bob, tab. A
    // group without a list of names is stored like one whose list is empty, as an empty text.
    for (const std::string& name : group.PlayerNames.value_or(Names())) members += name + '\t';
    Utility::Database::SqliteArrayUpdate row;
    row.AddContent("ID", group.ID);
    row.AddContent("Name", group.Name);
    row.AddContent("Type", int(group.MailType));
    row.AddContent("GuildID", group.GuildID);
    row.AddContent("PlayerListID", members);
    SqliteOperates isIt;
    isIt.AddOperation("ID", SqliteOperate::Equal, group.ID);
    // The statement holds row and isIt by reference, so it has to run before this method returns.
    Utility::Database::DataBaseManager::Attempt(
        [&] { database->ReplaceTable(SqliteTableName::MailGroupTable, row, isIt); });
}

void MailSystem::DeleteMailData(std::uint64_t id) {
    HOTFIX(DeleteMailData, id);
    DeleteMailDatas({id});
}

// Deletes in batches of at most MostIdsInStatement conditions: 2000 ids make three statements, of
// 900, 900 and 200. An empty list or a missing database runs none.
void MailSystem::DeleteMailDatas(const Ids& ids) {
    HOTFIX(DeleteMailDatas, ids);
    auto* const database = usedDataBaseSystem();
    for (std::size_t first = 0; database && first < ids.size(); first += MostIdsInStatement) {
        SqliteOperates isOneOfThem;
        // The last batch is cut to what is left, since subspan must not reach past the end of the
        // list.
        for (const std::uint64_t id : std::span(ids).subspan(first, std::min(ids.size() - first, MostIdsInStatement)))
            isOneOfThem.AddOperation("ID", SqliteOperate::Equal, id);
        Utility::Database::DataBaseManager::Attempt(
            [&] { database->DeleteTableData(SqliteTableName::MailDataTable, isOneOfThem, false); });
    }
}
