// Opens each developers' scene again and again, works its controls, leaves it and looks for what remains. BOWSPRIT_TOUR
// names a folder for pictures.

#include "app/scenes/SceneManager.h"
#include "battle/navigation/NAVMeshSystem.h"
#include "core/types/EnumNames.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "events/properties/PropertyManager.h"
#include "startup/APPEntry.h"
#include "startup/TakePicture.h"
#include "tools/prototypes/PrototypeScene.h"
#include "ui/loading/MaskHolders.h"

namespace {

// Each name is both the scene to load and the end of a test's name, so it must be unique and made
// of letters and digits.
constexpr const char* SceneNames[]{"CrowdTest", "NavigationTest", "PropertyManagerTest", "ServicesTest",
                                   "ShipMovementTest"};
// Visit 0 warms up, visit 1 sets the measure and visits 2 to 19 are held against it.
constexpr int Visits = 20;

/// Refuses what would lead out of the test.
struct SceneKeeper : Engine::Tracked, Utility::Scene::IChangeSceneProcessor {
    using Type = Utility::Scene::SceneType;
    using Bundle = Utility::Scene::SceneBundle;
    // Any change of scene that a pressed button asks for is refused here, so the scene under test
    // stays until the test itself loads another.
    Utility::Scene::PrepareState PrepareProcess(Type, Type, const Bundle&) override {
        return Utility::Scene::PrepareState::Fail;
    }
    Engine::Routine LoadingProcess(Type, Type, Bundle) override { co_return; }
    float InitProcess(Type, Type, const Bundle&) override { return 1; }
};

// Runs the same visits for each scene name. Remains and Leftovers look from two sides: the first
// counts what may exist as long as its number stays the same, the second lists what must not exist
// at all.
class EveryScene : public PrototypeScene, public testing::WithParamInterface<const char*> {
protected:
    EveryScene() { Utility::Scene::SceneManager::Instance()->AddChangeSceneProcessor(keeper); }

    // Sliders, fields and toggles come before the buttons, so that the buttons act on changed
    // values. The time skipped at the end lets whatever they began run on before the scene is
    // left.
    void WorkControls() {
        for (auto* const slider : world.GetScenes().FindAll<Engine::Slider>()) slider->SetNormalizedValue(0.7f);
        for (auto* const field : world.GetScenes().FindAll<Engine::InputField>()) {
            field->ActivateInputField();
            field->SetText("7");
            field->DeactivateInputField();
        }
        for (auto* const toggle : world.GetScenes().FindAll<Engine::Toggle>()) toggle->Press();
        for (auto* const button : world.GetScenes().FindAll<Engine::Button>()) button->Press();
        Click({5, 0, -10});
        PressSpace();
        world.Skip(1.5, 0.1);
    }

    /// What outlives the scenes, with the number of each.
    std::map<std::string, int> Remains() {
        std::map<std::string, int> found;
        // Objects are counted by name, so a second copy of a known object shows up as 2 instead of
        // 1. Inactive ones are included, since a hidden object can be left over as well.
        for (const auto& scene : world.GetScenes().All())
            for (const Engine::Transform* const root : scene->Roots())
                for (const auto* const place :
                     root->GetObject().GetAllInChildren<Engine::Transform>(Engine::Inactive::Include))
                    ++found[place->GetObject().Name()];
        std::vector<CommonUtility::EventSystem::Counted<CommonUtility::EventSystem::EventListener>> listeners;
        CommonUtility::EventSystem::EventSystem::Instance().DumpInvalidListener(listeners);
        // The prefix keeps listeners apart from objects of the same name, so that one comparison
        // of maps covers both.
        for (const auto& listener : listeners) ++found["listener of " + listener->CacheName()];
        return found;
    }

    /// What nobody but a scene makes anew. Properties are taken away.
    static std::vector<std::string> Leftovers() {
        std::vector<std::string> found = WhoHoldsTheMask();
        auto& properties = CommonUtility::EventSystem::PropertyManager::Instance();
        // Removing is the question and the cleanup in one: success means that the property was
        // still there, and the next visit starts without it.
        for (const Core::EnumEntry& key : Core::EnumEntries<PropertyObserve::PropertyKey>())
            if (properties.RemoveProperty(key.name)) found.push_back("property " + std::string(key.name));
        // NavigationTest uses mesh 0 and CrowdTest mesh 1000; an update that succeeds shows that
        // the mesh is still there.
        for (const int mesh : {0, 1000})
            if (NAVMeshSystem::PostUpdate(mesh, 0)) found.push_back("mesh " + std::to_string(mesh));
        return found;
    }

    SceneKeeper keeper;
};

TEST_P(EveryScene, LeavesNothingBehind) {
    std::map<std::string, int> first;
    for (int visit = 0; visit < Visits; ++visit) {
        Load(GetParam());
        if (visit == 0) APPEntry::Initialize();  // as the workshop does; it needs the camera of a scene
        WorkControls();
        if (visit == 0) TakePicture(world, GetParam());
        Load("EmptyScene");
        // Gives what ends with a delay the time to do so before anything is counted.
        world.Skip(0.5, 0.1);
        const auto remains = Remains();
        // Must run on visit 0 too, though its result is not looked at then, because it takes away
        // the properties that visit 1 would otherwise find.
        const auto leftovers = Leftovers();
        // Only the game has a screen between its scenes.
        std::erase_if(world.complaints, [](const std::string& line) { return line.ends_with("UiHandler is null"); });
        if (visit == 0) continue;  // it has made what all scenes share
        ASSERT_THAT(leftovers, testing::IsEmpty()) << "visit " << visit;
        // Something made once counts the same on every visit. Something left by each visit would
        // be one more on visit 2 than on visit 1 and fail there.
        if (visit == 1) first = remains;
        ASSERT_EQ(remains, first) << "visit " << visit;
    }
}

INSTANTIATE_TEST_SUITE_P(Prototypes, EveryScene, testing::ValuesIn(SceneNames),
                         [](const auto& test) { return std::string(test.param); });

}  // namespace
