// Shots of a battle with the views of the game's content, as the battle scene lends them.

#include "battle/scene/views/weapons/WeaponBase.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "battle/scene/views/units/IFirePoint.h"
#include "battle/scene/views/units/IHitPoint.h"
#include "battle/units/Skirmish.h"
#include "battle/units/factories/ClientUnitCreateEvent.h"
#include "battle/units/ships/ArmedUnit.h"
#include "core/config/ConstantDefine.h"
#include "engine/view/LineRenderer.h"
#include "render/effects/EffectWorld.h"
#include "services/audio/SoundWorld.h"
#include "services/time/TimeManager.h"

namespace {

using namespace GameLogic;
using BattleField::WeaponBase;
using testing::ElementsAre;
using testing::IsEmpty;
using Utility::Resource::LoadManager;

// The two heights differ so that the height of an effect tells which point a shot used.
constexpr float Mast = 1.5f, Waterline = 0.25f;

/// A ship that shoots from its mast and is hit at its waterline.
class Hull : public BaseVisibleUnit, public IFirePoint, public IHitPoint {
public:
    void OnCreated() override {
        // A child of the hull, so that the gun moves along when a test moves the ship.
        _mast = Engine::SceneObject::Create("Mast", &GetObject()).GetTransform();
        _mast->SetLocalPosition({0, Mast, 0});
    }
    Engine::Transform* GetNextFireTransform(const Engine::Vector3&) override { return _mast; }
    // The point is relative to the ship: for a hull at x = 10 the beam test finds its end at (10,
    // 0.25, 0).
    Engine::Vector3 GetNextHitPoint(const Engine::Vector3&) override { return {0, Waterline, 0}; }

private:
    Engine::Ref<Engine::Transform> _mast;
};

}  // namespace

ENGINE_COMPONENT(Hull);

namespace {

struct WeaponViews : testing::Test, Skirmish {
    // The values are the row numbers of the weapon table below and have to keep in step with it.
    // Salvo and Burst are rows 6 and 7, which borrow the view of the shell.
    enum Kind { Shell = 1, Torpedo, Missile, Laser, Rocket, Salvo, Burst };

    WeaponViews() {
        world.StartSound();
        world.Service<TimerSource>().isApplicationInitialized = true;
        tables.Load<TableManager::WeaponResourcesSettings>(
            "WeaponResourcesID|Path", {"1|Shell", "2|Torpedo", "3|Missile", "4|Laser", "5|Rocket"});
        tables.Load<TableManager::WeaponIndexSettings>(
            "WeaponIndexID|BulletSpeed|BulletCDTime|BulletCount|WeaponResources",
            {"1|10|0|1|1", "2|10|0|1|2", "3|10|0|1|3", "4|10|0|1|4", "5|10|0|1|5", "6|10|0|4|1", "7|10|500|3|1"});
        for (const char* const name : {"Shell", "Torpedo", "Missile", "Laser", "Rocket"}) {
            const std::string path = Core::Format("Assets/PublicAssets/Models/Weapon/{0}.prefab", name);
            // Stored under the bare name, since that is what the resource table holds and what the
            // create event asks for.
            world.loader.AddPreloadedTemplate(name, LoadManager::LoadResourceDirectly<Engine::Template>(path),
                                              Utility::Resource::KeepUntil::SceneChange);
        }
        for (const char* const effect : {"MuzzleFlash", "Hit", "Splash", "Explosion"})
            world.effects.PreloadEffectWithCallback(Core::Format("Battle/{0}", effect));
        world.Skip(0.3);
        module.SetUnitFactory(&units);
        module.SetSettingFactory(&settings);
        // Plays the part of the battle scene: each new weapon is lent a view as soon as it is
        // created, and units of other kinds are passed over.
        module.EventSystem().RegisterListenerWithObject<ClientUnitCreateEvent>(
            [this](ClientUnitCreateEvent& event) {
                if (!event.Target->AsWeapon()) return;
                auto* const object = world.loader.InstantiateFromPreloadTemplate(std::string(event.TemplatePath));
                event.Target->SetVisibleUnit(object->Get<WeaponBase>());
                object->Get<WeaponBase>()->SetUnit(event.Target.Get());
            },
            this);
    }
    // The listener captures the fixture and must be gone before the fixture's members are.
    ~WeaponViews() override { module.EventSystem().UnregisterAll(this); }

    Handle<BaseShip> Afloat(int kind, float x) {
        // The sign of x picks the camp, so a ship at 0 is an attacker and one at 10 a defender.
        Handle<BaseShip> ship = Ship(kind, x > 0 ? CampType::Defender : CampType::Attacker, Vector3(x, 0, 0));
        auto& view = Engine::SceneObject::Create("Hull").Add<Hull>();
        ship->SetVisibleUnit(&view);
        view.SetUnit(ship.Get());
        ship->RefreshVisibleUnitProcess();
        return ship;
    }
    // Holds for ships from Afloat as long as they have their view; after a recycle there is none
    // to refer to.
    static Hull& ViewOf(BaseShip& ship) { return *dynamic_cast<Hull*>(ship.VisibleUnit()); }
    // Launches straight from a row of the weapon table, so neither the arms of the ship nor its
    // camp decide what is fired.
    void Fire(BaseShip& from, BaseShip& at, Kind kind) {
        const auto info = module.Context().Make<WeaponInfo>();
        info->Id = kind;
        LaunchProjectile(from, from.unitPosition(), at, module.Context().Make<FireIdentifier>(&from, 1, 0, false),
                         As<WeaponSetting>(settings.CreateSetting(*info)));
    }
    // The battle's own steps and the time group of the views must change together, or shots would
    // arrive before or after their views.
    void SetBattleSpeed(int speed) {
        _battleSpeed = speed;
        Utility::Time::TimeManager::Instance()
            ->GetOrCreateTimeGroup(ConstantDefine::BattleFieldTimeGroup)
            ->SetTimeScale(float(speed));
    }
    /// Battle and engine together.
    void Sail(double seconds) {
        // Frames last 0.1 s. Adding 0.5 rounds to the nearest count, as a product just below a
        // whole number would otherwise lose a frame. The battle steps first, so the views see its
        // newest state.
        for (int frame = 0; frame < int(seconds * 10 + 0.5); ++frame) {
            Step(_battleSpeed);
            world.Skip(0.1);
        }
    }
    std::vector<WeaponBase*> Flying() {
        std::vector<WeaponBase*> views = world.GetScenes().FindAll<WeaponBase>();
        // A view whose shot has ended stays in the scene for a while, far below the sea, and no
        // longer counts as flying.
        std::erase_if(views, [](WeaponBase* view) { return view->GetTransform().Position().y < -1000; });
        return views;
    }
    /// The effects at the target, each with its height.
    std::vector<std::string> Hits() {
        std::vector<std::string> hits;
        for (const EffectRoot* const effect : world.Shown())
            if (const Engine::Vector3 place = effect->GetTransform().Position(); place.x > 5)
                hits.push_back(Core::Format("{0} at {1:0.##}", effect->GetObject().Name(), place.y));
        return hits;
    }
    int Counted() { return module.Context().onFireAmount; }

    ClientSettingFactory settings;
    ClientUnitFactory units{module};
    Utility::Audio::WithSound<EffectWorld> world;

private:
    int _battleSpeed = 1;
};

TEST_F(WeaponViews, EachKindFliesFromTheGunToTheHullInTheTimeOfTheBattle) {
    const auto from = Afloat(Escort, 0), at = Afloat(Escort, 10);
    // Ten units at speed 10 take 1 s: half way after 0.5 s, ended after 1.3 s. The tolerance of 1
    // is the way of one frame. The torpedo alone hits at the height of the gun.
    for (const auto& [kind, hit] : {std::pair(Shell, "Hit at 0.25"), std::pair(Torpedo, "Splash at 1.5"),
                                    std::pair(Missile, "Explosion at 0.25"), std::pair(Rocket, "Hit at 0.25")}) {
        SCOPED_TRACE(hit);
        Fire(*from, *at, kind);
        ASSERT_EQ(Flying().size(), 1u);
        EXPECT_EQ(Flying()[0]->GetTransform().Position(), Engine::Vector3(0, Mast, 0));
        Sail(0.5);
        EXPECT_NEAR(Flying()[0]->GetTransform().Position().x, 5, 1);
        EXPECT_EQ(Counted(), 1);
        EXPECT_THAT(Hits(), IsEmpty());
        Sail(0.8);
        EXPECT_THAT(Flying(), IsEmpty());
        EXPECT_THAT(Hits(), ElementsAre(hit));
        EXPECT_EQ(Counted(), 0);
        // Time for the hit to play out, after which neither view nor effect may be left in the
        // scene.
        Sail(4);
        EXPECT_THAT(world.GetScenes().FindAll<WeaponBase>(), IsEmpty());
        EXPECT_THAT(world.Shown(), IsEmpty());
    }
    EXPECT_THAT(world.complaints, IsEmpty());
}

TEST_F(WeaponViews, ABeamBurnsFromTheGunToTheHullWhereverTheyGo) {
    const auto from = Afloat(Escort, 0), at = Afloat(Escort, 10);
    Fire(*from, *at, Laser);
    Sail(0.5);
    // The gun moves while the beam burns, and both ends are measured in the world after one more
    // frame.
    ViewOf(*from).GetTransform().SetPosition({0, 0, 3});
    Sail(0.1);
    ASSERT_EQ(Flying().size(), 1u);
    auto* const line = Flying()[0]->GetObject().GetInChildren<Engine::LineRenderer>();
    ASSERT_TRUE(line);
    // The line keeps its points relative to its own transform.
    const Engine::Vector3 end = line->GetTransform().ToWorld(line->points->back());
    EXPECT_LT(Distance(line->GetTransform().Position(), Engine::Vector3(0, Mast, 3)), 0.01f);
    EXPECT_LT(Distance(end, Engine::Vector3(10, Waterline, 0)), 0.01f);
    Sail(0.7);
    EXPECT_THAT(Flying(), IsEmpty());
}

TEST_F(WeaponViews, EveryBulletOfAVolleyFliesAsLongAsTheFirstWhichAloneIsHeard) {
    const auto from = Afloat(Escort, 0), at = Afloat(Escort, 10);
    struct Case {
        const char* name;
        Kind kind;
        std::vector<int> counts;  ///< after each 0.4 s
    };
    // The salvo's four bullets all end after 1 s. The burst's counts fit starts at 0, 1/3 and 2/3
    // s and ends at 1, 4/3 and 5/3 s, so the gap comes from the flight and is not the 500 of the
    // table.
    for (const Case& c : {Case{"all at once", Salvo, {4, 4, 4, 0, 0, 0}},
                          Case{"a third of the flight apart", Burst, {1, 2, 3, 2, 1, 0}}}) {
        SCOPED_TRACE(c.name);
        // Drops the sounds heard so far, so that the check below counts this volley alone.
        world.Heard();
        Fire(*from, *at, c.kind);
        std::vector<int> counts;
        for (std::size_t i = 0; i < c.counts.size(); ++i) {
            // Counted before sailing: the first number belongs to the moment of firing, the next
            // to 0.4 s later.
            counts.push_back(int(Counted()));
            Sail(0.4);
        }
        EXPECT_EQ(counts, c.counts);
        EXPECT_EQ(world.Heard().size(), 2u);  // gun and hit
        Sail(4);
    }
}

TEST_F(WeaponViews, TheEndShowsWhoWasHit) {
    struct Case {
        const char* name;
        int from, at;
        double shield;
        std::vector<std::string> hits;
    };
    for (const Case& c :
         {Case{"under water", Escort, Sub, 0, {"Splash at 0"}}, Case{"both under water", Sub, Sub, 0, {"Hit at 0.25"}},
          Case{"on a shield", Escort, Dreadnought, 5, {}},
          Case{"after a shield", Escort, Dreadnought, 0, {"Hit at 0.25"}}}) {
        const auto from = Afloat(c.from, 0), at = Afloat(c.at, 10);
        at->UnitInfo()->NowShield = c.shield;
        Fire(*from, *at, Shell);
        Sail(1.3);
        EXPECT_EQ(Hits(), c.hits) << c.name;
        // Lets the effects of this case end before the next one looks for its own.
        Sail(3);
    }
}

TEST_F(WeaponViews, AShotFollowsItsTargetAndHitsWhereThatWasLast) {
    const auto from = Afloat(Escort, 0), at = Afloat(Escort, 10);
    Fire(*from, *at, Missile);
    Sail(0.4);
    ViewOf(*at).GetTransform().SetPosition({10, 0, 6});
    Sail(0.2);
    // The target loses its view after 0.6 s of a flight of 1 s, so the missile must go on to the
    // last place it knew, at z = 6.
    ViewOf(*at).RecycleSceneObject(0, 0);
    Sail(0.3);
    EXPECT_NEAR(Flying().at(0)->GetTransform().Position().z, 6, 1.2);
    Sail(0.4);
    EXPECT_THAT(Hits(), ElementsAre("Explosion at 0.25"));
}

TEST_F(WeaponViews, ShotsFlyAtTheSpeedOfTheBattle) {
    const auto from = Afloat(Escort, 0), at = Afloat(Escort, 10);
    SetBattleSpeed(2);
    Fire(*from, *at, Shell);
    // At double speed 0.3 s cover 6 of the 10 units. Speed 0 holds the shot exactly where it is,
    // and 0.4 s more at double speed would cover 8, enough for the remaining 4.
    Sail(0.3);
    const float x = Flying().at(0)->GetTransform().Position().x;
    EXPECT_NEAR(x, 6, 1);
    SetBattleSpeed(0);
    Sail(3);
    EXPECT_EQ(Flying().at(0)->GetTransform().Position().x, x);
    SetBattleSpeed(2);
    Sail(0.4);
    EXPECT_THAT(Hits(), ElementsAre("Hit at 0.25"));
}

TEST_F(WeaponViews, AViewThatIsLentAgainLetsItsLastHitPlayToItsEnd) {
    // The ships are 4 apart, so a torpedo needs 0.4 s. The second is fired at 1.7 s and hits at
    // about 2.1 s; at 2.3 s the splash of the first must still be there beside the new one.
    const auto from = Afloat(Escort, 2), at = Afloat(Escort, 6);
    Fire(*from, *at, Torpedo);
    const WeaponBase* const view = Flying().at(0);
    Sail(1.7);
    Fire(*from, *at, Torpedo);
    // The check rests on the second shot getting the very same view back.
    ASSERT_EQ(Flying().at(0), view);
    Sail(0.6);
    EXPECT_THAT(Hits(), ElementsAre("Splash at 1.5", "Splash at 1.5"));
}

TEST_F(WeaponViews, AShotAtSomethingUnseenHasNoView) {
    // Made by Ship and not by Afloat, so the target has no view, and the volley must not be
    // counted either.
    const auto from = Afloat(Escort, 0), at = Ship(Escort, CampType::Defender, Vector3(10, 0, 0));
    Fire(*from, *at, Burst);
    EXPECT_EQ(Counted(), 0);
    Sail(3);
    EXPECT_THAT(world.GetScenes().FindAll<WeaponBase>(), IsEmpty());
}

TEST_F(WeaponViews, AnEndedBattleTakesItsShotsAlongInSilence) {
    const auto from = Afloat(Escort, 0), at = Afloat(Escort, 10);
    Fire(*from, *at, Burst);
    // Two of the three bullets are in the air by now and the third is still to come; Dispose must
    // stop them all.
    Sail(0.5);
    world.Heard();
    module.Dispose();
    // The engine runs on alone here, as the battle has been disposed of and must not be stepped.
    world.Skip(3);
    EXPECT_THAT(world.Heard(), IsEmpty());
    EXPECT_EQ(Counted(), 0);
    EXPECT_THAT(world.GetScenes().FindAll<WeaponBase>(), IsEmpty());
}

}  // namespace
