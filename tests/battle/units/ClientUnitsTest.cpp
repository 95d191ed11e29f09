/*
 * Checks what the client factories ask the presentation to show for a unit. CreateUnit gets an
 * info and the setting made from it, and the new unit sends ClientUnitCreateEvent requests instead
 * of loading anything itself. The fixture collects these requests, so a test can either read them
 * as text with TakeRequests or carry them out with BuildViews. Both empty the list, so one batch
 * of requests can serve only one of them.
 */
#include "battle/units/Skirmish.h"
#include "battle/units/factories/ClientUnit.h"
#include "battle/units/factories/ClientUnitCreateEvent.h"
#include "battle/units/factories/LifeTermInfoSync.h"
#include "battle/units/factories/SkillClientUnits.h"
#include "battle/units/settings/BattleViewSources.h"
#include "engine/TestWorld.h"
#include "events/bus/EventSystem.h"
#include "tables/world/EffectResourcesSettings.h"

namespace GameLogic {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// Both TestWorld and Skirmish have a Step, so a test must name the one it means. Bases are built
// before members, so the module exists when the unit factory takes it.
struct ClientUnits : testing::Test, Engine::TestWorld, Skirmish {
    ClientUnits() {
        module.SetUnitFactory(&units);
        module.SetSettingFactory(&settings);
        module.EventSystem().RegisterListenerWithObject<ClientUnitCreateEvent>(
            [this](ClientUnitCreateEvent& request) { requests.emplace_back(&request); }, &module);
    }

    // The setting has to come from the same info, because the unit factory refuses a setting of
    // another kind. For a type that is not known the handle stays empty.
    Handle<IUnit> Show(const Handle<IUnitInfo>& info) {
        Handle<IUnit> unit(units.CreateUnit(info, settings.CreateSetting(*info)));
        module.Add(unit.Get());
        return unit;
    }
    /// "parent/template:id" of each request since the last call.
    std::vector<std::string> TakeRequests() {
        std::vector<std::string> texts;
        for (const auto& request : std::exchange(requests, {})) {
            // Only the last part of the parent path is kept. Without a slash rfind gives npos, and
            // npos + 1 is 0, so the whole path stays.
            const std::string_view parent = request->ParentPath.substr(request->ParentPath.rfind('/') + 1);
            texts.push_back(Core::Format("{0}/{1}:{2}", parent, request->TemplatePath, request->SettingId));
        }
        return texts;
    }
    void BuildViews() {
        // The list is swapped out first, so a request raised by one of these actions lands in the
        // new list and does not disturb the loop.
        for (const auto& request : std::exchange(requests, {}))
            if (request->SepecialAction) request->SepecialAction(*request->Target);
    }

    ClientSettingFactory settings;
    ClientUnitFactory units{module};
    std::vector<Handle<ClientUnitCreateEvent>> requests;
};

TEST_F(ClientUnits, EachKindAsksForItsTemplate) {
    // The view is looked at before any request is carried out, so hasEmptyView marks the kinds
    // that bring a view of their own. A main target does both: it asks for a template and has a
    // view already.
    struct Case {
        Handle<IUnitInfo> info;
        std::vector<std::string> requests;
        bool hasEmptyView = false;
    };
    for (const Case& c : {
             Case{Fleet(Sub, CampType::Attacker), {"/sub:101"}},
             Case{Fleet(Escort, CampType::Attacker), {"/escort:201"}},
             Case{Fleet(Carrier, CampType::Attacker), {"/carrier:301", "/plane:0", "/plane:0"}},
             Case{Fleet(Dreadnought, CampType::Attacker), {"/dreadnought:401"}},
             Case{Fleet(Tug, CampType::Attacker), {"/tug:501"}},
             Case{Site(Depot, UnitType::TargetableBuilding), {"TargetableUnit.prefab/tower:0"}},
             Case{Site(Wall, UnitType::WallUnit), {"TargetableUnit.prefab/tower:0"}},
             Case{Site(Turret, UnitType::AttackableBuilding), {"AttackableUnit.prefab/tower:0"}},
             Case{Site(Fort, UnitType::BattleBuilding), {"BattleBuilding.prefab/tower:0"}},
             Case{Site(Keep, UnitType::MainTarget), {"MainTargetUnit.prefab/tower:0"}, true},
             Case{Site(Depot, UnitType::OnceUnit), {}, true},
         }) {
        const Handle<IUnit> unit = Show(c.info);
        EXPECT_EQ(TakeRequests(), c.requests);
        EXPECT_EQ(unit->VisibleUnit() != nullptr, c.hasEmptyView) << unit->ProfilerTag();
    }
    // An unknown type is not an error here: no exception is thrown, and the module is handed a
    // null unit.
    for (const int type : {8, 13, 502, -1}) EXPECT_FALSE(Show(Info(CampType::Attacker, UnitType(type))));
}

TEST_F(ClientUnits, ProjectilesBeyondTheLimitFlyUnseen) {
    const auto ship = Show(Fleet(Dreadnought, CampType::Attacker)), enemy = Show(Site(Wall, UnitType::WallUnit));
    requests.clear();
    // At 300 in flight a projectile still asks for its view, and at 301 it does not. Both exist in
    // the battle, so the limit changes only what is seen.
    for (const int inFlight : {300, 301}) {
        module.Context().onFireAmount = inFlight;
        ship->AsShip()->Attack(*enemy->AsTarget());
    }
    EXPECT_THAT(TakeRequests(), ElementsAre("/shell:1"));
    EXPECT_EQ(Projectiles().size(), 2);
}

TEST_F(ClientUnits, AViewThatWasPlacedByHandLearnsOfItsUnit) {
    const auto fort = As<BattleBuildingClientUnit>(Show(Site(Fort, UnitType::BattleBuilding)));
    EmptyVisibleUnitImpl view;
    fort->SetVisibleUnit(view);
    EXPECT_EQ(fort->VisibleUnit(), &view);
    EXPECT_EQ(view.Unit(), fort.Get());
    // The view is declared after the unit's handle and so is destroyed first; the unit must let go
    // of it before that.
    fort->SetVisibleUnit(nullptr);
}

TEST_F(ClientUnits, AWrongSettingCostsTheViewOrIsRefused) {
    const auto info = Fleet(Sub, CampType::Attacker);
    // A server setting of the right kind still gives a working unit, with a complaint and without
    // a view. A missing setting or one of another kind of ship throws instead.
    EXPECT_NE(units.CreateUnit(info, ServerSettingFactory().CreateSetting(*info)), nullptr);
    EXPECT_THAT(requests, IsEmpty());
    EXPECT_THAT(complaints, ElementsAre(HasSubstr("UnitSetting is not SubmarineClientSetting !!!!")));

    EXPECT_THROW(units.CreateUnit(info, nullptr), std::invalid_argument);
    EXPECT_THROW(units.CreateUnit(Fleet(Escort, CampType::Attacker), settings.CreateSetting(*info)),
                 std::invalid_argument);
}

// Skill 1 brings the effects 101 and 102, and skill 2 only 201, whose duration is -1. Resource 77
// has no row, so effect 102 has nothing to play.
struct SkillViews : ClientUnits {
    static constexpr int Lasting = 1, Endless = 2;
    SkillViews() {
        tables.Load<TableManager::BattleEffectSettings>("BattleEffectID|Type|Duration|EffectResource|ShowDuration",
                                                        {"101|1|0.5|3|2", "102|1|0.2|77|0", "201|1|-1|3|2"});
        tables.Load<TableManager::SkillSettings>("SkillID|BattleEffectID|CastResource|HitResource",
                                                 {"1|1|1|2", "2|2|0|0"});
        tables.Load<TableManager::EffectResourcesSettings>("ID|Path", {"1|cast", "2|hit", "3|channel"});
        auto& sources = Service<BattleViewSources>();
        sources.PlayEffect = [this](const std::string& path, Engine::SceneObject* target,
                                    const Engine::Vector3& point) {
            played.push_back(target ? path + " on " + target->Name() : Core::Format("{0} at {1}", path, point.x));
            // The key is the new length of the list, so the first effect played gets 1 and the
            // second gets 2.
            return int(played.size());
        };
        sources.RecycleEffect = [this](int key) { recycled.push_back(key); };
    }

    std::vector<std::string> played;
    std::vector<int> recycled;
};

TEST_F(SkillViews, ALastingCastShowsItsEffectsUntilItEnds) {
    Engine::Ref<Engine::SceneObject> follower;
    // The listener must be in place before the cast is shown, since the gauge is announced while
    // its view is being built.
    CommonUtility::EventSystem::EventSystem::Instance().RegisterListener<LifeTermInfoSync>(
        [&](LifeTermInfoSync& gauge) {
            follower = gauge.usedTarget;
            EXPECT_EQ(gauge.colorIndex, 2);
        });
    const auto enemy = Show(Site(Wall, UnitType::WallUnit, {9, 0, 0}));
    const auto cast = Show(Cast(Lasting, {4, 0, 0}, enemy.Get()));
    BuildViews();
    EXPECT_THAT(played, ElementsAre("cast at 4", "channel on EventClientUnit")) << "the enemy has no view to be hit";
    ASSERT_TRUE(follower);

    Skirmish::Step();
    // The object moves to the target at 9, although the cast was placed at 4.
    EXPECT_EQ(follower->GetTransform().Position().x, 9);
    // Six steps in all outlast the 0.5 seconds of the longest effect. The object is then gone and
    // both keys have been given back.
    Skirmish::Step(5);
    EXPECT_FALSE(follower);
    EXPECT_THAT(recycled, ElementsAre(1, 2));
}

TEST_F(SkillViews, ACastWithoutEndShowsNothingThatLasts) {
    Show(Cast(Endless));
    BuildViews();
    EXPECT_THAT(played, IsEmpty());
}

TEST_F(SkillViews, AnAuraHasAnObjectForAsLongAsItLives) {
    const auto aura = Show(module.Context().Make<AuraInfo>());
    BuildViews();
    Engine::SceneObject* const object = GetScenes().FindObject("AuraClientUnit");
    ASSERT_NE(object, nullptr);
    EXPECT_EQ(object->Get<ClientAuraUnit>()->Unit(), aura.Get());
    // The Ref turns false when its object is destroyed, where the plain pointer would dangle.
    // Destroy removes the object at once, without a Step.
    const Engine::Ref<Engine::SceneObject> shown = object;
    aura->Destroy(false);
    EXPECT_FALSE(shown);
}

}  // namespace
}  // namespace GameLogic
