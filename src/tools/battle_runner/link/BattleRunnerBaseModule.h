#pragma once

#include <functional>
#include <string>

#include "tools/battle_runner/link/BattleMessageTcpClientPeer.h"

namespace BattleRunnerModule {

/// What both ends of the link share: the battles, and the tables that they read, which devices take from the server.
///
/// Modules may share a process: battles run side by side, and tables are exchanged only while none runs.
class BattleRunnerBaseModule {
public:
    enum class RunnerMode { Server, Client };
    using ComparedResult = BattleMessageTcpClientPeer::ComparedResult;

    virtual ~BattleRunnerBaseModule() = default;
    BattleRunnerBaseModule(const BattleRunnerBaseModule&) = delete;
    BattleRunnerBaseModule& operator=(const BattleRunnerBaseModule&) = delete;

    const RunnerMode Mode;
    int serverPort = 7777;
    std::string serverHost = "127.0.0.1";
    /// Where the results of both sides go, to be compared by hand when they differ.
    std::string logRoot = "CheckDataLog";
    std::string logOkRoot = "CheckDataLog/OK";

    /// Names the folder of the battle data, which holds the tables and BattleUseData. It counts for the whole process,
    /// and a later call changes nothing. Without a name it is the one beside the program.
    virtual void Init(const std::string& dataRoot = "");
    /// Handles what has come over the link; to be called in every frame.
    virtual void UpdateRunner() = 0;

protected:
    /// The machine is described by its model and system; the link adds its address.
    BattleRunnerBaseModule(RunnerMode mode, const RegisterDevice& machine);

    static const std::string& DataRoot();
    /// The files of the own folder, if there is one, and the version of the battle data, which results bear.
    static TableSettingSync ReadTables();
    /// Gives the process these tables, and calls back when not one was missing or broken.
    static void ReloadAllTable(const TableSettingSync& tables, const std::function<void()>& onLoaded);
    /// Whether they are those of the last reload.
    static bool HasTables(const TableSettingSync& tables);

    /// Names come from the other end, which may send very long ones.
    static std::string Shorten(const std::string& name) { return name.substr(0, 80); }

    /// Fights the battle on the caller's thread. One that cannot be fought has the result -1.
    static BattleMessageTcpClientPeer::Output RequestExecuteBattleRunner(const ExecuteBundleInput& bundle,
                                                                         bool isServer);
    /// Writes the parts of the result that there are to `<root>/<battle>/<battle>_<id>_[<device>]...`. Another result
    /// that has this name keeps it, and this one gets a number. Throws std::system_error.
    static void DumpBattleResultWithPrefix(const std::string& root, const ExecuteBundleOutput& result,
                                           const std::string& id, const RegisterDevice& device);

    const RegisterDevice _machine;

private:
    static inline std::string s_dataRoot;
};

}  // namespace BattleRunnerModule
