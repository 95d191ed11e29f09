/*
 * Plays the main window of the HUD in a running port and reads the outcome from its named parts.
 * The fixture enters the port and waits until the window has faded in. The tests then drive it
 * through commands, server notifications, events and taps, and let some time pass before they
 * look, since many changes arrive over several frames. Scene changes recur throughout, because the
 * window outlives them and has to rearrange itself for the place it is in.
 */
#include "base/screens/hud/MainUi.h"

#include "alliance/model/GuildInfo.h"
#include "alliance/system/GuildSystem.h"
#include "base/screens/hud/MainResourceUi.h"
#include "base/screens/hud/PortScreen.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "events/catalogue/CutsceneEvents.h"
#include "events/catalogue/WorldMapEvents.h"
#include "items/ReousrceUseUiData.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Session.h"
#include "services/settings/GameConfig.h"
#include "store/StoreSystem.h"
#include "tables/growth/TalentSettings.h"
#include "ui/hints/HintManager.h"
#include "world/sync/WorldMapSystemEvents.h"

namespace {

using CommonUtility::EventSystem::EventSystem;
using testing::HasSubstr;
using testing::Not;

class MainUiTest : public PortScreen {
protected:
    void SetUp() override {
        Enter();
        PlayFor(3);  // it fades in after the opening
    }

    static Engine::SceneObject& Part(std::string_view name) { return Named(UIName::MainUI, name); }
    static MainUi& Hud() { return *Window(UIName::MainUI).Get<MainUi>(); }
    template <class Event>
    static void Send(Event event) {
        EventSystem::Instance().SendEvent(std::move(event), true);
    }
    // A button counts as slid out when its anchored x is exactly 0, so a slide must have ended
    // before this is asked. The result follows the order of the names here, not the order on the
    // screen.
    std::vector<std::string> SideButtons() {
        std::vector<std::string> out;
        for (const char* const name : {"dailyReward", "guildHelp", "guildGift"})
            if (Part(name).GetTransform().AsRect()->AnchoredPosition().x == 0) out.emplace_back(name);
        return out;
    }
};

TEST_F(MainUiTest, ALevelUpThatOpensJustBeforeAChangeOfScenesComesBack) {
    NewbieManager::Instance()->lockShow = false;
    Get<PlayerSystem>().EnableShowLevel = true;
    Get<PmSystem>().ProcessCommand("pm addattr exp 1000");
    ASSERT_TRUE(PlayUntil([] { return IsShown(UIName::PlayerLevelUpUI); }));
    // The scene changes while the window is still unread, so it has to return in the new scene.
    // Once Back has closed it there, the next change must not bring it up again.
    GoTo(SceneType::WorldScene);
    EXPECT_TRUE(PlayUntil([] { return IsShown(UIName::PlayerLevelUpUI); }));
    PressBack();
    EXPECT_FALSE(IsShown(UIName::PlayerLevelUpUI));
    GoTo(SceneType::MainScene);
    PlayFor(1);
    EXPECT_FALSE(IsShown(UIName::PlayerLevelUpUI)) << "he has seen it";
}

TEST_F(MainUiTest, AResourceShowsItsStockAgainstItsLimitAndOffersItsCards) {
    struct Case {
        std::int64_t stock, limit;
        const char* text;
        float fill;
        bool isFull;
    };
    auto& oil = *Part("Oil").Get<MainResourceUi>();
    const auto& amount = *ObjectNamed(Part("Oil"), "AmountText").Get<Engine::TextGraphic>();
    const Engine::Color usual = amount.GetColor();
    // The first fill is 999 / 3996 = 0.25. The second stock exceeds its limit, so the fill stops
    // at 1; it also needs more than 32 bits. A limit of 0 counts as full.
    for (const auto& [stock, limit, text, fill, isFull] :
         {Case{999, 3996, "999", 0.25f, false}, Case{5'000'000'000, 100, "5B", 1, true}, Case{0, 0, "0", 1, true}}) {
        oil.Refresh(stock, limit);
        EXPECT_EQ(amount.GetText(), text);
        EXPECT_EQ(ObjectNamed(Part("Oil"), "FillImage").Get<Engine::Image>()->FillAmount(), fill) << text;
        EXPECT_EQ(amount.GetColor() != usual, isFull) << text;
    }

    // The update from this command replaces the made-up figures of the loop, so the text shows the
    // real stock again, with the 2000 included.
    Command("pm addattr oil 2000");
    EXPECT_EQ(amount.GetText(), "12K");
    Tap(Part("Oil"));
    ASSERT_TRUE(IsShown(UIName::ResourceUseUI));
    EXPECT_EQ(Engine::TakeData<ReousrceUseUiData>(Windows().GetUI(UIName::ResourceUseUI)->InitData()).targetRecourceId,
              123);
}

TEST_F(MainUiTest, HintsCountDownUntilTheNextTouch) {
    Tap(Part("Energy"));
    // Energy is still at 100 of 100, so there is nothing to count down. The two commands below
    // leave both stocks short.
    EXPECT_THAT(TextOf(Part("Content")), Not(HasSubstr("Full in")));

    Command("pm addattr energy -10");
    Command("pm addattr stamina -2");
    EXPECT_EQ(TextOf(Part("EnergyText")), "90 / 100");
    EXPECT_EQ(TextOf(Part("StaminaText")), "58 / 60");
    const std::string before = TextOf(Part("Content"));
    EXPECT_THAT(before, HasSubstr("Full in"));
    // Longer than a second, so a countdown in seconds must have moved on.
    PlayFor(1.5);
    EXPECT_NE(TextOf(Part("Content")), before);

    Tap(Part("Stamina"));
    // One hint serves both parts: it moves under the part that was tapped last.
    EXPECT_EQ(Part("hint").Parent(), &Part("Stamina"));
    // Stamina lacks 2 points, so the time until it is full is about twice the time to the next
    // point: just under 12 minutes against just under 6. The last digit stays open because time
    // has run since the command.
    EXPECT_THAT(TextOf(Part("Content")), testing::ContainsRegex("used today: 0/1.*Next point in.*00:05:5.*00:11:5"));
    Tap("Mail");
    EXPECT_FALSE(Part("hint").IsActive());
}

TEST_F(MainUiTest, TalentPointsAreNoNewsOnceAllIsLearnt) {
    const Engine::SceneObject& count = ObjectNamed(Part("Profile"), "count");
    Wire::MSG_GS2CL_TALENT_INFO_NOTIFY talents;
    talents.talentPoint = 3;
    OnServer().Notify(talents);
    PlayFor(0.5);
    EXPECT_TRUE(count.IsActive());
    EXPECT_EQ(TextOf(count), "3");
    // A level id is the talent id * 100 + the level, so level 5 of talent 7 would be 705. The
    // message still carries 3 points: the count must vanish because nothing is left to learn, not
    // because the points are gone.
    for (const auto& talent : TableManager::TalentSettings::GetAll())
        talents.talentLevelId.push_back(talent.TalentID * 100 +
                                        TableManager::TalentLevelSettings::GetMaxLevel(talent.TalentID));
    OnServer().Notify(talents);
    PlayFor(0.5);
    EXPECT_FALSE(count.IsActive());
}

TEST_F(MainUiTest, TheDailyRewardComesBeforeGiftsAndAgainOnANewDay) {
    EXPECT_TRUE(Part("joinGuildObj").IsActive());
    GuildInfo gulls;
    gulls.Name = "Gulls";
    gulls.ShortName = "GULL";
    Get<GuildSystem>().RequestCreateGuild(gulls);
    ASSERT_TRUE(PlayUntil([] { return Get<GuildSystem>().IsJoinGuild(); }));
    Command("pm addguildgift");
    PlayFor(1);
    EXPECT_FALSE(Part("joinGuildObj").IsActive());
    // The gift is there already, but it waits: the reward holds the place until it has been
    // collected.
    EXPECT_THAT(SideButtons(), testing::ElementsAre("dailyReward"));

    Get<StoreSystem>().SendSignInReward();
    PlayFor(1);
    EXPECT_THAT(SideButtons(), testing::ElementsAre("guildGift"));

    // A whole day in one step, so the daily change is passed whatever the hour at the start. The
    // gift, still uncollected, has to give way again.
    world.Step(86400);
    PlayFor(8);
    EXPECT_THAT(SideButtons(), testing::ElementsAre("dailyReward"));
}

TEST_F(MainUiTest, SwitchedOffItStaysOffOverASceneChangeAndComesBackArrangedForIt) {
    SetLevel(1, 2);
    Rig().MoveTargetPositionToScreenCenter({9, 0, 0});  // away from home
    PlayFor(0.2);
    EXPECT_TRUE(Part("unlockBtn").IsActive());
    EXPECT_FALSE(Part("homeBtn").IsActive());

    // Switched off in one scene and on again in the next: the change itself must not show the
    // window, and its parts must then suit the world map, not the port it was hidden in.
    Send(MainUIActiveEvent::Allocate(false));
    GoTo(SceneType::WorldScene);
    EXPECT_FALSE(IsHudShown());
    Send(MainUIActiveEvent::Allocate(true));
    Send(MoveWorldCameraToEvent::Allocate({600, 600}, 1, false));
    PlayFor(0.2);
    EXPECT_FALSE(Part("unlockBtn").IsActive());
    EXPECT_TRUE(Part("homeBtn").IsActive());
    EXPECT_FALSE(Part("portButtons").IsActive());

    // Only the last of several questions opens the window.
    world.complaints.clear();
    // Both requests are under way at once. The complaints were emptied just before, so the check
    // below covers what these two cause.
    Hud().ShowWorld();
    Hud().ShowWorld();
    PlayFor(1);
    EXPECT_TRUE(IsShown(UIName::KingdomSelectUI));
    EXPECT_THAT(world.complaints, testing::IsEmpty());
    PressBack();

    Tap("Port");
    ASSERT_TRUE(PlayUntil([] { return IsIn(SceneType::MainScene) && IsHudShown(); }));
    // The text names the place that the button leads to, so it reads "World" in the port and
    // "Port" on the map.
    EXPECT_EQ(TextOf(Part("sceneText")), "World");
    EXPECT_TRUE(Part("unlockBtn").IsActive());
}

TEST_F(MainUiTest, ItFadesForCutscenesAndIfThePlayerLikesWhileTheMapIsDragged) {
    const auto alphaOf = [](const char* name) { return Part(name).Get<Engine::CanvasGroup>()->Alpha(); };
    // An end without a start comes first. If starts and ends were merely counted, -1 + 1 would
    // give 0 and the HUD would stay visible during the cutscene.
    Send(CutsceneShowEvent::Alloc(false));
    Send(CutsceneShowEvent::Alloc(true));
    PlayFor(1);
    EXPECT_EQ(alphaOf("canvasGroup"), 0);
    Send(CutsceneShowEvent::Alloc(false));
    PlayFor(3.1);
    EXPECT_EQ(alphaOf("canvasGroup"), 1);

    // This fade works on "canvasGroups", the cutscene's on "canvasGroup". They are two parts, so
    // neither fade overwrites the other. The event asks for alpha 0 within 0.2 seconds, and the
    // setting decides whether it is obeyed; a faded button must not take a finger either.
    for (const bool hides : {false, true}) {
        GameConfig::SetAutoHideProgress(hides);
        Send(MainUIFadeEvent::Allocate(0, 0.2f));
        PlayFor(0.3);
        EXPECT_EQ(alphaOf("canvasGroups"), hides ? 0 : 1);
        EXPECT_EQ(IsInReach(Part("Mail")), !hides);
    }
    // The HUD is still faded out from the last round. No event fades it in again, so the scene
    // change has to do it.
    GoTo(SceneType::WorldScene);
    EXPECT_EQ(alphaOf("canvasGroups"), 1);
    EXPECT_TRUE(IsInReach(Part("Mail")));
}

TEST_F(MainUiTest, TheHomeButtonPointsAtTheHeadquartersAndLeadsThere) {
    EXPECT_FALSE(Part("homeBtn").IsActive()) << "the player arrives at home";
    const Engine::Vector3 home = Space(1).touchRange->GetTransform().Position();
    // Home lies to the south-west, in the direction of the unturned arrow, and then to the north-west.
    for (const auto& [offset, turn] : {std::pair(Engine::Vector3{6, 0, 6}, 0.0f), {{6, 0, -6}, 270.0f}}) {
        Rig().MoveTargetPositionToScreenCenter(home + offset);
        PlayFor(0.2);
        // The remainder brings the difference into -180 to 180, so an angle of 359.5 counts as 0.5
        // away from 0 and not as a full turn.
        EXPECT_NEAR(std::remainder(Part("arrowImageTransform").GetTransform().EulerAngles().z - turn, 360), 0, 1);
        EXPECT_THAT(TextOf(Part("distanceText")), testing::StartsWith("8"));
        EXPECT_FALSE(Part("distanceText").IsActive()) << "it is a distance at sea";
    }
    Tap(Part("homeBtn"));
    EXPECT_TRUE(IsCentred(home));
    Windows().Hide(UIName::BuildingFocusUI);
    PlayFor(2);
    EXPECT_FALSE(Part("homeBtn").IsActive());
    EXPECT_EQ(TextOf(Part("distanceText")), "");
}

TEST_F(MainUiTest, AHintLeavesTheScreenUsable) {
    HintManager::PushHintMessage("Ahoy");
    PlayFor(0.5);
    EXPECT_EQ(LastHint(), "Ahoy");
    const Engine::SceneObject& hint = world.GetScenes().FindAll<HintItem>().back()->GetObject();
    // Read before the window opens, because the same hint item moves afterwards and the two
    // heights are compared.
    const float clearOfTheHud = hint.GetTransform().Position().y;
    Tap("Items");
    EXPECT_TRUE(IsShown(UIName::StorageUI));
    EXPECT_LT(hint.GetTransform().Position().y, clearOfTheHud) << "it keeps to the edge of a window";
}

}  // namespace
