/*
 * Checks how units form a tree and how that tree is stepped, enabled and destroyed, what a view is
 * told, and how a shot flies from launcher to target. Units made with Make stand outside the
 * battle until a parent takes them, while Add puts them into it directly. Callbacks on the units
 * change the tree in the middle of a step or of a destruction, which is where the order of the
 * work matters. Refused calls are checked by their log lines.
 */
#include "battle/TestBattle.h"
#include "battle/units/base/RecordingView.h"
#include "battle/units/base/Weapon.h"

namespace GameLogic {
namespace {

using testing::HasSubstr;

class UnitBase : public testing::Test, public TestBattle {};

TEST_F(UnitBase, ChildrenAreSteppedWithTheirParentFromItsNextStepOn) {
    const auto parent = Add(Info());
    const auto first = Make(Info()), second = Make(Info()), late = Make(Info());
    parent->Add(first.Get());
    parent->Add(second.Get());
    first->onUpdate = [&] {
        // The tree is changed in the first step alone.
        if (first->updates > 1) return;
        parent->Remove(second.Get());
        parent->Add(late.Get());
    };
    Step();
    // A removal counts at once, so second is skipped in the running pass, while an added child
    // waits for the parent's next step.
    EXPECT_EQ((std::array{first->updates, second->updates, late->updates}), (std::array{1, 0, 0}));
    Step();
    EXPECT_EQ((std::array{first->updates, second->updates, late->updates}), (std::array{2, 0, 1}));
    EXPECT_EQ(parent->Count(), 2);
    EXPECT_EQ(second->Parent(), nullptr);

    // Puts second two levels below parent, to show that disabling goes down the whole tree.
    late->Add(second.Get());
    parent->SetEnabled(false);
    EXPECT_FALSE(second->Enabled());
}

TEST_F(UnitBase, AChildThatIsAddedRemovedAndAddedIsSteppedTwice) {
    const auto parent = Add(Info()), child = Make(Info());
    parent->Add(child.Get());
    parent->Remove(child.Get());
    parent->Add(child.Get());
    EXPECT_THAT(LoggedBy([&] { Step(); }), HasSubstr("Already added Node"));
    // The two additions are both worked off in the step, so one child gets two updates and the
    // repeat is logged.
    EXPECT_EQ(child->updates, 2);
}

TEST_F(UnitBase, RefusalsAreLoggedAndChangeNothing) {
    const auto parent = Add(Info()), child = Make(Info()), sunk = Make(Info()), stranger = Add(Info());
    parent->Add(child.Get());
    sunk->Destroy(false);
    const std::pair<std::function<void()>, const char*> cases[] = {
        {[&] { parent->Add(nullptr); }, "unit == null || unit.Parent == this !"},
        {[&] { parent->Add(child.Get()); }, "unit == null || unit.Parent == this !"},
        {[&] { parent->Add(sunk.Get()); }, "unit has been destroyed !"},
        {[&] { parent->Add(stranger.Get()); }, "unit has been added !"},
        {[&] { EXPECT_FALSE(parent->Remove(stranger.Get())); }, "unit has been 不是 child !"},
        {[&] { parent->Initialize(); }, "Initialize Done but enter again"},
        {[&] { sunk->Destroy(false); }, "Destroy IsDestroyed == true Attacker:TargetableBuilding , 2"},
        {[&] { parent->RefreshVisibleUnitProcess(); }, " if (VisibleUnit != null)"},
        {[&] { Make(Info(CampType::Defender, UnitType(77))); }, "ERROR ProfilerTag Defender:77"}};
    // Each call has to log its own line; the checks after the loop show that the tree is
    // unchanged.
    for (const auto& [call, line] : cases) EXPECT_THAT(LoggedBy(call), HasSubstr(line));
    EXPECT_EQ(parent->Count(), 1);
    EXPECT_TRUE(stranger->Enabled());
    EXPECT_EQ(Make(Info(CampType::Attacker, UnitType::WallUnit))->ProfilerTag(), "Attacker:Wall");
}

TEST_F(UnitBase, DestroyGoesFromTheLastChildToTheParentWhateverFails) {
    std::string order;
    const auto parent = Add(Info());
    parent->onDestroy = [&] { order += 'p'; };
    for (const char name : {'a', 'b', 'c'}) {
        const auto child = Make(Info());
        // The name is captured by value, as the loop variable is gone when the child is destroyed.
        // It is noted before the throw, so a failing child still shows in the order.
        child->onDestroy = [&order, name] {
            order += name;
            throw std::runtime_error("stuck");
        };
        parent->Add(child.Get());
    }
    parent->Destroy(false);
    EXPECT_EQ(order, "cbap");
    EXPECT_EQ(parent->Count(), 0);
    EXPECT_EQ(module.Container().Count(), 0);
}

TEST_F(UnitBase, AChildMayDestroyItsParentDuringItsStep) {
    // Raw pointers, so that the callback holds no handle to the units it destroys. The child still
    // reads its own state after its parent's Destroy and so must stay usable until its step
    // returns.
    Buoy* const parent = Add(Info()).Get();
    Buoy* const child = Make(Info()).Get();
    const auto sibling = Make(Info());
    parent->Add(child);
    parent->Add(sibling.Get());
    child->onUpdate = [parent, child] {
        parent->Destroy(false);
        EXPECT_TRUE(child->IsDestroyed());
    };
    Step(2);
    EXPECT_EQ(sibling->updates, 0);
}

TEST_F(UnitBase, ALateViewHearsAllFromThenOnAndItsFailuresStayOutside) {
    RecordingView view;
    // Every call into the view fails after it was noted. The unit has to carry on regardless, and
    // the log line joins the name of the call with the text of the exception.
    view.throws = true;
    const auto unit = Add(Info(), {3, 0, 4});
    unit->SetVisibleUnit(&view);
    unit->RefreshVisibleUnitProcess();
    EXPECT_EQ(unit->unitPosition(), Vector3(3, 0, 4));
    unit->Transform().SetPosition({});
    EXPECT_THAT(LoggedBy([&] { unit->OnReceieveEvent(UnitTriggerSkill(7)); }), HasSubstr("OnLogicEvent blind"));
    unit->Destroy(false);
    EXPECT_EQ(view.Heard(), "create moved TriggerSkill:7 destroy ");

    // Once detached, the view hears nothing of the next move.
    unit->SetVisibleUnit(nullptr);
    unit->Transform().SetPosition({});
    EXPECT_EQ(view.Heard(), "");
}

class Gun : public Buoy, public IAttackableUnit {
public:
    // Has to be set before a shot arrives, since calling an empty function throws.
    std::function<void()> onReached;

    bool IsAttackable() const override { return true; }
    float AttackCoolDown() const override { return 0; }
    float AttackRange() const override { return 0; }
    void Attack(ITargetableUnit&) override {}
    void OnWeaponReachedTarget(ITargetableUnit*, FireIdentifier*) override { onReached(); }
    float GetWeaponReachTargetTime(const ITargetableUnit&) const override { return 0; }
};

class Projectile : public UnitBase {
protected:
    Projectile() {
        Begin(1000, 20);
        // On the water the way to (6, 0, 8) is 10 units; the height of 30 does not count. At speed
        // 20 that takes 0.5 seconds, with the delay 0.6, which is 12 steps of 0.05.
        gun = Add<Gun>(Info(), {0, 30, 0}).Get();
        gun->onReached = [this] { heard += "gun "; };
        target = Add<TargetBuoy>(Info(CampType::Defender), {6, 0, 8}).Get();
        target->onWeaponReached = [this] { heard += "target "; };
    }

    /// It flies at 20 units a second after a delay of 0.1.
    void Fire() {
        const auto info = module.Context().Make<WeaponInfo>();
        info->SetLauncher(gun);
        info->Target = Handle<ITargetableUnit>(target);
        const auto setting = module.Context().Make<WeaponSetting>();
        setting->Speed = 20;
        setting->DelayFireTime = 0.1f;
        module.Add(module.UnitFactory().CreateUnit(info, setting));
    }

    Gun* gun;
    TargetBuoy* target;
    std::string heard;
};

TEST_F(Projectile, ArrivesOnceAfterItsDelayAndTheWayAlongTheWater) {
    Fire();
    Step(11);
    EXPECT_EQ(heard, "");
    Step();
    EXPECT_EQ(heard, "gun target ");
    Step(5);
    EXPECT_EQ(heard, "gun target ");
    // Gun and target are left, so the shot has gone from the container after its arrival.
    EXPECT_EQ(module.Container().Count(), 2);
}

TEST_F(Projectile, StillReachesItsTargetWhenBothEndsAreGone) {
    Fire();
    gun->Destroy(false);
    target->Destroy(false);
    Step(12);
    // A destroyed launcher is no longer told, but a destroyed target still is.
    EXPECT_EQ(heard, "target ");
}

TEST_F(Projectile, FliesOnAloneAfterTheBattle) {
    Fire();
    // With no time left the battle is over after a single step, which has already moved the shot's
    // clock by 0.05.
    module.TimeLimit = 0;
    Step();
    ASSERT_TRUE(module.IsFinished());
    // Brings the total to 0.57 seconds, just short of 0.6; the next call makes it 0.62.
    module.OnBattleFinishUpdate(0.52f);
    EXPECT_EQ(heard, "");
    module.OnBattleFinishUpdate(0.05f);
    EXPECT_EQ(heard, "gun target ");
    // The shot alone went on: the gun got no further update and the battle counted no further
    // frame.
    EXPECT_EQ(gun->updates, 1);
    EXPECT_EQ(module.ElapsedFrames(), 1);
}

}  // namespace
}  // namespace GameLogic
