#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "app/subsystems/SubsystemBase.h"
#include "core/state/FiniteState.h"
#include "core/types/EnumNames.h"
#include "engine/loop/Routine.h"
#include "events/bus/EventSystem.h"
#include "resources/loading/AssetRequest.h"
#include "tables/SettingModule.h"

class StringMapping;

namespace Engine {
class TextAsset;
}

namespace Utility::Security {
class EncryptConfig;
}

/// What higher areas do once all tables are loaded; a service of the runtime.
struct TablesLoadedSteps {
    /// Builds the filter of forbidden words from its tables.
    std::function<void()> initForbiddenWords;
};

/// Loads all data tables from the downloaded bundles. It is ready once they are there, so every subsystem that depends
/// on it can read them.
class TableSystem : public Subsystems::SubsystemBase {
public:
    static constexpr SubsystemType SystemId = SubsystemType::TableSystem;

    TableSystem();

    NESTED_NAMED_ENUM(InitState, LoadConfig = 0, LoadTable = 1, Finished = 2);

    /// The folder of the table files in the bundles.
    static const std::string SettingPath;

    /// For one more client in a process whose tables are loaded: it is ready at once.
    void UseLoadedTables() { SetReady(true); }

    /// The checksum of all data stands under "checkSum", that of a file under its name. Null as long as they are
    /// unknown.
    std::shared_ptr<const StringMapping> ServerDataCheckSum;
    std::shared_ptr<const StringMapping> ClientDataCheckSum;
    /// Compares the two and announces the result. False, without a word, while one of them is unknown.
    bool CheckTableDataCheckSum();

    /// Loads all tables anew.
    void LoadRemoteSetting();

protected:
    void OnAttached() override;
    void OnDetached() override;
    bool DoInitProcess() override;

private:
    void LoadConfig();
    void LoadEncryptConfig();
    void OnEncryptConfigLoaded(Utility::Resource::AssetRequestBase<Utility::Security::EncryptConfig>& request);
    void OnCheckSumLoaded(Utility::Resource::AssetRequestBase<StringMapping>& request);
    void CustomLoadSetting(const std::string& fileName, const Tavrin::Modules::TextCallback& invoke);
    /// Loads later what is out of reach; the player hears of it when that takes long.
    void LoadAgain(std::function<void()> load);
    std::string TextOf(const Engine::TextAsset& file) const;
    void OnTablesLoaded();

    std::optional<Tavrin::Modules::CustomLoadSetting> _loader;
    bool _enableEncrypt = false;
    Utility::FiniteState<InitState> _state{InitState::LoadConfig};
};
