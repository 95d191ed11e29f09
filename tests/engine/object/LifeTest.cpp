// The rules of birth, death and frame order that all components can rely on.

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/loop/Routine.h"

namespace Engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// Shared by all probes, so that entries of different objects stand in the order in which their
// hooks ran.
std::vector<std::string> journal;

// Hands over the entries and leaves the journal empty, so each check sees what happened since the
// last one.
std::vector<std::string> TakeJournal() {
    return std::exchange(journal, {});
}

/// Writes down each hook, and does what a test asks of it in there.
class Probe : public Component {
public:
    // Keyed by the words that the hooks pass to Note, such as "frame" or "late". Hooks without an
    // entry are just written down.
    std::map<std::string, std::function<void()>> reactions;

    void OnCreated() override { Note("created"); }
    void OnEnabled() override { Note("enabled"); }
    void OnStart() override { Note("start"); }
    void OnFrame() override { Note("frame"); }
    void OnLateFrame() override { Note("late"); }
    void OnDisabled() override { Note("disabled"); }
    void OnDestroyed() override { Note("destroyed"); }

private:
    void Note(const std::string& hook) {
        // Written before the reaction runs, so hooks set off by the reaction appear after the one
        // that caused them.
        journal.push_back(GetObject().Name() + " " + hook);
        // Looked up with contains first, as the index operator would insert an empty function.
        if (!reactions.contains(hook)) return;
        const auto reaction = reactions[hook];  // it may change the reactions
        reaction();
    }
};
// Add refuses a class without this registration.
ENGINE_COMPONENT(Probe);

class LifeTest : public testing::Test {
protected:
    // The end of the previous test's world runs hooks too, and their entries must not leak into
    // this test.
    LifeTest() { journal.clear(); }

    // Without a parent the object becomes a root.
    Probe& Make(const std::string& name, SceneObject* parent = nullptr) {
        return SceneObject::Create(name, parent).Add<Probe>();
    }

    TestWorld world;
};

// Created and enabled run inside Add, while start waits for the first frame. Destroy lets the
// current frame finish, so frame and late still come before disabled and destroyed.
TEST_F(LifeTest, HooksRunInTheirOrder) {
    Probe& a = Make("a");
    EXPECT_THAT(TakeJournal(), ElementsAre("a created", "a enabled"));
    world.Step();
    EXPECT_THAT(TakeJournal(), ElementsAre("a start", "a frame", "a late"));
    a.GetObject().Destroy();
    world.Step();
    EXPECT_THAT(TakeJournal(), ElementsAre("a frame", "a late", "a disabled", "a destroyed"));
}

TEST_F(LifeTest, AClassThatIsNotRegisteredIsRefusedByName) {
    struct Stowaway : Component {};
    SceneObject& object = SceneObject::Create("ship");
    EXPECT_THAT([&] { object.Add<Stowaway>(); },
                testing::ThrowsMessage<std::logic_error>(testing::HasSubstr("Stowaway is not registered")));
    // The same class is accepted once it is registered, which may happen while the world already
    // runs.
    ENGINE_COMPONENT(Stowaway);
    EXPECT_NO_THROW(object.Add<Stowaway>());
}

TEST_F(LifeTest, ASecondClassOfTheSameNameIsRefused) {
    // Probe is registered above, so registering it again meets its own name.
    EXPECT_THAT([] { ComponentClass::Register<Probe>(); },
                testing::ThrowsMessage<std::logic_error>(testing::HasSubstr("Probe")));
}

TEST_F(LifeTest, BirthOnAnInactiveObjectWaitsForItsFirstActivation) {
    SceneObject& parent = SceneObject::Create("parent");
    // An object below an inactive parent is inactive itself, so even the created hook is held
    // back.
    parent.SetActive(false);
    Probe& a = Make("a", &parent);
    a.SetEnabled(false);
    world.Step();
    EXPECT_THAT(TakeJournal(), IsEmpty());
    // Activation makes up for the created hook. Enabled needs both an active object and an enabled
    // component, and the second is still missing.
    parent.SetActive(true);
    EXPECT_THAT(TakeJournal(), ElementsAre("a created")) << "a disabled component is created, not enabled";
    a.SetEnabled(true);
    EXPECT_THAT(TakeJournal(), ElementsAre("a enabled"));
}

// While an assembly is open, hooks are held back. They run when its scope ends, each object
// getting created and enabled before its child has its turn.
TEST_F(LifeTest, AnAssembledTreeIsWholeBeforeItsHooksRunFromTheRootDown) {
    bool sawChild = false;
    {
        SceneObject::Assembly assembly("root");
        Probe& root = assembly.Root().Add<Probe>();
        root.reactions["created"] = [&] {
            // Inactive ones are included because the child exists at this moment but has not come
            // to life yet.
            sawChild = root.GetObject().GetInChildren<Probe>(Inactive::Include) != nullptr;
        };
        Make("child", &assembly.Root());
        // Nothing may have run before the closing brace.
        EXPECT_THAT(TakeJournal(), IsEmpty());
    }
    EXPECT_THAT(TakeJournal(), ElementsAre("root created", "root enabled", "child created", "child enabled"));
    EXPECT_TRUE(sawChild);
}

TEST_F(LifeTest, WhatIsAttachedOrEnabledDuringAPassJoinsInTheNextFrame) {
    Probe& a = Make("a");
    Probe& sleeper = Make("sleeper");
    sleeper.SetEnabled(false);
    a.reactions["frame"] = [&] {
        // Keeps the next frame from building another object.
        a.reactions.clear();
        Make("new");
        sleeper.SetEnabled(true);
    };
    TakeJournal();
    world.Step();
    // Created and enabled run at once, inside the calls. Start, frame and late are missing here
    // because the newcomers are not part of the pass already under way.
    EXPECT_THAT(TakeJournal(),
                ElementsAre("a start", "a frame", "new created", "new enabled", "sleeper enabled", "a late"));
    world.Step();
    // Both start before anybody's frame. The sleeper goes ahead of the new one although it was
    // enabled after it.
    EXPECT_THAT(TakeJournal(), ElementsAre("sleeper start", "new start", "a frame", "sleeper frame", "new frame",
                                           "a late", "sleeper late", "new late"));
}

TEST_F(LifeTest, UntilTheFrameIsOverADestroyedObjectWorksAndReferencesStayFull) {
    Probe& a = Make("a");
    Probe& b = Make("b", &a.GetObject());
    const Ref<Probe> ref(b);
    bool fullInsideHooks = true;
    // The result is accumulated, so one empty reference in either hook is enough to fail.
    b.reactions["disabled"] = b.reactions["destroyed"] = [&] { fullInsideHooks = fullInsideHooks && ref; };
    a.reactions["frame"] = [&] {
        a.GetObject().Destroy();
        // Destroy is a request: right after it the reference is still full.
        EXPECT_TRUE(ref);
    };
    TakeJournal();
    world.Step();
    // The whole tree is disabled before its first component is destroyed, so no destroyed hook
    // meets a part that is still enabled.
    EXPECT_THAT(TakeJournal(), ElementsAre("a start", "b start", "a frame", "b frame", "a late", "b late", "a disabled",
                                           "b disabled", "a destroyed", "b destroyed"));
    EXPECT_TRUE(fullInsideHooks);
    EXPECT_FALSE(ref);
    // An empty reference still tells a lost target from one that was never given.
    EXPECT_TRUE(ref.WasSet());
}

// Unlike Destroy, the hooks run within the call and references empty at once. Hence the journal
// has no frame for b and no late for a.
TEST_F(LifeTest, DestroyNowActsAtOnceEvenFromInsideAHookOfTheObject) {
    Probe& a = Make("a");
    Probe& b = Make("b");
    const Ref<Probe> first(a), second(b);
    a.reactions["frame"] = [&] {
        a.GetObject().DestroyNow();
        b.GetObject().DestroyNow();
        EXPECT_FALSE(first);
        EXPECT_FALSE(second);
        journal.push_back("back in " + a.GetObject().Name());  // the memory stays until the frame is over
    };
    TakeJournal();
    world.Step();
    EXPECT_THAT(TakeJournal(), ElementsAre("a start", "b start", "a frame", "a disabled", "a destroyed", "b disabled",
                                           "b destroyed", "back in a"));
}

TEST_F(LifeTest, ADestroyedComponentNoLongerActsThoughItsObjectLives) {
    Probe& a = Make("a");
    a.reactions["frame"] = [&] {
        a.DestroyNow();
        EXPECT_FALSE(a.IsActiveAndEnabled());
        // The component's memory can still be used here, but starting a routine on it brings a
        // complaint.
        a.StartRoutine([]() -> Routine { co_await NextFrame(); }());
    };
    world.Step();
    EXPECT_THAT(world.complaints, ElementsAre(HasSubstr("not active")));
}

TEST_F(LifeTest, SwitchingAnObjectOffAndOnWithinAHookRunsTheHooksInsideTheCall) {
    Probe& list = Make("list");
    Probe& row = Make("row", &list.GetObject());
    list.reactions["frame"] = [&] {
        row.GetObject().SetActive(false);
        journal.push_back("between");
        row.GetObject().SetActive(true);
    };
    // Lets both start, so that the second step shows a row that was already taking part.
    world.Step();
    TakeJournal();
    world.Step();
    // The row has neither a frame nor a late entry: being switched off took it out of this pass,
    // and switching it on again does not put it back.
    EXPECT_THAT(TakeJournal(), ElementsAre("list frame", "row disabled", "between", "row enabled", "list late"))
        << "a row that was enabled during the pass joins in the next frame";
}

TEST_F(LifeTest, AHookMaySwitchItsOwnObjectOff) {
    SceneObject& parent = SceneObject::Create("parent");
    parent.SetActive(false);
    Probe& a = Make("a", &parent);
    Make("b", &parent);
    // Switches the parent off while the activation below is still going through its children.
    a.reactions["enabled"] = [&] { parent.SetActive(false); };
    parent.SetActive(true);
    // The disabled hook of a runs inside its enabled hook. The activation then stops, so b is not
    // even created.
    EXPECT_THAT(TakeJournal(), ElementsAre("a created", "a enabled", "a disabled"));
    EXPECT_FALSE(parent.IsActive());
}

TEST_F(LifeTest, AnExceptionThatLeavesAHookIsLoggedAndTheFrameGoesOn) {
    Probe& a = Make("a");
    Make("b");
    a.reactions["frame"] = [] { throw std::runtime_error("no more coal"); };
    world.Step();
    // The exception becomes a complaint in the log, and neither the rest of the pass nor the
    // caller of Step is affected.
    EXPECT_THAT(world.complaints, ElementsAre(HasSubstr("no more coal")));
    EXPECT_THAT(TakeJournal(), testing::Contains("b frame"));
}

TEST_F(LifeTest, AComponentSwitchesItsOwnStepsOffAndOn) {
    Probe& a = Make("a");
    world.Step();
    // Takes away the frame hooks while the component stays enabled.
    a.SetStepping(false);
    TakeJournal();
    world.Step();
    EXPECT_THAT(TakeJournal(), IsEmpty());
    a.SetStepping(true);
    world.Step();
    // Stepping again brings neither a second start nor another enabled.
    EXPECT_THAT(TakeJournal(), ElementsAre("a frame", "a late"));
}

// An ordinary reference taken during a loan belongs to that loan. A lasting one follows the object
// itself, whether it was taken before the loan or within it.
TEST_F(LifeTest, AReferenceTakenOnLoanEndsWhenTheObjectIsGivenBack) {
    Probe& pooled = Make("pooled");
    const Ref<Probe> own = Ref<Probe>::Lasting(&pooled);
    pooled.GetObject().BeginLoan();
    const Ref<Probe> borrowed(pooled);
    const Ref<Probe> inner = Ref<Probe>::Lasting(&pooled);
    EXPECT_TRUE(borrowed);
    pooled.GetObject().EndLoan();
    EXPECT_FALSE(borrowed);
    pooled.GetObject().BeginLoan();
    // The object is on loan again, yet the old reference must not come back to life, or an earlier
    // borrower could reach into the next one's use.
    EXPECT_FALSE(borrowed) << "the next borrower is somebody else";
    EXPECT_TRUE(own);
    EXPECT_TRUE(inner);
}

// A callback is bound to its owner's existence and not to the loan in which it was made, unlike an
// ordinary reference.
TEST_F(LifeTest, ACallbackThatAPooledObjectMadeServesAllItsLives) {
    Probe& pooled = Make("pooled");
    int calls = 0;
    pooled.GetObject().BeginLoan();
    const Callback<void()> callback(&pooled, [&] { ++calls; });
    pooled.GetObject().EndLoan();
    pooled.GetObject().BeginLoan();
    callback();
    EXPECT_EQ(calls, 1);
    // After the owner's end a call does nothing, so the count stays at 1.
    pooled.GetObject().DestroyNow();
    callback();
    EXPECT_EQ(calls, 1);
}

TEST_F(LifeTest, LoadingASceneAloneEndsAllThatIsNotMarkedToSurvive) {
    world.GetScenes().Define("port", [&](Scene&) { Make("harbour"); });
    world.GetScenes().Define("sea", [&](Scene&) { Make("ocean"); });
    Make("old");
    Make("service").GetObject().SurviveSceneLoads();
    std::string changed;
    world.GetScenes().onActiveChanged.Add(
        Callback<void(Scene&, Scene&)>::Unowned([&](Scene&, Scene& now) { changed = now.Name(); }));

    // Load just files the request. The scene changes in the next step, which is why done is still
    // false below.
    const auto port = world.GetScenes().Load("port", LoadScene::Alone);
    TakeJournal();
    EXPECT_FALSE(port->done);
    world.Step();
    EXPECT_TRUE(port->done);
    EXPECT_EQ(changed, "port");
    // The old scene ends and the new one comes to life before any start or frame of this step, so
    // the harbour already takes part in it. The service keeps running and goes first.
    EXPECT_THAT(TakeJournal(),
                ElementsAre("old disabled", "old destroyed", "harbour created", "harbour enabled", "service start",
                            "harbour start", "service frame", "harbour frame", "service late", "harbour late"));

    world.GetScenes().Load("sea", LoadScene::Beside);
    // No scene has this name. The load finishes with an error instead of throwing, and what was
    // there must not be ended for it.
    const auto missing = world.GetScenes().Load("nowhere", LoadScene::Alone);
    world.Step();
    EXPECT_TRUE(missing->done);
    EXPECT_THAT(missing->error, HasSubstr("no scene"));
    EXPECT_TRUE(world.GetScenes().FindObject("harbour")) << "a failed load leaves everything as it was";
    // The load beside, made in the same step, has succeeded and kept the harbour.
    EXPECT_TRUE(world.GetScenes().FindObject("ocean"));
}

TEST_F(LifeTest, WhatSurvivedSceneLoadsCanGoBackToTheActiveScene) {
    world.GetScenes().Define("port", [](Scene&) {});
    SceneObject& guest = Make("guest").GetObject();
    guest.SurviveSceneLoads();
    world.GetScenes().Load("port", LoadScene::Alone);
    world.Step();
    // Takes back the mark to survive: from now on the guest belongs to the port and ends when that
    // scene is replaced.
    guest.MoveToActiveScene();
    world.GetScenes().Load("port", LoadScene::Alone);
    world.Step();
    EXPECT_FALSE(world.GetScenes().FindObject("guest"));
}

TEST_F(LifeTest, ASceneComesToLifeWhenItIsWholeOrNotAtAll) {
    Make("old");
    bool fails = true, sawSecond = false;
    world.GetScenes().Define("port", [&](Scene&) {
        // Counts the roots when the first object is created. Two means that the builder had
        // finished before any hook ran.
        Make("first").reactions["created"] = [&] { sawSecond = world.GetScenes().Active().Roots().size() == 2; };
        if (fails) throw std::runtime_error("half a port");
        Make("second");
    });
    TakeJournal();
    const auto failed = world.GetScenes().Load("port", LoadScene::Alone);
    world.Step();
    EXPECT_THAT(failed->error, HasSubstr("half a port"));
    // The half-built scene leaves no trace: "first" was neither created nor destroyed, and the old
    // scene went through its frame as usual.
    EXPECT_THAT(TakeJournal(), ElementsAre("old start", "old frame", "old late"));

    fails = false;
    world.GetScenes().Load("port", LoadScene::Alone);
    world.Step();
    EXPECT_TRUE(sawSecond);
    EXPECT_FALSE(world.GetScenes().FindObject("old"));
}

TEST_F(LifeTest, AHookMayLoadAScene) {
    world.GetScenes().Define("next", [&](Scene&) { Make("next"); });
    Probe& a = Make("a");
    // The hook may ask for its own scene to be replaced because the load waits for the next step,
    // so a gets through this frame unharmed.
    a.reactions["frame"] = [&] { world.GetScenes().Load("next", LoadScene::Alone); };
    world.Step();
    a.reactions.clear();
    world.Step();
    EXPECT_FALSE(world.GetScenes().FindObject("a"));
    EXPECT_TRUE(world.GetScenes().FindObject("next"));
}

/// Complains when its hooks run in a wrong order or not in pairs, and does something in one of them.
struct Witness : Component {
    void OnCreated() override { Pass("created", State::New, State::Off); }
    void OnEnabled() override { Pass("enabled", State::Off, State::On); }
    void OnFrame() override { Pass("frame", State::On, State::On); }
    void OnDisabled() override { Pass("disabled", State::On, State::Off); }
    void OnDestroyed() override { Pass("destroyed", State::Off, State::Gone); }

    // Components whose created hook has run and whose destroyed hook has not. One that never came
    // to life is not counted and must not be destroyed by a hook either.
    static inline int living = 0;
    /// Taken away before it is called, so that it is called once.
    static inline std::function<void(Witness&)> reaction;
    // The object's name and the hook in which the reaction is due.
    static inline std::string reactsAs, reactsIn;

private:
    enum class State { New, Off, On, Gone };

    void Pass(const std::string& hook, State from, State to) {
        EXPECT_EQ(_state, from) << hook;
        // Set before the reaction, which may run further hooks of this same component inside the
        // call. They have to find the new state.
        _state = to;
        // The comparisons count as 0 or 1: created adds one, destroyed takes one away, and the
        // hooks between change nothing.
        living += (from == State::New) - (to == State::Gone);
        if (!reaction || hook != reactsIn || GetObject().Name() != reactsAs) return;
        std::exchange(reaction, nullptr)(*this);
    }

    State _state = State::New;
};
ENGINE_COMPONENT(Witness);

// Tries each reaction in each of the five hooks on each of three objects: 5 * 3 * 17 = 255 worlds.
// The witnesses check the order of hooks as they run, and the count at the end shows whether
// created and destroyed were paired.
TEST(HookTest, HooksStayInPairsWhateverTheyDo) {
    // Two witnesses on each object, so that a reaction of one can strike while the other still has
    // its hook ahead of it or already behind.
    const auto build = [](SceneObject& object) -> SceneObject& {
        object.Add<Witness>();
        object.Add<Witness>();
        return object;
    };
    const auto object = [](Witness& witness) -> SceneObject& { return witness.GetObject(); };
    const auto neighbour = [](SceneObject& of) -> SceneObject& {
        // The last sibling, or the last root for an object without a parent. This can be the
        // object itself, as it is for "second".
        const auto siblings = of.Parent() ? of.Parent()->GetTransform().Children() : of.GetScene().Roots();
        return siblings.back()->GetObject();
    };
    using Reaction = std::function<void(Witness&)>;
    const std::pair<const char*, Reaction> reactions[] = {
        {"end itself", [](Witness& it) { it.DestroyNow(); }},
        {"end the component before", [](Witness& it) { it.Get<Witness>()->DestroyNow(); }},
        {"end the object", [&](Witness& it) { object(it).DestroyNow(); }},
        {"end the object and go on building",
         [&](Witness& it) {
             object(it).DestroyNow();
             // Goes on with an object that has already ended: adding to it, putting a child below
             // it, moving that child out and cloning it. None of this may leave a witness without
             // its destroyed hook.
             build(object(it));
             SceneObject& below = build(SceneObject::Create("below", &object(it)));
             below.GetTransform().SetAsLastSibling();
             below.GetTransform().SetParent(nullptr);
             object(it).Clone(&object(it));
         }},
        {"end the root",
         [&](Witness& it) {
             // The tree is two levels deep, so the parent of a child is the root.
             it.GetTransform().Parent() ? object(it).Parent()->DestroyNow() : object(it).DestroyNow();
         }},
        {"end the neighbour", [&](Witness& it) { neighbour(object(it)).DestroyNow(); }},
        {"end everything later",
         [&](Witness& it) {
             // The requests overlap, as the component and the transform belong to the object that
             // is also asked to end. Each hook must still run just once.
             it.Destroy();
             it.GetTransform().Destroy();
             neighbour(object(it)).Destroy();
             object(it).Destroy();
         }},
        {"switch off", [&](Witness& it) { object(it).SetActive(false); }},
        {"switch off and on",
         [&](Witness& it) {
             object(it).SetActive(false);
             object(it).SetActive(true);
         }},
        {"move out", [&](Witness& it) { it.GetTransform().SetParent(nullptr); }},
        {"move the neighbour out", [&](Witness& it) { neighbour(object(it)).GetTransform().SetParent(nullptr); }},
        {"move below the neighbour",
         [&](Witness& it) {
             // An object cannot go below itself, so the last sibling stays where it is.
             if (&neighbour(object(it)) != &object(it))
                 it.GetTransform().SetParent(&neighbour(object(it)).GetTransform());
         }},
        {"clone below itself", [&](Witness& it) { object(it).Clone(&object(it)); }},
        {"build anew", [&](Witness&) { build(SceneObject::Create("new")); }},
        {"unload the scene", [&](Witness& it) { it.GetRuntime().GetScenes().Unload(object(it).GetScene()); }},
        {"load a scene", [&](Witness& it) { it.GetRuntime().GetScenes().Load("sea", LoadScene::Alone); }},
        {"fail", [](Witness&) { throw std::runtime_error("on purpose"); }},
    };
    for (const char* hook : {"created", "enabled", "frame", "disabled", "destroyed"})
        for (const char* name : {"root", "first", "second"})
            for (const auto& [what, reaction] : reactions) {
                // Names the combination in the message of a failing check, also for checks inside
                // the witnesses.
                SCOPED_TRACE(std::string(name) + " " + hook + ": " + what);
                {
                    // The inner block ends the world before the checks below, so that its teardown
                    // counts too.
                    TestWorld world;
                    Scenes& scenes = world.GetScenes();
                    scenes.Define("sea", [&](Scene&) { build(SceneObject::Create("sea")); });
                    scenes.Define("port", [&](Scene&) {
                        SceneObject& root = build(SceneObject::Create("root"));
                        build(SceneObject::Create("first", &root));
                        build(SceneObject::Create("second", &root));
                    });
                    // Set before the load, because created and enabled already run during the
                    // first step.
                    Witness::reactsAs = name;
                    Witness::reactsIn = hook;
                    Witness::reaction = reaction;
                    scenes.Load("port", LoadScene::Beside);
                    world.Step();
                    world.Step();
                    // Held as a reference, since the reaction may have ended the root or may do so
                    // in one of the next lines. Each use asks again.
                    const Ref<SceneObject> root = scenes.FindObject("root");
                    // Off, on and destroyed: this makes the disabled and destroyed hooks happen in
                    // the rounds that wait for them.
                    if (root) root->SetActive(false);
                    if (root) root->SetActive(true);
                    world.Step();
                    if (root) root->Destroy();
                    world.Step();
                }
                // A reaction that is still there was never reached, and the round would have
                // proved nothing. The exchange also clears it for the next round.
                EXPECT_FALSE(std::exchange(Witness::reaction, nullptr)) << "never came to it";
                // Reading and resetting in one go keeps one failing round from spoiling the count
                // of the next.
                EXPECT_EQ(std::exchange(Witness::living, 0), 0);
            }
}

TEST(Teardown, RunningTurnsFalseBeforeTheFinalTeardown) {
    bool running = true;
    {
        TestWorld world;
        Probe& a = SceneObject::Create("a").Add<Probe>();
        // Asks the world while it is being destroyed. The flag starts as true, so just this hook
        // can turn it false.
        a.reactions["destroyed"] = [&] { running = world.IsRunning(); };
    }
    EXPECT_FALSE(running);
}

TEST(Teardown, AServiceMayNeedAYoungerOneAsItEnds) {
    // Static, because member functions of a local class cannot use the automatic variables of the
    // function around it.
    static std::string heard;
    struct Younger {
        std::string name = "younger";
        // Leaves a mark, meant to tell a service that has ended from one that is still whole.
        ~Younger() { name = "gone"; }
    };
    struct Older {
        // Reached while the services are ending. The older one was made first, yet it must still
        // find the younger one with its name intact.
        ~Older() { heard = Service<Younger>().name; }
    };
    {
        TestWorld world;
        world.Service<Older>();
        world.Service<Younger>();
    }
    EXPECT_EQ(heard, "younger");
}

}  // namespace
}  // namespace Engine
