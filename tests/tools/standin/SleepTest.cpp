// A device that sleeps, or whose clock is set, while the game is open.

#include "app/subsystems/SubsystemClasses.h"
#include "services/time/TimeManager.h"
#include "tools/standin/HomeClient.h"

namespace Standin {
namespace {

using namespace std::chrono_literals;

// Sets the machine's clock under a logged-in client and compares the time both sides arrive at.
class SleepTest : public HomeClient {
protected:
    void SetClockBy(std::chrono::seconds by) {
        world.GetClock().SetToday(world.GetClock().Today() + by);
        world.Step();
        Settle();
    }
    // The client's time is counted in seconds from 1970 to match the server's, which is in
    // milliseconds.
    double SecondsApart() {
        const auto client = Utility::Time::TimeManager::Instance()->ServerDateTime() - Core::DateTime(1970, 1, 1);
        return std::abs(client.TotalSeconds() - double(server.Now()) / 1000);
    }
};

TEST_F(SleepTest, ClientAndServerAgreeOnTheTimeAfterwards) {
    Manager().Attach(Subsystems::SubsystemClasses::Create(SubsystemType::TestSystem));
    LogIn();
    const std::int64_t begin = server.Now() / 1000;
    for (const std::chrono::seconds by : std::initializer_list<std::chrono::seconds>{8h, 240h, -240h, 10s, -10s}) {
        SetClockBy(by);
        EXPECT_LT(SecondsApart(), 1) << by.count();
    }
    // Only steps forward count: 8 and 240 hours and 10 seconds make 892,810 seconds. The steps
    // back add nothing, and the 60 seconds leave room for the frames in between.
    EXPECT_NEAR(double(server.Now() / 1000 - begin), 3600 * 248 + 10, 60);
}

}  // namespace
}  // namespace Standin
