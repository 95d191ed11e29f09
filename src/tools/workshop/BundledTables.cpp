/*
 * Reloads all tables through a loader that requests them as text assets. The requests answer
 * later, so the callbacks carry what they need with them, and the loader is kept as a member until
 * the reload reports its end.
 */
#include "tools/workshop/BundledTables.h"

#include <algorithm>

#include "app/tables/TableSystem.h"
#include "core/types/Format.h"
#include "engine/assets/TextAsset.h"
#include "engine/loop/Log.h"
#include "engine/loop/Runtime.h"
#include "resources/loading/LoadManager.h"
#include "tables/SettingsManager.h"
#include "tables/Table.h"

namespace {

// Also true for a file that belongs to no table, since there is nothing that could have failed to
// load.
bool IsTableLoaded(const std::string& fileName) {
    return std::ranges::all_of(TableManager::SettingsManager::SettingsList(),
                               [&](const auto* table) { return table->FileName() != fileName || table->IsLoaded(); });
}

}  // namespace

void BundledTables::Load(Engine::Component& owner, std::function<void()> onLoaded,
                         std::function<void(const std::string& fileName)> onMissing) {
    using Tavrin::Modules::TextCallback;
    using namespace Utility::Resource;
    const auto load = [&owner, onMissing = std::move(onMissing)](const std::string& fileName,
                                                                 const TextCallback& invoke) {
        // Runs when the request ends, after the function around it has returned, hence the copies
        // of the name and both callbacks.
        const auto finish = [&owner, onMissing, fileName, invoke](AssetRequestBase<Engine::TextAsset>& request) {
            if (const auto file = request.LoadedAsset()) {
                invoke(std::string(file->Text()));
                // A file that is there can still fail to fill its table, so this is checked after
                // the text was handed over. Such a file goes on to onMissing just like an absent
                // one.
                if (IsTableLoaded(fileName)) return;
            } else {
                owner.GetRuntime().GetLog().Write(
                    Engine::LogLevel::Warning,
                    Core::Format("Remote Update TableSetting Fail, FileName:[{0}]", fileName));
            }
            if (onMissing) onMissing(fileName);
        };
        LoadManager::Instance()->LoadResourceWithCallback<Engine::TextAsset>(TableSystem::SettingPath + fileName,
                                                                             {&owner, finish});
    };
    // Must be in place before the reload starts asking for files.
    _loader.emplace(load, Tavrin::Modules::CustomLoadSetting::Place::InsteadOfOthers);
    TableManager::SettingsManager::AllSettingsReload(
        [this, self = Engine::Ref(&owner), onLoaded = std::move(onLoaded)] {
            // Guards the call into a component that is gone. The object itself is captured as a
            // bare pointer, so it has to live as long as the owner.
            if (!self) return;
            // Comes before onLoaded, which may call Load again: a reset afterwards would drop the
            // new loader.
            _loader.reset();
            onLoaded();
        });
}
