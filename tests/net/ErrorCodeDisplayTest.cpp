/*
 * Checks what becomes of the result code in a server response: how it is put into words, when it
 * is reported to the server, and when the player gets to see it. The fixture hands responses
 * straight to the processor, and the tests then look at what went out over the fake connection, at
 * the complaints that the world collected and at the message box or hints on the screen. Rows of
 * the expected-error table decide how a failure is treated, so most tests of it load rows of their
 * own. The last test takes the real content instead and checks that its rows can be used.
 */
#include "net/processors/ErrorCodeDisplayProcessor.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/GameApp.h"
#include "core/config/GameSetting.h"
#include "core/types/EnumNames.h"
#include "engine/TestWorld.h"
#include "net/ErrorCodeConverter.h"
#include "net/FakeConnection.h"
#include "net/messages/GoogleProtocolBufMessage.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/MessageIds.h"
#include "protocol/messages/Session.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/ContentTables.h"
#include "tables/TestTables.h"
#include "tables/player/ExpectedErrorSettings.h"
#include "ui/hints/HintItem.h"
#include "ui/hints/HintManager.h"
#include "ui/hints/HintUi.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/windows/WindowWorld.h"

namespace NetSystem {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

// The number in brackets is the code itself. In front of it stands the code's own text if it has
// one, otherwise its enumerator name, and for a number outside the enum just the number, hence
// 5000(5000).
TEST(ErrorCodeConverter, ExplainsCodes) {
    EXPECT_EQ(ErrorCodeConverter::Convert(EErrorCode::eEC_Login_InvalidReconnectToken),
              "Reconnect token not match(60)");
    EXPECT_EQ(ErrorCodeConverter::Convert(EErrorCode::eEC_General_Error), "eEC_General_Error(17)");
    EXPECT_EQ(ErrorCodeConverter::Convert(EErrorCode(5000)), "5000(5000)");
}

// The world is a parameter because the hint test needs one with windows while the others do
// without. It is declared first, so it is built before the tables, connection and processor and
// destroyed after them.
template <class World>
struct ErrorCodeDisplay : testing::Test {
    void Receive(int result) {
        auto response = std::make_shared<Wire::MSG_GS2CL_ENTER_GAME_RESPONSE>();
        response->nResult = result;
        const MessagePtr message = GoogleProtocolBufMessage::Allocate(10104, std::move(response));
        // The result must be false in each case that the tests try, whether the code is reported,
        // shown or ignored.
        EXPECT_FALSE(processor.PreprocessReceivedMessage(connection, *message, nullptr));
    }

    World world;
    TableManager::TestTables tables;
    FakeConnection connection;
    ErrorCodeDisplayProcessor processor;
};
using ErrorCodeDisplayTest = ErrorCodeDisplay<Engine::TestWorld>;
using ErrorCodeHintTest = ErrorCodeDisplay<Utility::UI::WindowWorld>;

TEST_F(ErrorCodeDisplayTest, ReportsWhatNobodyExpects) {
    // With these two calls an unexpected code brings no message box. The next test leaves them out
    // and expects one.
    GameApp::SetGameSettings(std::make_shared<Utility::GameSetting>());
    GameApp::SetInitialized(true);
    processor.OnConnected(connection);
    // A result of 1 does not count as a failure, so nothing goes out.
    Receive(1);
    EXPECT_THAT(connection.sent, IsEmpty());
    Receive(64);
    EXPECT_THAT(world.complaints,
                ElementsAre(HasSubstr("MSG_GS2CL_ENTER_GAME_RESPONSE , (Fake) eEC_Login_InvalidLoginToken(64), des: "
                                      "Login token not match , Fake")));
    // Stops the test here if nothing was sent, since the next line reads the first element.
    ASSERT_THAT(connection.sent, SizeIs(1));
    const auto report = connection.sent[0]->GetData<Wire::MSG_CL2GS_ERROR_LOG_NOTIFY>();
    EXPECT_EQ(report->error_code, 64);
    EXPECT_EQ(report->error_info, "Login token not match");
    // A number without an enumerator is still reported, with a text that differs from what the
    // converter makes of it.
    Receive(5000);
    EXPECT_EQ(connection.sent[1]->GetData<Wire::MSG_CL2GS_ERROR_LOG_NOTIFY>()->error_info, "unknown error code: 5000");
    EXPECT_FALSE(Utility::MessageBoxManager::Instance()->IsShowing());
}

TEST_F(ErrorCodeDisplayTest, ShowsWhatNobodyExpectsWhileTheApplicationStarts) {
    processor.OnConnected(connection);
    Receive(64);
    EXPECT_TRUE(Utility::MessageBoxManager::Instance()->IsShowing());
}

TEST_F(ErrorCodeDisplayTest, LeavesExpectedFailuresToTheTable) {
    using TableManager::ExpectedErrorSettings;
    // An empty column fits anything, but row 1 with both columns empty is never chosen. Row 2
    // takes its code from whatever message brings it and so hides row 3, which comes later. Row 4
    // needs both its message and its code, and row 5 takes every code of its message.
    tables.Load<ExpectedErrorSettings>(
        "ExpectedErrorID|HandleType|MsgType|ErrorCode",
        {"1|1||", "2|1||eEC_Login_InvalidLoginToken", "3|2|MSG_GS2CL_ENTER_GAME_RESPONSE|eEC_Login_InvalidLoginToken",
         "4|1|MSG_GS2CL_ENTER_GAME_RESPONSE|eEC_Login_GSBusy", "5|1|MSG_GS2CL_USERINFO_RESPONSE|"});
    struct Case {
        EMsgType message;
        EErrorCode code;
        int row;
    };
    // General_Error finds no row, although row 1 names neither message nor code. The quick login
    // brings the code of row 4 but not its message, and 5000 reaches row 5 without having a name.
    for (const Case& c : {Case{EMsgType::MSG_GS2CL_ENTER_GAME_RESPONSE, EErrorCode::eEC_Login_InvalidLoginToken, 2},
                          Case{EMsgType::MSG_GS2CL_ENTER_GAME_RESPONSE, EErrorCode::eEC_Login_GSBusy, 4},
                          Case{EMsgType::MSG_GS2CL_ENTER_GAME_RESPONSE, EErrorCode::eEC_General_Error, 0},
                          Case{EMsgType::MSG_GS2CL_QUICK_LOGIN_RESPONSE, EErrorCode::eEC_Login_GSBusy, 0},
                          Case{EMsgType::MSG_GS2CL_USERINFO_RESPONSE, EErrorCode(5000), 5}}) {
        const auto* const setting = ErrorCodeDisplayProcessor::GetExceptedErrorSetting(c.message, c.code);
        // The rows are numbered from 1, so 0 can stand for no row.
        EXPECT_EQ(setting ? setting->ExpectedErrorID : 0, c.row);
    }
    // 64 is eEC_Login_InvalidLoginToken, which row 2 expects.
    Receive(64);
    EXPECT_THAT(connection.sent, IsEmpty());
    EXPECT_THAT(world.complaints, IsEmpty());
}

TEST_F(ErrorCodeHintTest, TellsThePlayerAsTheTableSays) {
    // Initialize runs as a routine over several steps, so the test waits until the hint window
    // exists before any message comes.
    world.StartRoutine(HintManager::Instance()->Initialize());
    ASSERT_TRUE(world.PumpUntil([&] { return !world.GetScenes().FindAll<HintUi>().empty(); }));
    world.Step();
    // HandleType picks the key of the hint: 2 joins the message and code names, 3 takes the
    // message name and 4 the code name. Type 1 shows no hint, so four codes give three hints.
    tables.Load<TableManager::ExpectedErrorSettings>(
        "ExpectedErrorID|HandleType|MsgType|ErrorCode",
        {"1|1||eEC_Login_GSBusy", "2|2||eEC_Login_GSClose", "3|3||eEC_Login_GSIDError",
         "4|4|MSG_GS2CL_ENTER_GAME_RESPONSE|"});
    for (const EErrorCode code : {EErrorCode::eEC_Login_GSBusy, EErrorCode::eEC_Login_GSClose,
                                  EErrorCode::eEC_Login_GSIDError, EErrorCode::eEC_Login_InvalidLoginToken})
        Receive(int(code));
    std::vector<std::string> hints;
    for (const HintItem* const hint : world.GetScenes().FindAll<HintItem>()) hints.push_back(hint->HintText().Text());
    // The test loads no texts, and the hints show their keys.
    EXPECT_THAT(hints, ElementsAre("MSG_GS2CL_ENTER_GAME_RESPONSEeEC_Login_GSClose", "MSG_GS2CL_ENTER_GAME_RESPONSE",
                                   "eEC_Login_InvalidLoginToken"));
}

/// A line that an earlier one hides is no use to the player, nor is a key without a text.
TEST(ExpectedErrorTest, EachLineOfTheContentIsReachedAndHasItsText) {
    Engine::TestWorld world;
    const TableManager::ContentTables tables;
    using Localization::LocalizationManager;
    LocalizationManager::LoadCustomResource("English", {});
    // The texts load while the world is pumped, so looking one up earlier could miss it.
    ASSERT_TRUE(world.PumpUntil(&LocalizationManager::IsLoadFinished));
    for (const auto& line : TableManager::ExpectedErrorSettings::GetAll()) {
        SCOPED_TRACE(line.ExpectedErrorID);
        // An empty column fits anything, but the lookup needs a definite message and code, so a
        // sample fills the gap. An earlier line that catches the sample makes the test fail.
        const auto message =
            Core::EnumFromName<EMsgType>(line.MsgType.empty() ? "MSG_GS2CL_CREATE_TROOP_RESPONSE" : line.MsgType);
        const auto code = Core::EnumFromName<EErrorCode>(line.ErrorCode.empty() ? "eEC_General_Error" : line.ErrorCode);
        // A name in the table that is no enumerator gives no value and ends the test here.
        ASSERT_TRUE(message && code);
        // Compares addresses, so the lookup must return this very line and not one with the same
        // content.
        EXPECT_EQ(ErrorCodeDisplayProcessor::GetExceptedErrorSetting(*message, *code), &line);
        // HandleType minus 1 is the index: type 2 takes the joined names at index 1. Type 1 has
        // one fixed key for all its lines.
        const std::string keys[] = {"Message_100001", line.MsgType + line.ErrorCode, line.MsgType, line.ErrorCode};
        std::string text;
        EXPECT_TRUE(LocalizationManager::GetTextValue(keys[line.HandleType - 1], text));
    }
}

}  // namespace
}  // namespace NetSystem
