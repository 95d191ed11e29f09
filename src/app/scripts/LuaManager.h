#pragma once

#include <string>
#include <string_view>

#include "core/singleton/Singleton.h"
#include "engine/loop/Routine.h"
#include "engine/object/Callback.h"

/// Fetches the script that mends the application between its releases, and runs it once its signature is verified.
class LuaManager : public Singleton<LuaManager> {
public:
    /// Runs the content server's script unless it has run before. Ends also when the server does not answer.
    Engine::Routine Initialize(float interval, int retry);
    bool IsInitialized() const { return _initialized; }

    /// Looks whether the server has another script than at the last start.
    Engine::Routine DoCheckLua(float interval, int retry);
    bool IsLuaNeedUpdate() const { return _isLoadLua; }

    Engine::Routine LoadTime(float interval, int retry);
    Engine::Routine LoadLua(float interval, int retry);
    void OnLoadedTimeText(const std::string& time);
    void OnLoadedLuaText(const std::string& data);

    /// Fetches a text. After a failure it waits for the interval, in seconds, and tries again at most `retry` times.
    static Engine::Routine RetryLoadText(std::string url, float interval, int retry,
                                         Engine::Callback<void(const std::string&)> onResult);

    /// Runs a script. Its errors are logged.
    void DoString(std::string_view luaScript);
    /// Fetches a script that is signed but not enciphered, and runs it.
    void LoadScript(std::string url);

protected:
    void OnSingletonDestroy() override;

private:
    static std::string ScriptUrl(std::string_view file);
    /// False, with a line in the log, for a script that its makers have not signed, or that is older than the last one.
    bool RunIfGenuine(const std::string& luaScript);
    Engine::Routine LoadText(std::string url);

    bool _initialized = false;
    bool _isLoadLua = false;
    bool _isScriptDue = false;     ///< the server has a script that did not run yet
    std::string _buildTimeString;  ///< of the server's script at the last start
};
