#include "alliance/screens/AllianceWindowsClient.h"
#include "alliance/screens/relations/RelationListItem.h"
#include "alliance/screens/relations/RelationSettingPanel.h"
#include "engine/ui/Toggle.h"
#include "tools/standin/Rules.h"

namespace Standin {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// The player's own alliance is the gulls; terns and auks are the others. Relations begin as
// neutral.
class Relations : public AllianceWindowsClient {
protected:
    // The message id given to Spoil so that the request behind the confirm button is refused.
    static constexpr int ModifyRequest = 13673;

    void SetUp() override {
        AllianceWindowsClient::SetUp();
        FoundOwn();
    }

    // Inactive objects are included because the panel closes by being deactivated and would not be
    // found otherwise.
    Engine::SceneObject& OpenPanel(int guildId) {
        auto& page = OpenAlliance(guildId);
        Tap(page, "relationButton");
        return page.GetInChildren<RelationSettingPanel>(Engine::Inactive::Include)->GetObject();
    }
    // Pressing the chosen toggle again takes the choice back, so two calls with one name leave
    // nothing chosen.
    static void Choose(const Engine::SceneObject& panel, std::string_view toggle) {
        Find<Engine::Toggle>(panel, toggle).Press();
    }
    // Hidden and disabled both count as not pressable. Tests that care which of the two it is ask
    // IsSeen as well.
    static bool CanPress(const Engine::SceneObject& root, std::string_view name) {
        return IsSeen(root, name) && Find<Engine::Button>(root, name).IsInteractable();
    }
    // Reads the server's record, so a client that merely shows a new relation does not pass.
    EGuildRelation ToTerns() { return RelationBetween(*FindAlliance(server, gulls), terns); }
    /// The leader of the Terns wants to be their ally.
    void BeAskedByTerns() {
        // Runs the server's rule as if Ann had sent the request, without a client of hers. The
        // rule needs a response to fill in, which nobody reads; the player learns of the request
        // through Settle.
        Wire::MSG_CL2GS_GUILD_UPDATE_RELATION_REQUEST request;
        request.targetPackGuildId = gulls;
        request.relationType = EGuildRelation::eAlliance;
        const auto& rule = Rules::All().requests.at(&request.Type());
        rule.apply(Ann(), request, rule.response->create().get());
        Settle();
    }
};

TEST_F(Relations, OnlyAChoiceThatChangesSomethingCanBeSent) {
    const auto& chooser = OpenPanel(terns);
    EXPECT_FALSE(CanPress(chooser, "ConfirmButton")) << "nothing is chosen";
    Choose(chooser, "FriendlyToggle");
    EXPECT_TRUE(CanPress(chooser, "ConfirmButton"));
    Choose(chooser, "FriendlyToggle");
    EXPECT_FALSE(CanPress(chooser, "ConfirmButton")) << "nothing is chosen any longer";

    Choose(chooser, "FriendlyToggle");
    // After a refusal the panel stays open with its choice, so the second tap sends the same wish
    // without a new press.
    server.Spoil(ModifyRequest, Fault::Refuse);
    Tap(chooser, "ConfirmButton");
    EXPECT_EQ(ToTerns(), EGuildRelation::eNeutral);
    EXPECT_TRUE(chooser.IsActive());
    Tap(chooser, "ConfirmButton");
    EXPECT_EQ(ToTerns(), EGuildRelation::eFriendly);
    EXPECT_FALSE(chooser.IsActive());

    OpenPanel(terns);
    EXPECT_EQ(Text(chooser, "CurrentRelationText"), "Now: Friendly");
    EXPECT_FALSE(CanPress(chooser, "ConfirmButton")) << "they are friends already";
    // An alliance needs the other side's consent, so the application button takes the place of the
    // confirm button.
    Choose(chooser, "AlliesToggle");
    EXPECT_FALSE(IsSeen(chooser, "ConfirmButton"));
    EXPECT_TRUE(CanPress(chooser, "ApplicationButton"));
    OpenPanel(auks);
    EXPECT_EQ(Text(chooser, "CurrentRelationText"), "Now: Neutral");
    EXPECT_FALSE(CanPress(chooser, "ApplicationButton"));
    // The answer concerns the Terns while the panel shows the Auks. Closing on any successful
    // answer would fail here.
    Get<GuildSystem>().RequestModifyRelation(terns, EGuildRelation::eHostile);
    Settle();
    EXPECT_TRUE(chooser.IsActive()) << "that answer was not about the Auks";

    Choose(chooser, "HostileToggle");
    // The general result says success and only the second field reports the full list, so both
    // have to be looked at.
    Wire::MSG_GS2CL_GUILD_UPDATE_RELATION_RESPONSE full;
    full.nResult = EErrorCode::eEC_Success;
    full.nRelationResult = EGuildResultRelation::eGRR_RelationFull;
    Hear(full);
    Settle();
    EXPECT_EQ(LastHint(), "Your alliance cannot have more enemies.");
}

TEST_F(Relations, TheirRequestOutlivesTheOwnAndIsAnswered) {
    Get<GuildSystem>().RequestModifyRelation(terns, EGuildRelation::eAlliance);
    Settle();
    const auto& window = Open(UIName::GuildRelationManageUI);
    EXPECT_THAT(Names(window, "GuildName"), ElementsAre("[TRN]Terns"));
    // The entry of the requests reads sent/received: "1/0" after the own request, "1/1" after the
    // Terns', and "0/1" once the own is cancelled. The others are relations held against their
    // limit, so agreeing turns "0/3" into "1/3".
    EXPECT_THAT(Names(window, "Amount"), ElementsAre("0/10", "0/10", "0/3", "1/0"));
    BeAskedByTerns();
    EXPECT_THAT(Names(window, "Amount"), ElementsAre("0/10", "0/10", "0/3", "1/1"));
    Tap(window, "CancelButton");
    EXPECT_THAT(Names(window, "Amount"), ElementsAre("0/1", "0/10", "0/10", "0/3"));
    Tap(window, "ReplyButton");
    EXPECT_EQ(Question(), "[TRN] Terns wants to be your ally. Do you agree?");
    Agree();
    EXPECT_EQ(ToTerns(), EGuildRelation::eAlliance);
    EXPECT_THAT(Names(window, "Amount"), ElementsAre("0/0", "0/10", "0/10", "1/3"));
    EXPECT_THAT(Names(window, "GuildName"), IsEmpty()) << "of the requests";

    // Opened anew, the window shows the allies rather than the requests, which are now empty.
    Open(UIName::GuildRelationManageUI);
    EXPECT_THAT(Names(window, "GuildName"), ElementsAre("[TRN]Terns")) << "of the allies";
    window.GetInChildren<RelationListItem>()->OnClickGuildButton();
    EXPECT_THAT(Names(Await(UIName::GuildUI)), ElementsAre("[TRN] Terns"));
    Open(UIName::GuildRelationManageUI);
    Tap(window, "RemoveAlliesButton");
    EXPECT_EQ(ToTerns(), EGuildRelation::eNeutral);
    EXPECT_TRUE(IsSeen(window, "NothingObj"));

    BeAskedByTerns();
    Open(UIName::GuildRelationManageUI);
    Tap(window, "ReplyButton");
    Decline();
    EXPECT_EQ(ToTerns(), EGuildRelation::eNeutral);
    // Declining removes the request as well, or the first entry would still read "0/1".
    EXPECT_THAT(Names(window, "Amount"), ElementsAre("0/0", "0/10", "0/10", "0/3"));
}

}  // namespace
}  // namespace Standin
