/*
 * Checks references that are kept as a path and loaded on demand, and a group that waits for
 * several such loads. The fixture writes one template with a Crane component and one without, and
 * the tests run frames until a reference counts as loaded. Being loaded and having data are
 * separate things here: a load that finds nothing still ends. The group tests call the processing
 * themselves in each round, because that call is what moves the group on and runs its callbacks.
 */
#include "resources/loading/ObjectFieldSaveAsString.h"

#include "resources/loading/LoadingWorld.h"
#include "resources/loading/WaitForMultipleObjectAction.h"

namespace Utility {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

struct Crane : Engine::Component {};
ENGINE_COMPONENT(Crane);

struct Dock : Engine::Component {
    Engine::Field<ObjectFieldSaveAsString<Crane>> crane{this, "crane"};
    Engine::FieldList<TemplateObjectField> ships{this, "ships"};
};
ENGINE_COMPONENT(Dock);

class ObjectFieldSaveAsStringTest : public testing::Test {
protected:
    void SetUp() override {
        world.Write("Assets/Crane.template", R"({"name": "Crane", "components": {"Crane": {}}})");
        world.Write("Assets/Ship.template", R"({"name": "Ship"})");
    }
    template <class Reference>
    bool WaitFor(const Reference& reference) {
        // StepsUntil gives 0 when the reference is loaded already and -1 when it gives up, so
        // every answer from 0 up counts as success.
        return world.StepsUntil([&] { return reference.IsLoaded(); }) >= 0;
    }

    Resource::LoadingWorld world;
};

TEST_F(ObjectFieldSaveAsStringTest, IsStoredAsAPathAndLoadsOnDemand) {
    Dock& original = Engine::SceneObject::Create("dock").Add<Dock>();
    Engine::SetField(original, "crane", Engine::Value("Assets/Crane.template"));
    // The clone takes over the path but not the loading: further down it is loaded while the
    // original is not.
    Dock& dock = *original.GetObject().Clone().Get<Dock>();
    EXPECT_EQ(dock.crane->Filename(), "Crane");
    // Asking before the load gives nothing and leaves the complaint that the next line looks for.
    EXPECT_FALSE(dock.crane->GetData());
    EXPECT_THAT(world.complaints, Contains(HasSubstr("call load first !!! Assets/Crane.template [Crane]")));

    bool isOver = false;
    // The routine gets references, so the dock and the flag must live until it has ended.
    const auto wait = [](const Dock& waiting, bool& over) -> Engine::Routine {
        co_await waiting.crane->UntilLoaded();
        over = true;
    };
    dock.StartRoutine(wait(dock, isOver));
    ASSERT_GE(world.StepsUntil([&] { return isOver; }), 0);
    EXPECT_TRUE(dock.crane->GetData());
    EXPECT_FALSE(original.crane->IsLoaded());

    // A new path drops what was loaded, so the reference has to be loaded once more. The ship
    // lacks the component, hence that load ends without data.
    dock.crane->SetPath("Assets/Ship.template");
    EXPECT_FALSE(dock.crane->IsLoaded());
    dock.crane->Load();
    ASSERT_TRUE(WaitFor(dock.crane.Get()));
    EXPECT_FALSE(dock.crane->GetData()) << "the ship has no crane";
}

TEST_F(ObjectFieldSaveAsStringTest, AReferenceToNothingIsLoadedWithNothing) {
    TemplateObjectField empty, missing("Assets/Nothing.png");
    // An empty path needs no frame to be loaded, whereas the missing file is given frames to come
    // to its end.
    empty.Load();
    EXPECT_TRUE(empty.IsLoaded());
    missing.Load();
    ASSERT_TRUE(WaitFor(missing));
    EXPECT_FALSE(empty.GetData() || missing.GetData());
}

TEST_F(ObjectFieldSaveAsStringTest, SeveralAreWaitedForTogether) {
    TemplateObjectField ship("Assets/Ship.template"), crane("Assets/Crane.template"), late("Assets/Ship.template");
    WaitForMultipleObjectAction loads("dock");
    std::vector<std::string> heard;
    const auto note = [&](const char* text) {
        return WaitForMultipleObjectAction::Callback::Unowned([&heard, text](const auto&) { heard.push_back(text); });
    };
    loads.OnCompleted.Add(note("completed"));
    // An action that is null is left out: its callback is not heard and it does not count in the
    // list of completed loads.
    loads.AddLoadingAction(nullptr, note("nothing"));
    // This callback adds a load while the group is handing out results, which must start a second
    // round and not get lost.
    loads.AddLoadingAction(ship.UntilLoaded(), WaitForMultipleObjectAction::Callback::Unowned([&](const auto&) {
                               heard.push_back("ship");
                               loads.AddLoadingAction(late.UntilLoaded(), note("late"));
                           }));
    using enum WaitForMultipleObjectAction::LoadingState;
    ASSERT_GE(world.StepsUntil([&] { return loads.ProcessLoadingProcess() == Idle; }), 0);
    // Each round tells OnCompleted before the callbacks of its own loads, so the order is
    // completed, ship, then completed, late.
    EXPECT_THAT(heard, ElementsAre("completed", "ship", "completed", "late"));
    EXPECT_EQ(loads.CompleteList().size(), 2u);

    loads.Clear();
    loads.AddLoadingAction(crane.UntilLoaded());
    EXPECT_EQ(loads.ProcessLoadingProcess(), Loading) << "an idle group begins anew";
    ASSERT_GE(world.StepsUntil([&] { return loads.ProcessLoadingProcess() == Idle; }), 0);
    // Clear() has dropped ship and late, so only the new load is listed.
    EXPECT_THAT(loads.CompleteList(), ElementsAre(crane.UntilLoaded()));
}

TEST_F(ObjectFieldSaveAsStringTest, AGroupGoesOnWhenACallbackFails) {
    TemplateObjectField first, second;  // both are loaded at once
    WaitForMultipleObjectAction loads("dock");
    int calls = 0;
    for (const auto* field : {&first, &second})
        loads.AddLoadingAction(field->UntilLoaded(), WaitForMultipleObjectAction::Callback::Unowned([&](const auto&) {
                                   // Counted before the throw, so that a callback that fails is
                                   // counted too.
                                   ++calls;
                                   throw std::runtime_error("a broken dock");
                               }));
    // A single call is enough, since both fields are loaded from the start. The exception of the
    // first callback must neither leave this call nor keep the second from running.
    EXPECT_EQ(loads.ProcessLoadingProcess(), WaitForMultipleObjectAction::LoadingState::Idle);
    EXPECT_EQ(calls, 2);
    EXPECT_THAT(world.complaints, Contains(HasSubstr("a broken dock")));
}

}  // namespace
}  // namespace Utility
