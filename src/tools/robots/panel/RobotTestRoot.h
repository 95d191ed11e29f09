#pragma once

#include <fstream>
#include <memory>
#include <string>
#include <vector>

#include "engine/object/Component.h"
#include "engine/ui/Button.h"
#include "render/grid/MapData.h"
#include "tools/robots/core/RobotBaseComponent.h"
#include "tools/robots/core/RobotConfig.h"
#include "tools/robots/core/RobotTasks.h"
#include "ui/binding/InvokeEvents.h"

class RobotList;
class RobotSettings;
class RobotUnit;

namespace Engine {
class Canvas;
}

/// The words with which the process was started; a service of the runtime, which the program fills in.
struct RobotCommandLine {
    std::vector<std::string> arguments;
};

/// The root of the robots' scene. It starts the application, silences all that would need a player, and then makes
/// batches of robots, paces their logins and hands them the commands that are typed.
class RobotTestRoot : public Engine::Component, public IUpdateInterface {
public:
    static constexpr const char* SceneName = "RobotScene";

    RobotTestRoot();
    ~RobotTestRoot() override;

    /// In the order in which they were made.
    const std::vector<std::unique_ptr<RobotUnit>>& targets() const { return _targets; }

    /// As many numbered accounts as the panel says.
    void CreateALotRobot();
    /// Ends all robots and all their tasks, also the writing of the log.
    void TryDisconnect();
    void OnSaveLog();
    /// Goes to all robots. "ReChat path" and "ReName path" first load their lines and names; "Relogin path" instead
    /// adds a robot for each account id in the file.
    void OnPmCommand(std::string text);

    Engine::Field<RobotSettings> settings{this, "settings"};
    StringInvokeEvent loginedCountInvoke{this, "loginedCountInvoke"};
    StringInvokeEvent needLoginCountInvoke{this, "needLoginCountInvoke"};
    /// Whether it is ready for a first batch.
    BoolInvokeEvent initialDoneInvoke{this, "initialDoneInvoke"};
    /// Below the content folder; it ends with a separator.
    Engine::Field<std::string> tablePath{this, "tablePath"};
    /// In the working folder, or else among the robots' content.
    Engine::Field<std::string> configPath{this, "configPath"};
    /// A file of account ids to begin with.
    Engine::Field<std::string> orvIDsPath{this, "orvIDsPath"};

    void OnStart() override;
    void OnUpdate(float dt) override;
    void OnQuit() override;
    void OnDestroyed() override;

private:
    void ParsingCommands();
    Engine::Routine waitInitialize();
    Engine::Routine maintainLogCount();
    void CreateRobotsWithOrvID();
    Engine::Routine waitCreateSceneObject(int needCount, std::int64_t firstAccount, int jump);
    Engine::Routine waitCreateSceneObjectWithOrvID(std::vector<std::string> accounts);
    void AddRobot(const std::string& account);
    /// When a batch is made.
    void TryConnect();
    Engine::Routine waitLogin();

    Engine::Field<std::shared_ptr<GridMap::MapData>> mapData{this, "mapData"};
    Engine::Field<RobotList> listView{this, "listView"};
    Engine::Field<Engine::Canvas> usedPanel{this, "usedPanel"};
    Engine::Field<Engine::Button> createButton{this, "createButton", &RobotTestRoot::CreateALotRobot};
    Engine::Field<Engine::Button> disconnectButton{this, "disconnectButton", &RobotTestRoot::TryDisconnect};
    Engine::Field<Engine::Button> saveLogButton{this, "saveLogButton", &RobotTestRoot::OnSaveLog};

    std::vector<std::unique_ptr<RobotUnit>> _targets;
    RobotLoginSetting _login;  ///< of the last batch
    float _timer = 0;          ///< since the robots were counted
    std::ofstream _logFile;
};
