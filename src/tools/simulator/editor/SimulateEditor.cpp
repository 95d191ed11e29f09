/*
 * Starts the simulator as a chain of callbacks: tables, then the default battle, then the pages.
 * Each link starts the next one, so if the battle cannot be loaded, an error is logged and the
 * pages are not built.
 */
#include "tools/simulator/editor/SimulateEditor.h"

#include "battle/simulator/AllArmysScriptableObject.h"
#include "engine/loop/Log.h"
#include "engine/loop/Runtime.h"
#include "resources/loading/LoadManager.h"
#include "resources/patch/PatchManager.h"
#include "services/localisation/LocalizationManager.h"

namespace SimulateEditor {

ENGINE_COMPONENT(SimulateEditor);

using Engine::LogLevel;
using Utility::Resource::LoadManager;

void SimulateEditor::OnCreated() {
    SaveData = std::make_shared<SimulateSaveData>();
}

void SimulateEditor::OnStart() {
    Utility::Resource::PatchManager::Instance()->Initialize();
    Localization::LocalizationManager::SetCurrentLanguageCode("zh-TW");
    _tables.Load(*this, [this] { LoadSaveData([this] { Initialize(); }); });
}

void SimulateEditor::LoadSaveData(std::function<void()> onEnd) {
    StartRoutine(LoadSettings([this, onEnd = std::move(onEnd)](const BattleInfoResponse& battleInfo) {
        // The set-up is filled before it replaces SaveData, and replaced before onEnd, since
        // Initialize hands SaveData to the pages. The default times come after Load so that they
        // overwrite loaded ones.
        auto loaded = std::make_shared<SimulateSaveData>();
        loaded->Load(battleInfo);
        UseDefaultTimes(*loaded);
        SaveData = std::move(loaded);
        onEnd();
    }));
}

// Takes onEnd by value, so that it lives in the routine while this waits for the asset. On failure
// it is not called.
Engine::Routine SimulateEditor::LoadSettings(std::function<void(const BattleInfoResponse&)> onEnd) {
    const auto request =
        LoadManager::Instance()->LoadResource<AllArmysScriptableObject>(AllArmysScriptableObject::AssetFileFullPath);
    co_await request;
    const auto complain = [this](std::string_view text) { GetRuntime().GetLog().Write(LogLevel::Error, text); };
    if (!request->IsDone()) {
        complain("UnitSettingMap loading coroutine has finished, but request is not done!!!!!!!!");
        co_return;
    }
    const auto asset = request->LoadedAsset();
    if (!asset) {
        complain("UnitSettingMap loading failed!!!!!!!!");
        co_return;
    }
    onEnd(asset->battleInfoResult);
}

void SimulateEditor::UseDefaultTimes(SimulateSaveData& data) {
    data.BattleTime = 600;
    data.WaveTime = 30;
    data.DefenderCount = 50;
}

void SimulateEditor::Initialize() {
    for (const auto& page : Pages) {
        // A page gets its data before its own Init; the pages after it have none yet at that
        // moment.
        page->InitData(*this, SaveData, {this, &SimulateEditor::ChangeSelectCampType});
        page->Init();
    }
}

}  // namespace SimulateEditor
