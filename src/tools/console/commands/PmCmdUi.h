#pragma once

#include "ui/windows/UIRootHandler.h"

class PmAddMessageEvent;
class PmCmdEvent;
class PmCmdFiller;
class PmHistoryFiller;
class PmMsgFiller;
class PmUiCtrlBtn;

namespace Engine {
class InputField;
}

/// The game masters' console: takes a command, sends it and lists what comes back. It is loaded hidden.
class PmCmdUi : public Utility::UI::UIRootHandler {
public:
    /// Without a subsystem that takes commands the line stays.
    void SendCmd();
    void ToggleHistoryList();
    void ToggleCmdList();
    /// Slides the panel into the screen or out of it.
    void TogglePmUi(bool isOpen);

    void OnCmdBtnClick(const std::string& cmd);
    void OnHistoryBtnClick(const std::string& historyCmd);

    void OnCreated() override;
    void OnStart() override;

private:
    void OnReceivePmCmd(const PmCmdEvent& event);
    void OnReceieveAddMessage(const PmAddMessageEvent& event);
    void Write(const std::string& line);

    Engine::Field<Engine::RectTransform> bgRect{this, "bgRect"};
    Engine::Field<Engine::InputField> input{this, "input"};
    Engine::Field<PmUiCtrlBtn> ctrlBtn{this, "ctrlBtn"};
    Engine::Field<PmCmdFiller> cmdFiller{this, "cmdFiller"};
    Engine::Field<PmHistoryFiller> historyFiller{this, "historyFiller"};
    Engine::Field<PmMsgFiller> msgFiller{this, "msgFiller"};
};
