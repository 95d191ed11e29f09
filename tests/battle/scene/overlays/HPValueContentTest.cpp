/*
 * A health bar is built from small templates written by the fixture and bound to a building's
 * info. The tests change that info, update the bar by hand and read its colour, fill amounts and
 * child objects. Time passes for the bar only through the seconds given to its update, while
 * effect templates load during engine steps, so tests that wait for an effect need both.
 */
#include "battle/scene/overlays/HPValueContent.h"

#include "battle/scene/BattleUnitEvents.h"
#include "battle/scene/views/ViewedSkirmish.h"
#include "engine/motion/Animator.h"
#include "engine/template/Template.h"
#include "engine/ui/Image.h"
#include "resources/loading/ReuseableSceneObject.h"
#include "tables/world/EffectResourcesSettings.h"

namespace {

using Engine::SceneObject;
using GameLogic::CampType;
using testing::ElementsAre;
using testing::IsEmpty;

class HPValueContentTest : public ViewedSkirmish {
protected:
    HPValueContentTest() {
        // The four colours differ only in their blue byte, 1 to 4, so a test can tell from blue
        // alone which one was picked. Shield target, object and rate all point to the one child.
        Write("Bar.template", R"({"name": "Bar", "components": {"HPValueContent": {
            "scaleTarget": "@Shield", "shieldGo": "@Shield", "shieldRate": "@Shield",
            "sourceMainColor": ["#000001", "#000002", "#000003", "#000004"]
        }}, "children": [{"name": "Shield", "components": {"Image": {}}}]})");
        for (const char* const name : {"Smoke", "Repair", "Storm"})
            Write(Core::Format("{0}.template", name), Core::Format(R"({{"name": "{0}"}})", name));
        // Row 4 names a template that is never written, so that a known id without a loadable
        // picture can be tested. Id 5 has no row at all.
        tables.Load<TableManager::EffectResourcesSettings>(
            "ID|Path", {"1|Smoke.template", "2|Repair.template", "3|Storm.template", "4|Missing.template"});
    }
    HPValueContent& Show(bool hideOnFull = false) {
        auto& bar = *Engine::AssetAt<Engine::Template>("Bar.template")->Instantiate(&sheet).Get<HPValueContent>();
        // The viewer is player 7 on the attacking side. Colours are chosen by comparing the info's
        // camp and player with these two.
        bar.InitUnitData(*AddPositionSyncEvent::Allocate(unit, *info, 0, 1, 0.4f, hideOnFull), sheet.GetTransform(), 7,
                         CampType::Attacker);
        return bar;
    }
    void Hurt(HPValueContent& bar, double hitPoints) {
        info->NowHp = hitPoints;
        // The new hit points are flagged before the update, which takes zero seconds so that no
        // effect's turn moves on.
        info->SetNeedUpdateHp(true);
        bar.DoUpdate(0);
    }
    static std::vector<std::string> EffectsOn(const HPValueContent& bar) {
        std::vector<std::string> names;
        // The bar's own children, such as the shield, are passed over: only objects with the reuse
        // component count as effects.
        for (const Engine::Transform* const child : bar.GetTransform().Children())
            if (child->Get<Utility::Resource::ReuseableSceneObject>()) names.push_back(child->GetObject().Name());
        return names;
    }

    SceneObject &sheet = SceneObject::Create("Sheet"), &unit = SceneObject::Create("Fort");
    const GameLogic::Handle<GameLogic::BaseBuildingInfo> info = Site(Depot, GameLogic::UnitType::TargetableBuilding);
};

TEST_F(HPValueContentTest, TellsWhoseUnitItIs) {
    // Own unit, ally, then two enemies. The player id matters on the enemy side too: 7 gives
    // colour 3 and 8 gives colour 4.
    for (const auto& [camp, player, blue] :
         {std::tuple(CampType::Attacker, 7, 1), std::tuple(CampType::Attacker, 8, 2),
          std::tuple(CampType::Defender, 7, 3), std::tuple(CampType::Defender, 8, 4)}) {
        info->CampType = camp;
        info->PlayerId = std::uint64_t(player);
        EXPECT_EQ(std::lround(Show().hpColor->GetColor().b * 255), blue);
    }
}

TEST_F(HPValueContentTest, ShowsHitPointsShieldAndDanger) {
    info->NowHp = 50;
    HPValueContent& bar = Show();
    EXPECT_EQ(bar.hpColor->FillAmount(), 0.5f) << "it was damaged before it came into sight";
    EXPECT_FALSE(bar.hpFxAnimator->IsEnabled());
    EXPECT_FALSE(bar.shieldGo->IsActive());
    // At 50 of 100 the alarm is off and at 39 it is on. Healing to 90 does not switch it off
    // again.
    Hurt(bar, 39);
    EXPECT_TRUE(bar.hpFxAnimator->IsEnabled());
    info->MaxShield = 200;
    info->NowShield = 50;
    Hurt(bar, 90);
    EXPECT_TRUE(bar.hpFxAnimator->IsEnabled()) << "the alarm lasts";
    EXPECT_EQ(bar.hpColor->FillAmount(), 0.9f);
    EXPECT_TRUE(bar.shieldGo->IsActive());
    // 50 of 200 shield points fill a quarter. Before a maximum was set, the shield object was
    // inactive.
    EXPECT_EQ(bar.shieldRate->FillAmount(), 0.25f);

    info->NowHp = 100;
    // With hideOnFull the bar starts hidden at 100 of 100, and the loss of a single point brings
    // it out.
    HPValueContent& shy = Show(true);
    EXPECT_FALSE(shy.GetObject().IsActive());
    Hurt(shy, 99);
    EXPECT_TRUE(shy.GetObject().IsActive());
}

TEST_F(HPValueContentTest, StatusEffectsTakeTurnsAndLastingOnesStay) {
    HPValueContent& bar = Show();
    const auto second = [&] {
        bar.DoUpdate(1);
        LoadingWorld::Step();
        return EffectsOn(bar);
    };
    info->continuousEffectIds = {3};
    second();
    // Storm was not preloaded, so the first request only starts the loading and the test waits
    // until the effect appears.
    EXPECT_GE(StepsUntil([&] { return EffectsOn(bar).size() == 1; }), 0);
    EXPECT_THAT(second(), ElementsAre("Storm"));
    info->continuousEffectIds.clear();
    EXPECT_THAT(second(), IsEmpty());

    // Both pictures are loaded beforehand, or loading time would blur the count of seconds below.
    for (const char* const path : {"Smoke.template", "Repair.template"})
        loader->PreloadTemplate(path, Utility::Resource::KeepUntil::SceneChange);
    EXPECT_GE(StepsUntil([&] { return loader->IsTemplatePreloaded("Repair.template"); }), 0);
    info->effectIds = {1, 2};
    // Each effect holds its place for two seconds, then the next one follows, and after the last
    // the first returns. A single effect simply stays.
    for (const char* const name : {"Smoke", "Smoke", "Repair", "Repair", "Smoke"})
        EXPECT_THAT(second(), ElementsAre(name));
    info->effectIds = {2};
    for (int turn = 0; turn < 3; ++turn) EXPECT_THAT(second(), ElementsAre("Repair"));
    info->effectIds.clear();
    EXPECT_THAT(second(), IsEmpty());
}

TEST_F(HPValueContentTest, AnEffectWithoutAPictureTakesItsTurnAndKeepsNoOtherOneThere) {
    HPValueContent& bar = Show();
    loader->PreloadTemplate("Smoke.template", Utility::Resource::KeepUntil::SceneChange);
    EXPECT_GE(StepsUntil([&] { return loader->IsTemplatePreloaded("Smoke.template"); }), 0);
    // One turn is two updates of a second each, the time an effect holds its place. The engine
    // steps between them give a late picture the chance to turn up where it shouldn't.
    const auto turn = [&] {
        for (int second = 0; second < 2; ++second) {
            bar.DoUpdate(1);
            StepEngine(5);
        }
        return EffectsOn(bar);
    };
    for (const int unknown : {4, 5}) {
        info->effectIds = {unknown, 1};
        EXPECT_THAT(turn(), IsEmpty());
        EXPECT_THAT(turn(), ElementsAre("Smoke"));
        EXPECT_THAT(turn(), IsEmpty()) << unknown;
        // A turn with no effects clears the bar, so the next id starts from the beginning of the
        // cycle.
        info->effectIds.clear();
        turn();
    }
}

}  // namespace
