// Answers that come once their window is closed and another alliance's page is open.

#include "alliance/GuildInitData.h"
#include "alliance/screens/AllianceWindowsClient.h"
#include "alliance/screens/board/GuildBoardUI.h"
#include "engine/ui/InputField.h"
#include "tools/standin/rules/alliance/AllianceAffairs.h"
#include "ui/loading/MaskHolders.h"

namespace Standin {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// PressAndLeave plays the whole scenario for one button; the tests prepare the server state that
// the buttons need and look at what must remain afterwards.
class LateAnswers : public AllianceWindowsClient {
protected:
    /// The answer to what the button asks for is held back until the player looks at the Auks.
    template <class Request>
    void PressAndLeave(UIName name, const char* button, Engine::DataPtr data = nullptr, const char* field = nullptr) {
        SCOPED_TRACE(button);
        const auto& window = Open(name, std::move(data));
        if (field) Find<Engine::InputField>(window, field).SetText("Ahoy");
        // The fault is set once the window is open and filled, so that it meets the request of the
        // button.
        Spoil<Request>(Fault::Late);
        int answered = 0;
        // Comparing the addresses of the schemas picks out this one type, so results of other
        // requests that the window sends do not end the wait below.
        server.onResult = [&](const Protocol::Object& request, EErrorCode) {
            answered += &request.Type() == &Request::Schema;
        };
        Find<Engine::Button>(window, button).Press();
        // Some buttons ask first, and then the request leaves once the box is confirmed.
        if (Boxes().IsShowing())
            Find<Engine::Button>(*AllWindows().GetUI(UIName::MessageBox), "_positiveButtonGo").Press();
        // The server must have dealt with the request before the window goes, or the test would
        // show nothing about a late answer.
        ASSERT_TRUE(world.PumpUntil([&] { return answered > 0; }));
        AllWindows().DestroyUI(name);
        AllWindows().Show(UIName::GuildUI, Engine::MakeData(auks));
        // The clock passes the delay while the page of the Auks is open, so the answer arrives
        // there.
        server.Jump(Server::LateBy);
        Settle();
        server.onResult = nullptr;
        EXPECT_THAT(Names(Await(UIName::GuildUI)), ElementsAre("[AUK] Auks"));
        // GuildUI is itself the page that shows the Auks, so it cannot be expected to be gone.
        if (name != UIName::GuildUI) {
            EXPECT_FALSE(IsShown(name));
        }
        EXPECT_THAT(WhoHoldsTheMask(), IsEmpty());
        EXPECT_THAT(Complaints(), testing::Each(testing::HasSubstr("AudioManager"))) << "which is silent here";
    }
};

TEST_F(LateAnswers, OpenNothingAndLeaveThePageOfAnotherAlliance) {
    // Each step gives a window something to press: player 90 to invite, player 91 to admit, tax
    // for the warehouse, a gift to receive and gold to pay with.
    ProfileOf(server.PlayerOf(90)).Name = "Marlow";
    FoundOwn();
    Alliance& own = *FindAlliance(server, gulls);
    TaxForAlliance(own, OnServer(), 21, 100'000);
    GiveAllianceGift(own, AllianceAffairs::UsualGift);
    Player& applicant = server.PlayerOf(91);
    ProfileOf(applicant).Name = "Nell";
    AddTo(own.Kept<AllianceAffairs::Applications>().verifyPlayerData).u64PlayerId = applicant.Id();
    Grant({{GoldItem, 1000}});
    Reconnect();
    Complaints();

    PressAndLeave<Wire::MSG_CL2GS_GUILD_SET_DATA_REQUEST>(UIName::GuildSettingUI, "ConfirmButton", nullptr,
                                                          "InputFieldPublicInfo");
    EXPECT_EQ(own.Data().bulletin, "Ahoy");
    PressAndLeave<Wire::MSG_CL2GS_GUILD_SET_FLAG_REQUEST>(UIName::GuildFlagUI, "saveButton");
    PressAndLeave<Wire::MSG_CL2GS_GUILD_INVITE_PLAYER_REQUEST>(UIName::GuildInvitationUI, "inviteButton");
    PressAndLeave<Wire::MSG_CL2GS_GUILD_VERIFY_REQUEST>(UIName::GuildVerifyUI, "permitButton");
    PressAndLeave<Wire::MSG_CL2GS_CONVERT_GUILD_WAREHOUSE_ITEM_REQUEST>(UIName::GuildWarehouseUI, "ExchangeButton");
    PressAndLeave<Wire::MSG_CL2GS_GUILD_WRITE_BOARD_REQUEST>(UIName::GuildBoardUI, "SendMessageButton",
                                                             std::make_shared<GuildBoardUI::GuildBoardInitData>(gulls),
                                                             "MessageInput");
    const auto gifts = std::make_shared<GuildUIInitData>();
    gifts->UiType = GuildUIType::Gift;
    PressAndLeave<Wire::MSG_CL2GS_GUILD_GIFT_REWARD_REQUEST>(UIName::GuildUI, "ReceiveButton", gifts);
}

TEST_F(LateAnswers, ToAnApplicationLeaveThePageOfAnotherAlliance) {
    // With verification on, the request becomes an application instead of an admission, and its
    // answer must not mark the page of the Auks as applied for.
    TernsOnServer().needVerify = true;
    PressAndLeave<Wire::MSG_CL2GS_GUILD_JOIN_REQUEST>(UIName::GuildUI, "applyButton", Engine::MakeData(terns));
    EXPECT_FALSE(IsSeen(AllWindows().GetUI(UIName::GuildUI)->GetObject(), "appliedButton"));
}

}  // namespace
}  // namespace Standin
