// Opens a developers' scene in a window, or fights a saved battle of the simulator once for each seed, without one.

#include <algorithm>
#include <csignal>
#include <cstdio>

#include "account/device/DeviceStandIn.h"
#include "battle/simulator/SimulateSaveData.h"
#include "core/program/CommandLine.h"
#include "core/program/RequireWritable.h"
#include "core/text/ParseInteger.h"
#include "core/types/Format.h"
#include "engine/assets/Assets.h"
#include "engine/device/Files.h"
#include "engine/device/Folders.h"
#include "engine/input/Input.h"
#include "engine/loop/Routine.h"
#include "engine/loop/Runtime.h"
#include "engine/object/Scene.h"
#include "engine/template/Template.h"
#include "events/bus/EventSystemEntry.h"
#include "opengl/Window.h"
#include "services/localisation/LocalizationManager.h"
#include "startup/APPEntry.h"
#include "tables/SettingsManager.h"
#include "tables/TableLoader.h"
#include "tools/simulator/launch/BattleRunner.h"
#include "tools/simulator/launch/SaveSettings.h"
#include "tools/simulator/launch/SimulateMultiBattleResult.h"
#include "tools/workshop/FieldPanel.h"

namespace {

// Asks the runtime to quit instead of ending the process, so that Run returns and ShowScene can
// clean up. Before a runtime exists, or after it is gone, there is nothing to ask.
extern "C" void EndWorkshopOnSignal(int) {
    if (Engine::Runtime* const runtime = Engine::Runtime::CurrentOrNull()) runtime->Quit();
}

/// Each like "stageID=12", for the component whose fields the scene shows. Answers what is wrong with them.
std::string SetFields(Engine::Runtime& runtime, const std::vector<std::string>& settings) {
    // Comes before the search for a panel, so a scene without one opens as long as no fields are
    // given.
    if (settings.empty()) return {};
    auto* const panel = runtime.GetScenes().FindFirst<FieldPanel>();
    if (!panel) return "The scene has no fields to set";
    try {
        for (const std::string& setting : settings) {
            // Splits at the first "=", so "title=a=b" sets title to "a=b". There is always one, as
            // main lets no other words through to a scene.
            const std::size_t equals = setting.find('=');
            // Fields are set in the order given; those before a wrong one keep their new values.
            panel->SetField(setting.substr(0, equals), setting.substr(equals + 1));
        }
        return {};
    } catch (const Engine::WrongValue& error) {
        return error.what();
    }
}

// Scene and settings are copied because the routine runs on across frames. The runtime and
// `failed` are references and must outlive it, which holds as ShowScene waits in Run meanwhile.
Engine::Routine Open(Engine::Runtime& runtime, std::string scene, std::vector<std::string> settings, bool& failed) {
    EventSystemEntry::Instance()->Initialize();
    Localization::LocalizationManager::LoadCustomResource("English", {});
    // The texts have to be there before the scene loads and shows them.
    co_await Engine::Until(&Localization::LocalizationManager::IsLoadFinished);
    const auto load = runtime.GetScenes().Load(scene, Engine::LoadScene::Alone);
    co_await load;
    // Fields are set only if the scene has loaded; either error ends the program the same way.
    const std::string error = load->error.empty() ? SetFields(runtime, settings) : load->error;
    failed = !error.empty();
    if (failed) {
        std::fprintf(stderr, "%s\n", error.c_str());
        // Makes Run return in ShowScene, which then reads `failed` for the exit code.
        runtime.Quit();
        co_return;
    }
    APPEntry::Initialize();  // needs the camera of the scene
    const auto tools = runtime.Service<Engine::Assets>().LoadNow<Engine::Template>("CommonTemplates/DeveloperTools");
    // The tools are an extra: if the template is not there, the scene goes on without them.
    if (tools) tools->Instantiate();
}

/// Tells how each battle has ended, and what is left to both sides on average.
int FightBatch(const std::string& file, const std::string& seedList, const std::string& threads) {
    using Batch = SimulateEditor::SimulateMultiBattleResult;
    const std::vector<int> seeds = Batch::SeedsIn(seedList);
    const auto atOnce = Core::ParseInteger<int>(threads);
    // "1,2,3" has two commas and so must give three seeds. Any other number means that part of the
    // list was not read, and it is refused before a battle starts.
    if (std::ssize(seeds) != std::ranges::count(seedList, ',') + 1)
        throw std::invalid_argument("Seeds are numbers with commas between, not \"" + seedList + "\"");
    // 0 is allowed: main passes it when no number is given, which stands for one battle on each
    // core.
    if (!atOnce || *atOnce < 0) throw std::invalid_argument("There is no number of battles \"" + threads + "\"");
    SimulateEditor::BattleRunner runner;
    runner.threads = *atOnce;
    SimulateEditor::SimulateSaveData saveData;
    const auto saved = SimulateEditor::SaveSettings::Folder() / file;
    // A path that exists as given goes before a file of that name in the folder of saved battles.
    saveData.Load(Engine::ReadFile(std::filesystem::exists(file) ? std::filesystem::path(file) : saved));
    std::vector<SimulateEditor::SimulateBattleResult> results;
    Batch::Fight(runner, saveData, seeds, saveData.DefenderCount, results);
    for (const auto& battle : results)
        std::puts(Core::Format("seed {0}: {1}, defender {2}, attacker {3}", battle.randomSeed, battle.result,
                               battle.defenderFleets, battle.attackerFleets)
                      .c_str());
    // There may be no averages, and then the line is left out.
    if (const auto averages = Batch::AveragesOf(results))
        std::puts(Core::Format("average: defender {0}, attacker {1}", averages->defender, averages->attacker).c_str());
    // Fewer results than seeds means that some battles brought none, which the exit code tells.
    return results.size() == seeds.size() ? 0 : 1;
}

int ShowScene(Engine::Runtime& runtime, const std::string& scene, const std::vector<std::string>& settings) {
    std::signal(SIGINT, EndWorkshopOnSignal);
    std::signal(SIGTERM, EndWorkshopOnSignal);
    runtime.SetTargetFrameRate(60);
    // Checked before the window opens, so a mistyped name ends with a message alone.
    if (!runtime.Service<Engine::Assets>().Contains("Scenes/" + scene))
        throw std::invalid_argument("There is no scene " + scene);
    Core::RequireOwn(runtime.Service<Engine::Folders>().data);
    // The results of these two calls are not used; asking for the services before the scene starts
    // is the point.
    runtime.Service<Engine::Input>();
    runtime.Service<DeviceStandIn>();
    runtime.Service<Engine::Window>().SetTitle("Bowsprit: " + scene);
    bool failed = false;
    // The routine does its work while Run turns the frames, so `failed` has its final value only
    // after Run has returned.
    runtime.StartRoutine(Open(runtime, scene, settings, failed));
    runtime.Run();
    return failed ? 1 : 0;
}

}  // namespace

int main(int count, char** words) {
    std::string subject;
    std::vector<std::string> settings;
    Core::CommandLine line(
        "Opens a developers' scene in a window, or fights a saved battle of the simulator without one.",
        "  workshop PVEBattleTester stageID=12   sets a field of the scene\n"
        "  workshop Duel.txt 1,2,3               fights once for each seed, one battle on each core\n"
        "  workshop Duel.txt 1,2,3 2             fights two at once");
    line.Add("<scene or battle>", &subject,
             "a scene of content/Scenes, such as SimulateEditor; or what was saved there");
    line.Add("[field=value or seeds]...", &settings, "sets fields of the scene; or tells how to fight");
    return line.Run(count, words, [&] {
        const auto isSetting = [](const std::string& word) { return word.find('=') != std::string::npos; };
        // The words after the subject decide what it is: with "1,2,3 2" it is a battle, with
        // "stageID=12" or nothing at all a scene.
        const bool isBatch = !settings.empty() && std::ranges::none_of(settings, isSetting);
        // Refuses a third word for a battle, and a mixture such as "stageID=12 3", which is
        // neither.
        if (isBatch ? settings.size() > 2 : !std::ranges::all_of(settings, isSetting))
            throw std::invalid_argument(
                "A scene takes fields (stageID=12), a battle seeds (1,2,3) and how many to fight at once");
        // Made after the words are checked, so wrong ones start nothing. It is declared before the
        // loader and therefore outlives it.
        Engine::Runtime runtime;
        // For scenes that load no tables themselves. It stays, for those that read some anew.
        using Tavrin::Modules::CustomLoadSetting;
        const std::string tables = runtime.Service<Engine::Folders>().content / "TableSetting/";
        const CustomLoadSetting loader(GameLogic::TableLoader::ReadsFrom(tables),
                                       CustomLoadSetting::Place::InsteadOfOthers);
        // The loader above must exist by now, as this is what reads through it. The tables are
        // needed on both paths, for battles as well as scenes.
        TableManager::SettingsManager::AllSettingsReload({});
        return isBatch ? FightBatch(subject, settings[0], settings.size() > 1 ? settings[1] : "0")
                       : ShowScene(runtime, subject, settings);
    });
}
