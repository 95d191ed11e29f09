/*
 * Plays through the captain's window and its dialogs for quality, rank, abilities and special
 * skill as a player would, against a server whose records the tests can change. SetUp puts two
 * captains on that server; a test then opens a window, taps or calls a handler, and reads texts
 * and visibility back from the scene. Changes arrive by two ways: a record edited on the server
 * shows after Reconnect, a notice sent through Raise without one. Effects take time, so PlayFor
 * has to run before their end can be checked.
 */
#include "captains/screens/captain/CaptainUI.h"

#include "captains/screens/captain/CaptainAbilityItemUI.h"
#include "captains/screens/captain/CaptainAbilityUI.h"
#include "captains/screens/captain/CaptainClient.h"
#include "captains/screens/promotion/CaptainQualityUI.h"
#include "captains/screens/promotion/CaptainRankUpUI.h"
#include "captains/screens/skills/CaptainRandomSkillUI.h"
#include "engine/device/Sound.h"
#include "engine/input/Hand.h"
#include "engine/ui/Readiness.h"
#include "services/audio/AudioManagerSoundEngine.h"
#include "services/audio/SoundIds.h"
#include "tables/ships/CaptainSettings.h"
#include "tools/standin/rules/captains/Crew.h"
#include "ui/windows/UISetting.h"
#include "views/items/ItemHintData.h"

namespace Standin {
namespace {

using testing::HasSubstr;
using testing::Not;

class CaptainUITest : public CaptainClient {
protected:
    // The captains are enlisted before the base SetUp runs, so they are there from the start. A
    // test that enlists another one later calls Reconnect before it opens his window.
    void SetUp() override {
        Wire::CaptainInfo& morrow = Enlist(Morrow, 3, 5, 17, 160000);
        morrow.skill5Ability = 2;
        // After the id come quality, rank and level, so Crane begins at quality 1, rank 2 and
        // level 8. The prices expected below, 20 medals and 10 items, belong to these steps.
        Enlist(Crane, 1, 2, 8, 20399);
        CaptainClient::SetUp();
    }
    int QualityOnServer(int id) { return FindCaptain(OnServer(), id)->quality; }
    /// His quality and rank, raised on another device.
    void Raise(int id, int quality, int rank) {
        // The notice carries id, quality and rank alone. Both values are written each time, so
        // pass the present one for whatever should stay.
        Wire::MSG_GS2CL_MODIFY_CAPTAIN_NOTIFY notice;
        (notice.captain = std::make_shared<Wire::CaptainInfo>())->id = id;
        notice.captain->quality = quality;
        notice.captain->rank = rank;
        Hear(notice);
        Settle();
    }
    static std::string SpecialSkill(const Engine::SceneObject& abilities) {
        return Text(Find<CaptainAbilityItemUI>(abilities, "RandomSkillItemUI").GetObject(), "NameText");
    }
};

TEST_F(CaptainUITest, TheArrowsLeadAroundTheListAndNoticesReachIt) {
    const auto data = std::make_shared<CaptainUI::CaptainInitData>(0, CaptainUI::Captains{Own(Morrow), Own(Crane)});
    Engine::SceneObject& window = Open(UIName::CaptainUI, data);
    const auto name = [&] { return Text(window, "nameText"); };
    EXPECT_EQ(name(), "Ada Morrow");
    // Going back from index 0 of two leads to index 1, the end of the list; going on from there
    // wraps to 0.
    window.Get<CaptainUI>()->OnClickPre();
    EXPECT_EQ(name(), "Silas Crane");
    window.Get<CaptainUI>()->OnClickNext();
    EXPECT_EQ(name(), "Ada Morrow");
    EXPECT_EQ(Text(window, "LevelText"), "Lv. 17/20");
    EXPECT_FALSE(IsSeen(window, "RankUpButton"));

    // After a reconnect all records are new ones.
    Reconnect();
    // The list handed in is updated in place: its entries must be the new records, not those from
    // before the connection was lost.
    EXPECT_EQ(data->CaptainIDList[0], Own(Morrow));
    EXPECT_EQ(data->CaptainIDList[1], Own(Crane));
}

TEST_F(CaptainUITest, APressGivesTheDescriptionAllItsRoom) {
    const Engine::SceneObject& window = OpenCaptain(Morrow);
    const Engine::RectTransform& view = *Find<Engine::Transform>(window, "view").AsRect();
    const float height = view.Height();
    Engine::Hand().Press(Engine::MiddleOf(view.GetObject()));
    PlayFor(0.1);
    EXPECT_GT(view.Height(), height);
    EXPECT_FALSE(IsSeen(window, "InfoPressUI"));
}

TEST_F(CaptainUITest, ACaptainSpeaksWhenHeIsShownButNotOnTheWayBack) {
    auto& sounds = *Utility::Audio::AudioManagerSoundEngine::Instance();
    // The engine needs time to start. Without the wait, silence could just mean that it was not
    // ready yet.
    sounds.StartRoutine(sounds.InitSoundEngine());
    ASSERT_TRUE(world.PumpUntil([&] { return sounds.IsEngineReady(); }));
    auto& engine = world.Service<Engine::SoundEngine>();
    // Plays on for 0.3 seconds, looks for the voice and empties the journal, so each call reports
    // what was said since the last one. Without the clearing, the words from the opening would
    // count again on the way back.
    const auto hasSpoken = [&] {
        PlayFor(0.3);
        const bool isHeard = std::ranges::any_of(engine.Journal(), [](const Engine::SoundRecord& record) {
            return record.id == SoundIds::EVENTS::VOICE_CAPTAIN_02;
        });
        engine.ClearJournal();
        return isHeard;
    };
    OpenCaptain(Crane);
    EXPECT_TRUE(hasSpoken());
    Window(UIName::CaptainUI).Get<CaptainUI>()->OnUpgradeClick();
    // Closing the dialog uncovers the captain's window. That is a return and not a new opening, so
    // he stays silent.
    Await(UIName::CaptainQualityUI).Get<Utility::UI::UIRootHandler>()->DestroyUI();
    EXPECT_TRUE(IsShown(UIName::CaptainUI));
    EXPECT_FALSE(hasSpoken());
}

TEST_F(CaptainUITest, APreviewOffersNothingToImprove) {
    // A preview is opened with a captain made by GetFullCaptain instead of an index and a list, so
    // there is nobody to go on to and the arrows are hidden.
    const Engine::SceneObject& window =
        Open(UIName::CaptainUI, std::make_shared<CaptainUI::CaptainInitData>(Captain::GetFullCaptain(Finch), nullptr));
    EXPECT_EQ(Text(window, "TitleText"), "At full strength");
    EXPECT_FALSE(IsSeen(window, "ways"));
    EXPECT_FALSE(IsSeen(window, "ArrowObj"));
}

TEST_F(CaptainUITest, APreviewLiesAboveWhatLedToItAndStaysOne) {
    Open(UIName::ItemHintUI, std::make_shared<ItemHintData>(Medals + Crane, nullptr));
    const auto preview = Captain::GetFullCaptain(Crane);
    const Engine::SceneObject& window =
        Open(UIName::CaptainUI, std::make_shared<CaptainUI::CaptainInitData>(preview, nullptr));
    EXPECT_GT(AllWindows().GetSetting(UIName::CaptainUI)->Canvas->sortingOrder,
              AllWindows().GetSetting(UIName::ItemHintUI)->Canvas->sortingOrder);
    // The player owns Crane too, at quality 1. The notice changes that record, and the preview of
    // the same id must not turn into it.
    Raise(Crane, 2, 2);
    EXPECT_EQ(Text(window, "TitleText"), "At full strength");

    const Engine::SceneObject& abilities =
        Open(UIName::CaptainAbilityUI, std::make_shared<CaptainAbilityUI::UIInitData>(preview));
    const std::string quality = Text(abilities, "QualityText");
    // The notice before already brought quality 2, so this one goes on to 3 to be a real change.
    Raise(Crane, 3, 2);
    EXPECT_EQ(Text(abilities, "QualityText"), quality);
}

TEST_F(CaptainUITest, RaisingTheQualityTakesMedalsAndIsCelebrated) {
    OpenCaptain(Crane);
    Window(UIName::CaptainUI).Get<CaptainUI>()->OnUpgradeClick();
    const Engine::SceneObject& window = Await(UIName::CaptainQualityUI);
    EXPECT_EQ(Text(window, "NowValue") + Text(window, "NextValue"), "3%5%");
    Tap(window, "upgrade");
    EXPECT_EQ(LastHint(), "Materials are missing");
    EXPECT_EQ(QualityOnServer(Crane), 1);
    EXPECT_FALSE(Find<Engine::Readiness>(window, "upgrade").IsReady());

    Grant({{Medals + Crane, 20}});
    EXPECT_TRUE(Find<Engine::Readiness>(window, "upgrade").IsReady());
    EXPECT_EQ(Text(window, "MedalAmountText"), "20 / 20");
    Tap(window, "upgrade");
    Tap(window, "upgrade");  // locked by its effect
    // Two taps make one step, from 1 to 2.
    EXPECT_EQ(QualityOnServer(Crane), 2);
    PlayFor(1.5);
    EXPECT_FALSE(IsShown(UIName::CaptainQualityUI));
    const Engine::SceneObject& captain = Window(UIName::CaptainUI);
    EXPECT_TRUE(IsSeen(captain, "CaptainVFX"));
    Tap(captain, "tap");
    EXPECT_TRUE(IsSeen(captain, "CaptainVFX")) << "the effect still plays";
    // The celebration can't be tapped away until its effect has run, hence the same tap before and
    // after these two seconds.
    PlayFor(2);
    Tap(captain, "tap");
    EXPECT_FALSE(IsSeen(captain, "CaptainVFX"));
    EXPECT_FALSE(IsSeen(captain, "UpgradeButtonVFX")) << "the medals are spent";
}

// Stacks the captain, the quality dialog and a preview of the same captain. The celebration must
// still reach the lowest of them, though it shares its window name with the preview.
TEST_F(CaptainUITest, ACelebrationOutlastsAPreviewOfTheCaptain) {
    Grant({{Medals + Crane, 20}});
    OpenCaptain(Crane);
    Window(UIName::CaptainUI).Get<CaptainUI>()->OnUpgradeClick();
    Await(UIName::CaptainQualityUI);
    Open(UIName::CaptainUI, std::make_shared<CaptainUI::CaptainInitData>(Captain::GetFullCaptain(Crane), nullptr));
    // Level 4 differs from the 8 he was enlisted with, so the last check can only pass with the
    // record of the new connection.
    RecordOf(Crane).level = 4;
    Reconnect();
    AllWindows().OnEscape();
    Tap(Await(UIName::CaptainQualityUI), "upgrade");
    PlayFor(1.5);
    const Engine::SceneObject& captain = Window(UIName::CaptainUI);
    EXPECT_TRUE(IsShown(UIName::CaptainUI) && IsSeen(captain, "CaptainVFX"));
    EXPECT_THAT(Text(captain, "LevelText"), HasSubstr("Lv. 4/"));
}

TEST_F(CaptainUITest, ARefusedQualityIsNotCelebratedAndLocksNothing) {
    Grant({{Medals + Crane, 20}});
    OpenCaptain(Crane);
    for (const Fault fault : {Fault::Refuse, Fault::Silent}) {
        StayAWhile();
        Spoil<Wire::MSG_CL2GS_UPGRADE_CAPTAIN_REQUEST>(fault);
        Window(UIName::CaptainUI).Get<CaptainUI>()->OnUpgradeClick();
        Find<Engine::Button>(Await(UIName::CaptainQualityUI), "upgrade").Press();
        // Longer than the 1.5 seconds after which a granted upgrade is celebrated, so a wrong
        // celebration would have begun by now.
        PlayFor(2);
        if (fault == Fault::Silent) Reconnect();  // the request is lost with the connection
        EXPECT_TRUE(IsShown(UIName::CaptainUI));
        EXPECT_FALSE(IsSeen(Window(UIName::CaptainUI), "CaptainVFX")) << int(fault);
    }
    // The 20 medals granted at the start have to pay for this third attempt, and the two failed
    // ones must not have left the button locked.
    Window(UIName::CaptainUI).Get<CaptainUI>()->OnUpgradeClick();
    Tap(Await(UIName::CaptainQualityUI), "upgrade");
    EXPECT_EQ(QualityOnServer(Crane), 2);
}

TEST_F(CaptainUITest, APromotionTakesItemsAndTheHighestLevel) {
    Enlist(Calloway, 1, 1, 4, 3000);
    Reconnect();
    OpenCaptain(Calloway);
    const auto open = [this]() -> Engine::SceneObject& {
        Window(UIName::CaptainUI).Get<CaptainUI>()->OnRankUpClick();
        return Await(UIName::CaptainRankUpUI);
    };
    open();
    EXPECT_TRUE(IsShown(UIName::CaptainUI)) << "below the dialog";
    OpenHeadquarters();
    EXPECT_FALSE(IsShown(UIName::CaptainRankUpUI)) << "it goes with the captain's window";
    OpenCaptain(Calloway);
    EXPECT_EQ(Text(Window(UIName::CaptainUI), "LevelText"), "Lv. 4/5");
    const Engine::SceneObject& window = open();
    const auto& limit = Find<Engine::Transform>(window, "MaxLevelAbilityItem").GetObject();
    // Left and right are the level limit before and after the promotion: 5 and 8, read together as
    // "58".
    EXPECT_EQ(Text(limit, "leftAmountText") + Text(limit, "rightAmountText"), "58");
    Tap(window, "promote");
    EXPECT_EQ(LastHint(), "Materials are missing");
    // Five insignia settle the materials, and now the level is named as the obstacle: it is 4 and
    // must reach the limit of 5. Missing materials are thus reported before a low level.
    Grant({{Insignia, 5}});
    Tap(window, "promote");
    EXPECT_EQ(LastHint(), "The captain's level is too low.");
    EXPECT_FALSE(Find<Engine::Readiness>(window, "promote").IsReady());

    Grant({{BigCard, 1}});
    Captains().AddExp(Calloway, BigCard, 1);
    Settle();
    EXPECT_TRUE(Find<Engine::Readiness>(window, "promote").IsReady());
    Tap(window, "promote");
    EXPECT_EQ(Own(Calloway)->Rank, 2);
    EXPECT_EQ(Text(window, "has"), "5 / 5") << "the price stays as it was while the effect plays";
    PlayFor(1.5);
    EXPECT_FALSE(IsShown(UIName::CaptainRankUpUI));
    // The five insignia are spent and the step from rank 2 costs ten, so the count is shown in
    // colour.
    EXPECT_EQ(Text(open(), "has"), "<color=#F47C7CFF>0</color> / 10");
}

// The answer to a request may be lost with the connection. Who asks again would pay twice.
TEST_F(CaptainUITest, TheWaysToImproveHimFollowTheRecordsOfANewConnection) {
    const Engine::SceneObject& skills =
        Open(UIName::CaptainRandomSkillUI, std::make_shared<CaptainRandomSkillUI::UIInitData>(Own(Morrow)));
    EXPECT_TRUE(IsSeen(skills, "draw"));
    // Written straight into the server's record, as if a draw had succeeded and its answer were
    // lost. A waiting candidate takes the draw button away, so the player can't pay again.
    RecordOf(Morrow).skill5AbilityCandidate = 3;
    Reconnect();
    EXPECT_FALSE(IsSeen(skills, "draw"));

    const Engine::SceneObject& abilities =
        Open(UIName::CaptainAbilityUI, std::make_shared<CaptainAbilityUI::UIInitData>(Own(Morrow)));
    const std::string skill = SpecialSkill(abilities), qualityName = Text(abilities, "QualityText");
    RecordOf(Morrow).skill5Ability = 3;
    RecordOf(Morrow).quality = 4;
    Reconnect();
    EXPECT_NE(SpecialSkill(abilities), skill);
    EXPECT_NE(Text(abilities, "QualityText"), qualityName);

    const Engine::SceneObject& quality =
        Open(UIName::CaptainQualityUI, std::make_shared<CaptainQualityUI::UIInitData>(Own(Crane), 0));
    EXPECT_THAT(Text(quality, "MedalAmountText"), HasSubstr("/ 20"));
    // 20 medals are the price of leaving quality 1. A dialog that kept the old record would go on
    // asking for them.
    RecordOf(Crane).quality = 2;
    Reconnect();
    EXPECT_THAT(Text(quality, "MedalAmountText"), Not(HasSubstr("/ 20")));

    const Engine::SceneObject& rank =
        Open(UIName::CaptainRankUpUI,
             std::make_shared<CaptainRankUpUI::UIInitData>(Own(Crane), *TableManager::CaptainSettings::Get(Crane)));
    EXPECT_THAT(Text(rank, "has"), HasSubstr("/ 10"));
    RecordOf(Crane).rank = 3;
    Reconnect();
    EXPECT_THAT(Text(rank, "has"), Not(HasSubstr("/ 10")));
}

TEST_F(CaptainUITest, TheWaysToImproveHimFollowWhatAnotherDeviceDoes) {
    const Engine::SceneObject& quality =
        Open(UIName::CaptainQualityUI, std::make_shared<CaptainQualityUI::UIInitData>(Own(Crane), 0));
    const std::string step = Text(quality, "NowValue"), medals = Text(quality, "MedalAmountText");
    // This raises the quality from 1 to 2 and leaves the rank at 2; the second call keeps quality
    // 2 and lifts the rank to 3. Each dialog meets the change that concerns it.
    Raise(Crane, 2, 2);
    EXPECT_NE(Text(quality, "NowValue"), step);
    EXPECT_NE(Text(quality, "MedalAmountText"), medals);

    const Engine::SceneObject& rank =
        Open(UIName::CaptainRankUpUI,
             std::make_shared<CaptainRankUpUI::UIInitData>(Own(Crane), *TableManager::CaptainSettings::Get(Crane)));
    const std::string items = Text(rank, "has"), name = Text(rank, "NewRankName");
    Raise(Crane, 2, 3);
    EXPECT_NE(Text(rank, "has"), items);
    EXPECT_NE(Text(rank, "NewRankName"), name);
}

TEST_F(CaptainUITest, TheSpecialSkillIsDrawnAndChosen) {
    OpenCaptain(Morrow);
    Window(UIName::CaptainUI).Get<CaptainUI>()->OnRandomSkill();
    const Engine::SceneObject& window = Await(UIName::CaptainRandomSkillUI);
    Tap(window, "draw");  // with the medals of a new account
    const int candidate = Own(Morrow)->Skill5Candidate;
    // Zero stands for no candidate, and without one the steps below would prove nothing.
    ASSERT_NE(candidate, 0);
    EXPECT_FALSE(IsSeen(window, "draw"));
    Tap(window, "replace");
    EXPECT_EQ(Own(Morrow)->Skill5ID, candidate);

    // Ten medals pay for this one draw. The last draw below finds too few and leads to the sources
    // of medals instead.
    Grant({{Medals + Morrow, 10}});
    Tap(window, "draw");
    Tap(window, "keep");
    // Keeping drops the new candidate, so the skill is still the one from the first draw.
    EXPECT_EQ(Own(Morrow)->Skill5ID, candidate);
    EXPECT_TRUE(IsSeen(window, "draw"));

    Tap(window, "list");
    AllWindows().OnEscape();
    EXPECT_FALSE(IsSeen(window, "SkillListUI"));
    EXPECT_TRUE(IsShown(UIName::CaptainRandomSkillUI));
    Tap(window, "draw");
    EXPECT_TRUE(IsShown(UIName::MedalLinkUI)) << "the medals are used up";
}

}  // namespace
}  // namespace Standin
