#include "tools/robots/panel/RobotTestRoot.h"

#include <sstream>

#include "account/sdk/AppsFlyerEvent.h"
#include "app/CommonNames.h"
#include "app/GameApp.h"
#include "app/commands/PmCmdEvent.h"
#include "core/log/Debug.h"
#include "engine/device/Files.h"
#include "engine/device/Folders.h"
#include "engine/object/ComponentClass.h"
#include "engine/ui/Canvas.h"
#include "player/filter/ForbiddenKeyHandler.h"
#include "tables/TableLoader.h"
#include "tools/robots/core/RobotBehavior.h"
#include "tools/robots/core/RobotConnectionWraper.h"
#include "tools/robots/core/RobotUnit.h"
#include "tools/robots/panel/DebugConsole.h"
#include "tools/robots/panel/RobotList.h"
#include "tools/robots/panel/RobotSettings.h"
#include "tutorial/NewbieManager.h"
#include "ui/hints/HintManager.h"
#include "ui/loading/LoadingMask.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(RobotTestRoot);

namespace {

constexpr int MostConsoleEntries = 500;

/// Every line counts, an empty one too. Nothing, and an error in the log, when the file cannot be read.
std::optional<std::vector<std::string>> ReadLines(const std::string& path) {
    try {
        std::istringstream text(Engine::ReadFile(path));
        std::vector<std::string> lines;
        for (std::string line; std::getline(text, line);)
            lines.push_back(line.ends_with('\r') ? line.substr(0, line.size() - 1) : line);
        return lines;
    } catch (const std::system_error& error) {
        Debug::LogError(error.what());
        return std::nullopt;
    }
}

void LoadSequence(RobotBehavior::Sequence& sequence, const std::string& path) {
    if (auto lines = ReadLines(path))
        sequence = {std::move(*lines)};
    else
        sequence.lines.clear();
}

void LockAllThatNeedsAPlayer() {
    MessageBoxManager::Instance()->lockShow = true;
    HintManager::Instance()->lockShow = true;
    Utility::LoadingMask::lockShow() = true;
    NewbieManager::Instance()->lockShow = true;
    OrvSdk::AppsFlyerEvent::s_lock_appsFlyer() = true;
}

}  // namespace

RobotTestRoot::RobotTestRoot() = default;
RobotTestRoot::~RobotTestRoot() = default;

// The start.

void RobotTestRoot::OnStart() {
    GetRuntime().Service<DebugConsole>();
    initialDoneInvoke.Raise(false);
    settings->sendPMCMD.Add(this, &RobotTestRoot::OnPmCommand);
    const std::filesystem::path config = configPath.Get();
    settings->ImportData(Engine::ReadFile(
        exists(config) ? config : GetRuntime().Service<Engine::Folders>().content / "Robots" / config));
    ParsingCommands();
    GameApp::Instance()->Initialize();
    RobotTasks::Run(waitInitialize());
}

void RobotTestRoot::ParsingCommands() {
    const std::vector<std::string>& arguments = GetRuntime().Service<RobotCommandLine>().arguments;
    for (auto argument = arguments.begin(); argument != arguments.end(); ++argument) {
        if (*argument == "--nolog")
            Debug::SetAllLogVisible(std::make_shared<CommonUtility::VisiblePack>(false, false, true, true));
        if (*argument == "--autolog" || *argument == "--logfile") settings->autoWriteLog = true;
        if (*argument == "--logfile") settings->logFilePrefix = argument + 1 == arguments.end() ? "" : argument[1];
    }
}

Engine::Routine RobotTestRoot::waitInitialize() {
    co_await Engine::NextFrame();
    co_await Engine::Until([] { return GameApp::IsInitialized(); });
    LockAllThatNeedsAPlayer();
    const std::string tables = GetRuntime().Service<Engine::Folders>().content.string() + "//" + tablePath.Get();
    GameLogic::TableLoader::GetInstance().Initialize(tables, GameLogic::TableLoader::Reload::AllTables);
    Debug::Log(tables);
    ForbiddenKeyHandler::InitTries();
    usedPanel->SetWorldCamera(UIManager::Instance()->UICamera());
    RobotBehavior::BehaviorInit();
    initialDoneInvoke.Raise(true);
    if (settings->autoWriteLog) RobotTasks::Run(maintainLogCount());
    if (!orvIDsPath->empty()) CreateRobotsWithOrvID();
}

// The log.

Engine::Routine RobotTestRoot::maintainLogCount() {
    const std::filesystem::path path = DebugConsole::NewLogPath(settings->logFilePrefix);
    std::error_code ignored;
    create_directories(path.parent_path(), ignored);
    _logFile.open(path);
    if (!_logFile) Debug::LogError("The robots' log cannot be written: " + path.string());
    for (DebugConsole& console = GetRuntime().Service<DebugConsole>(); _logFile;) {
        if (console.Count() > MostConsoleEntries) console.WriteAndClear(_logFile);
        co_await Engine::Seconds(1);
    }
}

void RobotTestRoot::OnSaveLog() {
    GetRuntime().Service<DebugConsole>().SaveLog();
}

void RobotTestRoot::OnQuit() {
    if (_logFile.is_open()) GetRuntime().Service<DebugConsole>().WriteAndClear(_logFile);
}

void RobotTestRoot::OnDestroyed() {
    RobotTasks::KillAll();
    RobotBaseComponent::UnRegisterUpdate(*this);
    _targets.clear();
    OnQuit();
}

// Batches.

void RobotTestRoot::CreateALotRobot() {
    RobotConnectionWraper::s_UseOrvID() = false;
    initialDoneInvoke.Raise(false);
    _login = settings->GetLoginSetting();
    RobotTasks::Run(waitCreateSceneObject(_login.totalCount, _login.startAccount, _login.jumpIndex));
    needLoginCountInvoke.Raise(std::to_string(_login.totalCount));
}

void RobotTestRoot::CreateRobotsWithOrvID() {
    RobotConnectionWraper::s_UseOrvID() = true;
    initialDoneInvoke.Raise(false);
    _login = settings->GetLoginSetting();
    if (auto accounts = ReadLines(std::exchange(orvIDsPath.Get(), {})))
        RobotTasks::Run(waitCreateSceneObjectWithOrvID(std::move(*accounts)));
    else
        initialDoneInvoke.Raise(true);
}

Engine::Routine RobotTestRoot::waitCreateSceneObject(int needCount, std::int64_t firstAccount, int jump) {
    for (int made = 0; made < needCount; ++made, firstAccount += jump) {
        AddRobot(std::to_string(firstAccount));
        co_await Engine::NextFrame();
    }
    TryConnect();
}

Engine::Routine RobotTestRoot::waitCreateSceneObjectWithOrvID(std::vector<std::string> accounts) {
    needLoginCountInvoke.Raise(std::to_string(accounts.size()));
    for (const std::string& account : accounts) {
        AddRobot(account);
        co_await Engine::NextFrame();
    }
    TryConnect();
}

void RobotTestRoot::AddRobot(const std::string& account) {
    RobotUnit& robot = *_targets.emplace_back(RobotUnit::Allocate());
    robot.ResetForLogin();
    robot.account = account;
    robot.settings = settings.Get();
    robot.mapData = mapData;
}

void RobotTestRoot::TryConnect() {
    listView->RebuildContent();
    RobotBaseComponent::RegisterUpdate(*this);
    RobotTasks::Run(waitLogin());
    if (_targets.empty()) initialDoneInvoke.Raise(true);
}

Engine::Routine RobotTestRoot::waitLogin() {
    for (std::size_t index = 0, count = _targets.size(); index < count; ++index) {
        _targets[index]->TryLogin(_login.ip, _login.port);
        co_await Engine::Seconds(_login.intervalCreateTime / float(std::max(_login.perInterval, 1)));
    }
}

void RobotTestRoot::OnUpdate(float dt) {
    _timer += dt;
    if (_timer < 1) return;
    _timer = 0;
    loginedCountInvoke.Raise(std::to_string(std::ranges::count_if(_targets, &RobotUnit::connected)));
}

void RobotTestRoot::TryDisconnect() {
    initialDoneInvoke.Raise(true);
    needLoginCountInvoke.Raise("0");
    loginedCountInvoke.Raise("0");
    RobotBaseComponent::UnRegisterUpdate(*this);
    RobotTasks::KillAll();
    for (const auto& robot : _targets) robot->TryDisconnect();
    while (!_targets.empty()) _targets.pop_back();
    listView->RebuildContent();
}

// Commands.

void RobotTestRoot::OnPmCommand(std::string text) {
    if (text.empty()) return;
    const auto has = [&text](const char* word) { return text.find(word) != std::string::npos; };
    const std::vector<std::string> words = SplitAtBlanks(text);
    if ((has("ReChat") || has("ReName") || has("Relogin")) && words.size() < 2) return;
    if (has("ReChat")) LoadSequence(RobotBehavior::s_cachedChatSequence(), words[1]);
    if (has("ReName")) LoadSequence(RobotBehavior::s_cachedNameSequence(), words[1]);
    if (has("Relogin")) {
        orvIDsPath = words[1];
        if (!orvIDsPath->empty()) CreateRobotsWithOrvID();
        return;
    }
    for (const auto& robot : _targets) robot->SendPMCommand(text);
}
