// The requests of a new connection go wrong in each way. Nobody is kept out by that, or asked to give up, and soon he
// has all that the server holds.

#include "net/messages/MessageUtility.h"
#include "protocol/codec/Registry.h"
#include "protocol/messages/HomeBase.h"
#include "samples/Meanwhile.h"
#include "social/chat/ChatSystem.h"
#include "social/mail/MailSystem.h"
#include "tools/loadtest/Agreement.h"
#include "tools/standin/HomeClient.h"
#include "tools/standin/Rules.h"
#include "tools/standin/rules/alliance/Alliances.h"
#include "tools/standin/rules/base/City.h"
#include "tools/standin/rules/social/Mail.h"
#include "tools/standin/rules/world/Kingdom.h"

namespace Standin {
namespace {

constexpr int ForGood = 10'000;

struct Trouble {
    const char* name;
    Fault fault;
    int times;
};

class NewConnection : public HomeClient {
protected:
    static constexpr double Minute = 60, LongestHope = 120;

    /// He has an alliance and each building, and has written something.
    void SetUp() override {
        Kingdom::Of(OnServer()).Natives();  // their alliances have the first ids
        FoundAlliance(OnServer(), "Gulls", "GUL");
        const auto& build = Rules::All().commands.at("setcitybuildinglevel");
        for (int spaceId = 1; spaceId <= 40; ++spaceId)
            if (BuildingOn(OnServer(), spaceId)) {
                const std::vector<std::string> words{std::to_string(spaceId), "1"};
                build(OnServer(), words);
            }
        ASSERT_NO_FATAL_FAILURE(LogIn());
        const auto line = std::make_shared<Wire::MSG_CL2GS_CHAT_REQUEST>();
        line->nChannelType = ChatSystem::ChannelType::World;
        line->strContent = "Ahoy";
        Send(line);
        Settle();
        server.onResult = [this](const Protocol::Object& request, EErrorCode result) {
            _results[request.Type().messageId] = result;
        };
    }

    /// He comes back to a world that has changed. Answers how long it takes until he is in, by the game's clock, or
    /// until he is asked to give up.
    double Return(const std::function<void(double waited)>& meanwhile = {}) {
        world.Step(5);  // the client gives up on a server that hangs up at once each time
        server.Cut(OnServer());
        EXPECT_TRUE(world.PumpUntil([] { return !Manager().IsGameConnected(); }));
        Samples::LetTheWorldMoveOn(OnServer());
        _results.clear();
        _wasAsked = false;
        EXPECT_TRUE(world.PumpUntil([] { return Manager().IsGameConnected(); }));
        for (double waited = 0;; ++waited) {
            Standin::Settle(world, server, &Subsystems::SystemManager::Instance);
            _wasAsked |= Utility::TakeMessageBox("SystemInitTooLong");
            if (Manager().IsAllSystemReady() || _wasAsked || waited >= LongestHope) return waited;
            if (meanwhile) meanwhile(waited);
            world.Step(1);
        }
    }
    /// Whether a notice answers the request, which nobody can refuse or miss.
    static bool IsNoticed(int request) {
        return NetSystem::MessageUtility::GetRequestResponseByRequest(request)->responseId < 0;
    }
    /// What he lacks, or has twice.
    std::vector<std::string> Differences() {
        auto lines = LoadTest::Differences(Manager(), OnServer());
        const auto compare = [&lines](const char* what, std::size_t here, std::size_t there) {
            if (here != there) lines.push_back(Core::Format("{0}: {1} here, {2} there", what, here, there));
        };
        std::size_t mails = 0;
        for (const auto tab : {MainSystemMailType::System, MainSystemMailType::BattleReport}) {
            MailModel::Groups groups;
            Get<MailSystem>().MailModelInst().GetMailGroupListByIndex(tab, groups);
            for (const auto& group : groups) mails += group->MailList().size();
        }
        compare("mails", mails, OnServer().Kept<MailBox>().mails.size());
        compare("lines", Get<ChatSystem>().ChatModelInst().WorldChatList.size(), 1);
        return lines;
    }

    std::map<int, EErrorCode> _results;  ///< of the last request of each kind
    bool _wasAsked = false;              ///< whether he gives up
};

class NewConnectionTest : public NewConnection, public testing::WithParamInterface<Trouble> {};

TEST_P(NewConnectionTest, NoRequestKeepsHimOut) {
    const auto& [name, fault, times] = GetParam();
    Return();
    auto requests = _results;
    requests.erase(Wire::MSG_CL2GS_SERVER_TIME_REQUEST::Schema.messageId);  // the test's own
    EXPECT_GE(requests.size(), 70u);
    for (const auto& [id, success] : requests) {
        SCOPED_TRACE(Protocol::FindMessage(id)->ShortName());
        server.Spoil(id, fault, times);
        const double waited = Return();
        if (times == ForGood) {
            EXPECT_LT(waited, LongestHope) << "he is asked about what he cannot do without";
        } else {
            ASSERT_FALSE(_wasAsked);
            ASSERT_LT(waited, Minute);
            Pass(Minute - waited, 5);
            for (const auto& [other, result] : requests)
                EXPECT_TRUE(IsNoticed(other) || _results[other] == result) << Protocol::FindMessage(other)->ShortName();
            EXPECT_THAT(Differences(), testing::IsEmpty());
        }
        server.Spoil(id, fault, 0);
    }
}

constexpr Trouble Troubles[] = {
    {"BusyOnce", Fault::Busy, 1},     {"BusySixTimes", Fault::Busy, 6},          {"BusyForGood", Fault::Busy, ForGood},
    {"SilentOnce", Fault::Silent, 1}, {"SilentForGood", Fault::Silent, ForGood}, {"AnsweredTwice", Fault::Twice, 1}};
INSTANTIATE_TEST_SUITE_P(EachRequest, NewConnectionTest, testing::ValuesIn(Troubles),
                         [](const auto& test) { return test.param.name; });

TEST_F(NewConnection, AServerThatWasAwayLetsHimInSoonAfterwards) {
    Return();
    auto requests = _results;
    requests.erase(Wire::MSG_CL2GS_SERVER_TIME_REQUEST::Schema.messageId);
    for (const auto& [fault, seconds] : {std::pair(Fault::Silent, 3), std::pair(Fault::Busy, 50)}) {
        SCOPED_TRACE(seconds);
        const auto spoil = [&](int times) {
            for (const auto& [id, result] : requests) server.Spoil(id, fault, times);
        };
        spoil(ForGood);
        const double waited = Return([&](double passed) {
            if (passed == seconds) spoil(0);
        });
        EXPECT_FALSE(_wasAsked);
        EXPECT_LT(waited, seconds + 20);
        Pass(30, 5);
        EXPECT_THAT(Differences(), testing::IsEmpty());
    }
}

}  // namespace
}  // namespace Standin
