/*
 * Starts buffs on the server and checks how the buff menu lists them, what its captions open, and
 * whether goods may be used while other buffs run. Start waits until the client knows the buff, so
 * the checks after it see the new state. The menu is read as a plain collection of its texts.
 * CheckBeforeUse has two results to be read together: whether the goods may be used, and a
 * question to ask first, if there is one.
 */
#include "world/screens/buffs/CapitalBuffMenuUI.h"

#include "engine/ui/Toggle.h"
#include "items/ItemWindowClient.h"
#include "store/StoreMenuRequest.h"
#include "tables/player/TutorialSettings.h"
#include "tools/standin/rules/world/Buffs.h"
#include "world/screens/buffs/CapitalBuffCaption.h"

namespace Standin {
namespace {

using testing::AllOf;
using testing::Contains;
using testing::HasSubstr;
using testing::Not;

class CapitalBuffMenuUITest : public ItemWindowClient {
protected:
    static constexpr int RoyalConstruction = 1001, WarFever = 4001, AttackBuff = 14001;
    // Goods, buffs and items are numbered separately: 14001 is the shield among the goods but the
    // attack buff among the buffs.
    static constexpr int ShieldGoods = 14001, AttackGoods = 19001, DefenceGoods = 20001, OtherGoods = 1001,
                         ShieldItem = 27402;

    // Runs for 600 seconds, long enough to last through a test.
    void Start(int buff) {
        StartBuff(OnServer(), buff, 600);
        Settle();
    }
    static std::vector<std::string> TextsOf(const Engine::SceneObject& object) {
        std::vector<std::string> texts;
        for (const auto* const text : object.GetAllInChildren<Engine::Text>()) texts.push_back(text->GetText());
        return texts;
    }
};

TEST_F(CapitalBuffMenuUITest, TheListFollowsTheBuffs) {
    const Engine::SceneObject& window = Open(UIName::CapitalBuffMenuUI);
    EXPECT_THAT(TextsOf(window), AllOf(Contains("War and peace"), Contains("Shield"), Not(Contains("Kingdom"))));
    Start(RoyalConstruction);
    EXPECT_THAT(TextsOf(window), AllOf(Contains("Kingdom"), Contains("Royal order: construction")));
    // The 600 seconds begin at 00:10:00 and run down, so any minute from 10 to 01 is accepted.
    EXPECT_THAT(TextsOf(window), Contains(testing::ContainsRegex("^00:(10|0[1-9]):")));
    Start(WarFever);
    EXPECT_THAT(TextsOf(window), Contains("Shield: not possible during war fever"));

    auto& menu = *window.Get<CapitalBuffMenuUI>();
    const auto tabs = window.GetAllInChildren<Engine::Toggle>();
    // Only the chosen tab is listed: the second one brings Economy and takes Shield away.
    tabs[1]->SetOn(true);
    EXPECT_THAT(TextsOf(window), AllOf(Contains("Economy"), Not(Contains("Shield"))));
    AllWindows().DestroyUI(UIName::CapitalBuffMenuUI);
    Open(UIName::CapitalBuffMenuUI);
    EXPECT_THAT(TextsOf(window), Contains("Economy")) << "the tab outlasts a closing";

    TableManager::PerformSetting lesson;
    lesson.MainValue = 19;
    EXPECT_THAT(TextsOf(window), Not(Contains("Alien hunter")));
    // Execute is a routine that needs frames to finish, so the world is pumped until the entry
    // appears, and appears once only.
    world.StartRoutine(menu.Execute(lesson));
    EXPECT_TRUE(world.PumpUntil([&] { return std::ranges::count(TextsOf(window), "Alien hunter") == 1; }));
}

TEST_F(CapitalBuffMenuUITest, TheWarFeverIsExplainedByLevels) {
    const Engine::SceneObject& window = Open(UIName::CapitalBuffMenuUI);
    // The captions share one type, so the wanted one is found by the name of its object.
    for (CapitalBuffCaption* const caption : window.GetAllInChildren<CapitalBuffCaption>())
        if (caption->GetObject().Name() == "CapitalBuff_4") caption->OnDetailClick();
    EXPECT_THAT(TextsOf(Await(UIName::FormUI)),
                AllOf(Contains("2"), Contains("10 min"), Contains("4-5"), Contains("30 min"),
                      Contains(HasSubstr("spares players below level 2."))));
}

TEST_F(CapitalBuffMenuUITest, ABuffLeadsToTheGoodsThatGiveIt) {
    const Engine::SceneObject& window = Open(UIName::CapitalBuffMenuUI);
    for (CapitalBuffCaption* const caption : window.GetAllInChildren<CapitalBuffCaption>())
        if (caption->GetObject().Name() == "CapitalBuff_5") caption->OnDetailClick();
    const Engine::SceneObject& store = Await(UIName::StoreMenuUI);
    const auto& request = Engine::TakeData<StoreMenuRequest>(store.Get<Utility::UI::UIRootHandler>()->InitData());
    EXPECT_TRUE(request.buyImmediately);
    EXPECT_THAT(Listed(store), Contains(ShieldItem));
    std::optional<Utility::MessageBoxRequest> box;
    // The same request is asked twice. It judges by the buffs running at the time of the call, not
    // by those at the time the store was opened.
    EXPECT_TRUE(request.doubleCheck(ShieldGoods, box));
    Start(WarFever);
    EXPECT_FALSE(request.doubleCheck(ShieldGoods, box));
}

TEST_F(CapitalBuffMenuUITest, GoodsAreCheckedBeforeTheyAreUsedAtOnce) {
    std::optional<Utility::MessageBoxRequest> box;
    EXPECT_TRUE(CapitalBuffCaption::CheckBeforeUse(ShieldGoods, box));
    Start(AttackBuff);
    // The goods may be used, but a box comes along, because the defence buff would take the place
    // of the running attack buff. Its text is a key that is only turned into words when the box is
    // shown.
    EXPECT_TRUE(CapitalBuffCaption::CheckBeforeUse(DefenceGoods, box));
    ASSERT_TRUE(box) << "it would replace the other one";
    EXPECT_EQ(box->ContentText, "{Message_100075}");
    Boxes().Show(*box);
    Settle();
    EXPECT_THAT(Question(), testing::ContainsRegex("efence.* will replace .*ttack"));
    Decline();
    Start(WarFever);
    EXPECT_FALSE(CapitalBuffCaption::CheckBeforeUse(ShieldGoods, box));
    // The box still held the question from the call before; a refusal has to empty it.
    EXPECT_FALSE(box);
    EXPECT_EQ(LastHint(), "No shield can be raised during war fever.");
    Complaints();
    // Refused as well, with a complaint that carries the id.
    EXPECT_FALSE(CapitalBuffCaption::CheckBeforeUse(OtherGoods, box));
    EXPECT_THAT(Complaints(), Contains(HasSubstr("1001")));
}

}  // namespace
}  // namespace Standin
