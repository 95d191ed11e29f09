/*
 * Plays the start of a client up to its port and checks that it gets there, or is told why not.
 * One test arrives, joins an alliance behind the client's back and has it connect again. The
 * others hold the client halfway by keeping its items from it, then lock the account or refuse its
 * key, and follow the messages and buttons from there.
 */
#include "alliance/buildings/GuildBuildingSystem.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/MessageIds.h"
#include "protocol/messages/Session.h"
#include "startup/WholeClient.h"
#include "tables/world/WorldBuildingSettings.h"
#include "tools/standin/SameAttributes.h"
#include "tools/standin/rules/alliance/Alliances.h"
#include "tools/standin/rules/world/Kingdom.h"
#include "ui/Screen.h"
#include "ui/messages/MessageBoxManager.h"

namespace {

class ArrivalTest : public WholeClient {
protected:
    static constexpr int Items = int(EMsgType::MSG_CL2GS_LOAD_ITEMS_REQUEST);

    /// He gets no further, since the server keeps his items.
    void StartOnTheWayToThePort() {
        ASSERT_NO_FATAL_FAILURE(StartUp());
        // Set after StartUp and before the subsystems load. The wait below ends once the building
        // system exists, which is before the items could have come.
        server.Spoil(Items, Standin::Fault::Silent, 1000);
        ASSERT_TRUE(PlayUntil([] { return Manager().GetSubsystem(SubsystemType::BuildingSystem) != nullptr; }, 60));
    }
    void ExpectAllReady() {
        ASSERT_TRUE(PlayUntil([] { return Manager().IsGameConnected() && Manager().IsAllSystemReady(); }));
        Settle();
        for (int id = 0; id <= int(SubsystemType::CountSystem); ++id) {
            const auto* const subsystem = Manager().GetSubsystem(SubsystemType(id));
            EXPECT_TRUE(subsystem && subsystem->IsReady()) << Core::EnumName(SubsystemType(id));
        }
        Standin::ExpectSameAttributes(Get<PlayerSystem>(), OnServer());
    }
};

TEST_F(ArrivalTest, AllSubsystemsAreReadyWithAndWithoutAnAlliance) {
    server.onResult = [](const Protocol::Object& request, EErrorCode result) {
        // Checks the result of each request the server reports from here on, and names the message
        // that failed.
        EXPECT_EQ(result, EErrorCode::eEC_Success) << request.Type().messageId;
    };
    ASSERT_NO_FATAL_FAILURE(Arrive());
    ExpectAllReady();

    PlayUntil([] { return false; }, 5, 0.25);  // the client gives up on a server that hangs up at once
    // The client learns of the alliance only through the new connection that follows the cut.
    AdmitToAlliance(*AllianceOf(*Standin::Kingdom::Of(server).Natives().front()), OnServer());
    server.Cut(OnServer());
    // Without this wait the check below could pass on the old connection, before the client has
    // noticed the cut.
    ASSERT_TRUE(world.PumpUntil([] { return !Manager().IsGameConnected(); }));
    ExpectAllReady();
    const int fort = TableManager::WorldBuildingSettings::AllianceFortSetting()->WorldBuildingID;
    EXPECT_TRUE(Get<GuildBuildingSystem>().GetGuildBuildingInfo(fort));
}

TEST_F(ArrivalTest, WhoeverIsLockedOutOnTheWayToHisPortIsToldAndCanLogInAnew) {
    ASSERT_NO_FATAL_FAILURE(StartOnTheWayToThePort());
    Wire::MSG_GS2CL_DISCONNECT_NOTIFY notice;
    notice.type = EDisconnectType::eKICK_OUT_BY_BAN;
    OnServer().Notify(notice);
    ASSERT_TRUE(PlayUntil([] { return !Manager().IsGameConnected(); }));
    // Half a minute passes so that the message is seen to stay and not just to flash up.
    Until([] { return false; }, 30);
    EXPECT_TRUE(ShowsText(world, "This account is locked."));
    ASSERT_TRUE(PressButton(world, "Other accounts"));
    EXPECT_TRUE(UntilIn(SceneType::LoginScene));
}

TEST_F(ArrivalTest, WhoseAccessKeyIsRefusedOnTheWayToHisPortIsToldAndArrivesWithANewOne) {
    ASSERT_NO_FATAL_FAILURE(StartOnTheWayToThePort());
    // Has to come before the new login, which is to be refused with this key.
    areKeysValid = false;
    Manager().Disconnect(true);
    Manager().Relogin();
    const auto& boxes = *Utility::MessageBoxManager::Instance();
    ASSERT_TRUE(world.PumpUntil([&] { return boxes.IsShowing(); }));
    ASSERT_TRUE(Until([this] { return ShowsText(world, "Try again"); }));
    areKeysValid = true;
    // Ends the silence about the items; without it the client would get a valid key and still wait
    // on the way.
    server.Spoil(Items, Standin::Fault::Silent, 0);
    ASSERT_TRUE(PressButton(world, "OK"));
    EXPECT_TRUE(PlayUntil([] { return IsIn(SceneType::MainScene); }, 60)) << testing::PrintToString(world.complaints);
    ExpectAllReady();
}

}  // namespace
