// A player in his port is told what no good server would tell.

#include <chrono>

#include "base/screens/hud/MainUi.h"
#include "base/screens/hud/PortScreen.h"
#include "defences/towers/PowerTowerSystem.h"
#include "jobs/screens/MainScheduleUI.h"
#include "net/messages/GoogleProtocolBufMessage.h"
#include "protocol/codec/Schema.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/HomeBase.h"
#include "protocol/messages/Mail.h"
#include "protocol/messages/Session.h"
#include "protocol/messages/WorldMap.h"
#include "tools/loadtest/Agreement.h"

namespace {

// Feeds invented server messages straight into the client and checks that it copes with them.
// SetUp brings the player into his port, and Hear fills one message and hands it to the manager,
// as if it had come from outside. The TellOf methods and TellLongTexts use Hear to send floods and
// huge strings. One test counts the requests that a flood provokes, then cuts the connection and
// expects client and server to agree again. The other sends a single teleport and follows the
// player to the map and back.
class MisbehavingServerTest : public PortScreen {
protected:
    static constexpr int Headquarters = 1;

    void SetUp() override {
        // A fatal failure within Enter ends just Enter, so without the wrapper SetUp would go on
        // in a port that was not reached.
        ASSERT_NO_FATAL_FAILURE(Enter());
        LeaveWindows();
    }
    template <class Message>
    void Hear(const std::function<void(Message&)>& fill) {
        const auto message = std::make_shared<Message>();
        // Compiled just for messages that have this field. It comes before fill, so a caller can
        // still replace the success by another code.
        if constexpr (requires { message->nResult; }) message->nResult = EErrorCode::eEC_Success;
        fill(*message);
        Manager().OnReceiveMessage(*NetSystem::GoogleProtocolBufMessage::Allocate(Message::Schema.messageId, message));
    }

    void TellOfTowers(int count) {
        Hear<Wire::MSG_GS2CL_GET_POWER_TOWER_LIST_RESPONSE>([&](auto& list) {
            for (int id = 1; id <= count; ++id)
                list.powerTower.emplace_back(std::make_shared<Wire::PowerTowerInfo>())->id = id;
        });
    }
    /// Every second one ends at once, the others stay.
    void TellOfJobs(int count) {
        // Here the notices come singly: a count of 6000 makes 6000 new jobs and 3000 endings, 9000
        // messages in sum, and leaves the 3000 jobs with odd numbers.
        for (int uid = 1; uid <= count; ++uid) {
            Hear<Wire::MSG_GS2CL_MODIFY_SCHEDULE_NOTIFY>([&](auto& notice) {
                notice.schedule = std::make_shared<Wire::ScheduleInfo>();
                notice.schedule->uId = 1'000'000 + uid;
                notice.schedule->type = int(EScheduleType::eResearch);
            });
            if (uid % 2 != 0) continue;
            Hear<Wire::MSG_GS2CL_DUE_SCHEDULE_NOTIFY>([&](auto& notice) { notice.ScheduleUid = 1'000'000 + uid; });
        }
    }
    void TellOfMails(int count) {
        Hear<Wire::MSG_GS2CL_MAIL_GET_SHORT_RESPONSE>([&](auto& list) {
            for (int id = 1; id <= count; ++id) list.mailIds.push_back(std::uint64_t(1'000'000 + id));
        });
        Hear<Wire::MSG_GS2CL_PLAYERCHAT_GET_SHORT_RESPONSE>([&](auto& list) {
            for (int id = 1; id <= count; ++id) list.playerChatIds.push_back(std::uint64_t(1'000'000 + id));
        });
    }
    // The same text goes into four fields, so a size of 10'000'000 means 40 million characters to
    // take in.
    void TellLongTexts(std::size_t size) {
        const std::string text(size, 'x');
        Hear<Wire::MSG_GS2CL_ATTRIBUTE_NOTIFY>([&](auto& notice) {
            notice.attribute = std::make_shared<Wire::PlayerBaseAttribute>();
            notice.attribute->Name = text;
        });
        Hear<Wire::MSG_GS2CL_CHAT_NOTIFY>([&](auto& notice) {
            notice.nChannelType = 1;
            notice.chat = std::make_shared<Wire::ChatContent>();
            notice.chat->strPlayerName = text;
            notice.chat->contentParameter = std::make_shared<Wire::ChatContentParameter>();
            notice.chat->contentParameter->strContent = text;
        });
        Hear<Wire::MSG_GS2CL_ANNOUNCEMENT_CHAT_NOTIFY>([&](auto& notice) {
            notice.chat = std::make_shared<Wire::Announcement>();
            notice.chat->content = text;
            // The span starts at the server's present time, so that the announcement is current
            // when it arrives.
            notice.chat->start_time = OnServer().Now();
            notice.chat->end_time = OnServer().Now() + 100;
        });
    }
};

TEST_F(MisbehavingServerTest, ThePortStaysUsableAndIsRightAgainAfterANewConnection) {
    // The callback holds its own share of the map, which therefore outlives this function if an
    // ASSERT leaves it before the callback is reset.
    const auto requests = std::make_shared<std::map<std::string, int>>();
    server.onResult = [requests](const Protocol::Object& request, EErrorCode) {
        ++(*requests)[std::string(request.Type().ShortName())];
    };
    // This measures real time, unlike PlayFor, so the limit at the end catches a flood that makes
    // the client slow.
    const auto start = std::chrono::steady_clock::now();
    Windows().GetUI(UIName::MainUI)->Get<MainUi>()->ClickSchedule(int(ShowScheduleType::Growing));
    TellOfTowers(200'000);
    TellOfJobs(6000);
    TellOfMails(200'000);
    TellLongTexts(10'000'000);
    PlayFor(3);
    requests->erase("MSG_CL2GS_SERVER_TIME_REQUEST");  // the test's own
    // Old mails may be gone, so many batches in vain are no reason to give up the newer ones.
    for (const auto& [name, count] : *requests) EXPECT_LE(count, name.ends_with("GET_DETAIL_REQUEST") ? 50 : 3) << name;
    Focus(Headquarters);
    LeaveWindows();

    server.Cut(OnServer());
    // The loss has to be seen first. Otherwise the next wait could be met at once by the old
    // connection, before anything was loaded anew.
    ASSERT_TRUE(PlayUntil([] { return !Manager().IsGameConnected(); }));
    ASSERT_TRUE(PlayUntil([] { return Manager().IsGameConnected() && Manager().IsAllSystemReady(); }, 60));
    PlayFor(2);
    EXPECT_THAT(LoadTest::Differences(Manager(), OnServer()), testing::IsEmpty());
    // The 200'000 towers were told to the client alone, so none of them may outlast the new
    // connection.
    EXPECT_EQ(Get<PowerTowerSystem>().TotalTowerCount(), 0);
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::minutes(10));
    server.onResult = nullptr;
}

TEST_F(MisbehavingServerTest, ATeleportThatNobodyAskedForLeadsToTheMapAndBack) {
    Hear<Wire::MSG_GS2CL_TELEPORT_NOTIFY>([](auto& notice) {
        notice.kingdomId = 1;
        notice.positionX = notice.positionY = 300;
        notice.reason = ETeleportResaon::eTELEPORT_REASON_RANDOM;
    });
    ASSERT_TRUE(PlayUntil([] { return IsIn(SceneType::WorldScene); })) << testing::PrintToString(world.complaints);
    PlayFor(2);
    LeaveWindows();
    Tap(UIName::MainUI, "Scene");
    EXPECT_TRUE(PlayUntil([] { return IsIn(SceneType::MainScene); })) << ShownWindows();
}

}  // namespace
