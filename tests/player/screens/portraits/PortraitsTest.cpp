/*
 * Checks the portrait widget and the windows in which a player chooses a head, a frame and a role.
 * A widget may have to ask the server about a name, so the tests change their mind, hide it or let
 * time pass between question and answer, and then read the name of the sprite shown. The window
 * tests press entries and save, then compare the profile on the server with what the player's own
 * widgets show.
 */
#include "player/ProfileClient.h"
#include "player/screens/portraits/PlayerPortraitPanel.h"
#include "player/screens/portraits/RoleSelector.h"
#include "player/screens/portraits/SelectRoleUI.h"
#include "player/screens/portraits/VipFramePanel.h"
#include "protocol/messages/Records.h"
#include "protocol/messages/Session.h"

namespace Standin {
namespace {

using testing::EndsWith;

class PortraitsTest : public ProfileClient {
protected:
    PlayerPortraitIconUI& MakePortrait() { return *Make("Portrait level").GetInChildren<PlayerPortraitIconUI>(); }
    static std::string Head(const PlayerPortraitIconUI& widget) { return Picture(widget.GetObject(), "PortraitIcon"); }
    template <class Entry>
    static void Choose(const Engine::SceneObject& window, std::size_t index) {
        // The entry type depends on the template parameter, so the word template is needed before
        // Get.
        window.GetAllInChildren<Entry>().at(index)->template Get<Engine::Button>()->Press();
    }
};

TEST_F(PortraitsTest, AHiddenWidgetAsksOnlyWhenEnabledAndForTheLastName) {
    ProfileOf(Stranger()).PhotoHeadId = 7;
    auto& widget = MakePortrait();
    widget.GetObject().SetActive(false);
    widget.ShowOtherPlayer("Nobody");
    // The second name replaces the first while the widget is hidden. Nothing is asked yet, so even
    // after Settle the head is still number 1.
    widget.ShowOtherPlayer(StrangerName());
    Settle();
    EXPECT_THAT(Head(widget), EndsWith("_1"));

    // A question that hiding cuts short is taken up again.
    widget.GetObject().SetActive(true);
    widget.GetObject().SetActive(false);
    Settle();
    widget.GetObject().SetActive(true);
    Settle();
    EXPECT_THAT(Head(widget), EndsWith("_7"));
}

TEST_F(PortraitsTest, TheLastCallDecidesWhatIsSeen) {
    ProfileOf(Stranger()).PhotoHeadId = 7;
    const auto photo = std::make_shared<Wire::PlayerPhoto>();
    photo->nHeadId = 3;
    // This is no web address, so the widget falls back on the head number.
    photo->strUrl = "ftp://no.web.address";
    photo->level = 5;
    auto& widget = MakePortrait();
    widget.ShowOtherPlayer(StrangerName());
    // The question about the stranger is still open here. Its answer, head 7, must not replace the
    // photo that is set afterwards.
    widget.ShowDefaultSystem();
    widget.ShowPhoto(photo);
    Settle();
    EXPECT_THAT(Head(widget), EndsWith("_3"));
    EXPECT_EQ(Text(widget.GetObject(), "LevelText"), "Lv. 5");

    // A row of a list that showed an opponent in between.
    const auto opponent = std::make_shared<Wire::PlayerPhoto>();
    opponent->nHeadId = 63003;
    widget.ShowNPCPhoto(opponent);
    Settle();
    EXPECT_THAT(Head(widget), EndsWith("Skarn"));
    EXPECT_THAT(Picture(widget.GetObject(), "FrameImage"), EndsWith("Npc"));
    // There is no Settle after this call: the face of the opponent must give way at once.
    widget.ShowPhoto(photo);
    EXPECT_THAT(Head(widget), EndsWith("_3"));
}

TEST_F(PortraitsTest, AFaceThatIsOnItsWayIsNobodyElses) {
    const auto friends = std::make_shared<Wire::PlayerPhoto>(), strangers = std::make_shared<Wire::PlayerPhoto>();
    friends->nHeadId = 3;
    strangers->strUrl = "http://localhost:1/face.png";
    auto& widget = MakePortrait();
    widget.ShowPhoto(friends);
    // The test does not wait before it looks. While the picture is being fetched, the widget must
    // show head 1 and not keep the friend's head 3.
    widget.ShowPhoto(strangers);
    EXPECT_THAT(Head(widget), EndsWith("_1")) << "the stranger's server may never answer";
}

TEST_F(PortraitsTest, SavingOneStripKeepsTheOtherAndOnlyOwnPortraitsFollow) {
    auto &own = MakePortrait(), &other = MakePortrait();
    own.ShowOtherPlayer(Me().PlayerName().Value());
    other.ShowOtherPlayer(StrangerName());
    Me().RequestChangePortrait(4, 101);

    auto& window = Open(UIName::PlayerPortraitUI);
    // Entries count from 0 and heads from 1, so entry 8 is head 9. Saving it must leave frame 101
    // as it was.
    Choose<PortraitBtn>(window, 8);
    Tap(window, "saveBtn");
    EXPECT_EQ(ProfileOf(OnServer()).PhotoHeadId, 9);
    EXPECT_EQ(ProfileOf(OnServer()).PhotoFrameId, 101);
    EXPECT_THAT(Head(own), EndsWith("_9"));
    EXPECT_THAT(Head(other), EndsWith("_1"));
    GainExp(OnServer(), 800);
    Settle();
    EXPECT_EQ(Text(own.GetObject(), "LevelText"), "Lv. 2");
    EXPECT_EQ(Text(other.GetObject(), "LevelText"), "Lv. 1");

    // What was tried and not saved is forgotten.
    Choose<PortraitBtn>(window, 1);
    Open(UIName::PlayerPortraitUI);
    Choose<VipFrameBtn>(window, 0);
    Tap(window, "saveBtn");
    EXPECT_EQ(ProfileOf(OnServer()).PhotoHeadId, 9);
    EXPECT_EQ(ProfileOf(OnServer()).PhotoFrameId, 0);

    // Another device has chosen a head while the connection was away.
    ProfileOf(OnServer()).PhotoHeadId = 7;
    // With frame 101 stored again, picking frame 0 is a real change. The save must carry the new
    // head 7 and not the 9 that the client knew before the connection was lost.
    ProfileOf(OnServer()).PhotoFrameId = 101;
    Reconnect();
    Choose<VipFrameBtn>(window, 0);
    Tap(window, "saveBtn");
    EXPECT_EQ(ProfileOf(OnServer()).PhotoHeadId, 7);
}

TEST_F(PortraitsTest, AFrameIsLockedUntilItsVipLevelAndStaysOpenAboveIt) {
    auto& window = Open(UIName::PlayerPortraitUI);
    const auto& save = Find<Engine::Button>(window, "saveBtn");
    Choose<VipFrameBtn>(window, 3);
    // Picking a free head afterwards must not unlock the button while the locked frame is still
    // chosen.
    Choose<PortraitBtn>(window, 2);
    EXPECT_FALSE(save.IsInteractable());
    EXPECT_EQ(Text(window.GetAllInChildren<VipFrameBtn>()[3]->GetObject(), "lockText"), "VIP 3");

    GainVipExp(OnServer(), 8'500);
    Settle();
    EXPECT_TRUE(save.IsInteractable()) << "the window is open meanwhile";
    Open(UIName::PlayerPortraitUI);
    for (std::size_t frame = 0; frame <= 5; ++frame) {
        Choose<VipFrameBtn>(window, frame);
        // The frame's number is also the VIP level it needs. The index is unsigned and the level
        // signed, so std::cmp_less_equal compares them without conversion.
        EXPECT_EQ(save.IsInteractable(), std::cmp_less_equal(frame, Me().Vip().Value())) << frame;
    }
    // Without a level above 3 the loop would not show that frame 3 stays open beyond its own
    // level.
    EXPECT_GT(Me().Vip().Value(), 3);
}

TEST_F(PortraitsTest, TheCarouselTurnsOneMoveAtATimeAndTheServerAgreesToTheRole) {
    auto& window = Open(UIName::SelectRoleUI, Engine::MakeData(0));
    auto& carousel = *window.GetInChildren<RoleSelector>();
    EXPECT_EQ(Text(window, "roleInfo"), "A quick mind from the docks.");
    carousel.Move(1);
    // The second move comes while the first is still turning. It must wait and not be lost, so
    // both together lead to index 2.
    carousel.Move(1);
    Pass(1, 0.1);
    EXPECT_EQ(carousel.SelectedIndex(), 2);
    std::vector<float> places;
    for (const Engine::Transform* const view : Find<Engine::Transform>(window, "content").Children())
        if (view->GetObject().IsActive())
            places.push_back(view->GetObject().Get<Engine::RectTransform>()->AnchoredPosition().x);
    // The chosen view stands in the middle at 0, with one neighbour 330 to each side. The first
    // view stands on the right, since the circle starts again after the last.
    EXPECT_THAT(places, testing::ElementsAre(330, -330, 0));

    window.Get<SelectRoleUI>()->Confirm();
    // The window stays open until the server has agreed; only the answer that Settle lets in
    // closes it.
    EXPECT_TRUE(AllWindows().IsShow(UIName::SelectRoleUI));
    Settle();
    EXPECT_EQ(ProfileOf(OnServer()).PhotoRoleId, 103);
    EXPECT_FALSE(AllWindows().IsShow(UIName::SelectRoleUI));
}

}  // namespace
}  // namespace Standin
