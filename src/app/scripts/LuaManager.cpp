/*
 * Brings the script from the content server into the script engine. Initialize renews the engine's
 * globals, compares the server's build time with the one noted at the last start, and fetches the
 * script if one is due; the text is deciphered, its signature and version are checked, and then it
 * runs. Two flags link the steps: _isLoadLua tells that the last comparison found a difference,
 * _isScriptDue that a script still has to run.
 */
#include "app/scripts/LuaManager.h"

#include "app/CommonNames.h"
#include "app/scripts/DESEncripter.h"
#include "app/scripts/ScriptSignature.h"
#include "app/settings/LoadConfigSaveData.h"
#include "core/log/Debug.h"
#include "core/text/ParseInteger.h"
#include "engine/device/StoredSettings.h"
#include "engine/device/Web.h"
#include "engine/script/ScriptEngine.h"

using Utility::Resource::LoadConfigSaveData;

ENGINE_COMPONENT(LuaManager);

std::string LuaManager::ScriptUrl(std::string_view file) {
    return LoadConfigSaveData::ActiveConfigData().FinalPrefixUrl() + "Lua/" + std::string(file);
}

Engine::Routine LuaManager::Initialize(float interval, int retry) {
    _initialized = false;
    Engine::Service<Engine::ScriptEngine>().RenewGlobals();
    co_await DoCheckLua(interval, retry);
    if (_isScriptDue) co_await LoadLua(interval, retry);
    _initialized = true;
}

Engine::Routine LuaManager::DoCheckLua(float interval, int retry) {
    if (LoadConfigSaveData::ActiveConfigData().UseAssetBundle()) co_await LoadTime(interval, retry);
}

Engine::Routine LuaManager::LoadTime(float interval, int retry) {
    const std::string url = ScriptUrl("LuaBuildTime.txt");
    Debug::Log("LuaManager Initialize lua time url: " + url, LogTag::System);
    _isLoadLua = false;  // unless the server says otherwise
    Engine::Routine loading = RetryLoadText(url, interval, retry, {this, &LuaManager::OnLoadedTimeText});
    co_await std::move(loading);
}

void LuaManager::OnLoadedTimeText(const std::string& time) {
    _isLoadLua = _buildTimeString.empty() || _buildTimeString != time;
    // Once set, the flag outlasts an equal build time, so a script whose download failed is
    // fetched again at the next start.
    _isScriptDue |= _isLoadLua;
    // A check made after Initialize has ended leaves the note alone: started with time A, it
    // reports B as new each time until the next start.
    if (!_initialized) _buildTimeString = time;
}

Engine::Routine LuaManager::LoadLua(float interval, int retry) {
    const std::string url = ScriptUrl("LuaHotfix.txt");
    Debug::Log("LuaManager Initialize lua url: " + url, LogTag::System);
    Engine::Routine loading = RetryLoadText(url, interval, retry, {this, &LuaManager::OnLoadedLuaText});
    co_await std::move(loading);
}

void LuaManager::OnLoadedLuaText(const std::string& data) {
    // Decrypt answers the text itself when it cannot decipher it, so the signature check decides
    // on whatever comes out. A refused script stays due.
    if (RunIfGenuine(DESEncripter().Decrypt(data))) _isScriptDue = false;
}

bool LuaManager::RunIfGenuine(const std::string& luaScript) {
    if (!Engine::Service<ScriptSignature>().IsGenuine(luaScript)) {
        Debug::LogError("A downloaded script bears no valid signature and is not run", LogTag::System);
        return false;
    }
    constexpr const char* lastVersion = "ScriptVersion";
    auto& stored = Engine::Service<Engine::StoredSettings>();
    const auto version = ScriptSignature::VersionOf(luaScript);
    if (!version) {
        Debug::LogError("The version of a downloaded script is no number of 64 bits, and it is not run",
                        LogTag::System);
        return false;
    }
    // Earlier releases have left an integer.
    const auto last = Core::ParseInteger<std::int64_t>(stored.Text(lastVersion)).value_or(stored.Integer(lastVersion));
    // An equal version passes, so the same script can run again at a later start: with 7 stored, 7
    // and 8 run and 6 does not.
    if (*version < last) {
        Debug::LogErrorFormat("A downloaded script has version {0}, which is older than {1}, and is not run", *version,
                              last, LogTag::System);
        return false;
    }
    // Noted before the run, so a script that throws still counts as the last version, and the
    // caller still gets true.
    stored.Set(lastVersion, std::to_string(*version));
    DoString(luaScript);
    return true;
}

void LuaManager::DoString(std::string_view luaScript) {
    try {
        Engine::Service<Engine::ScriptEngine>().Run(luaScript, "chunk");
    } catch (const std::exception& error) {
        Debug::LogError(error.what());
    }
}

Engine::Routine LuaManager::RetryLoadText(std::string url, float interval, int retry,
                                          Engine::Callback<void(const std::string&)> onResult) {
    // The wait follows each failure, the last one too: with retry 2 and an interval of 5, three
    // failed requests take 15 seconds of waiting, and onResult is not called.
    for (int tries = 0;; ++tries) {
        const auto transfer = Engine::Service<Engine::Web>().Send({.url = url});
        co_await transfer;
        if (transfer->Result() == Engine::WebResult::Success) {
            onResult(transfer->Body());
            co_return;
        }
        Debug::LogError("LuaManager RetryLoadText error: " + transfer->Error(), LogTag::System);
        Debug::LogError("LuaManager RetryLoadText doRetry", LogTag::System);
        co_await Engine::Seconds(interval);
        if (tries >= retry) co_return;
    }
}

void LuaManager::LoadScript(std::string url) {
    StartRoutine(LoadText(std::move(url)));
}

Engine::Routine LuaManager::LoadText(std::string url) {
    const auto transfer = Engine::Service<Engine::Web>().Send({.url = url});
    co_await transfer;
    if (transfer->Result() == Engine::WebResult::Success) RunIfGenuine(transfer->Body());
}

void LuaManager::OnSingletonDestroy() {
    Engine::Service<Engine::ScriptEngine>().RestoreAll();
}
