/*
 * Ties the console's command line to its three lists. A click on a ready-made or earlier command
 * only writes it into the input, where parameters can still be added. SendCmd hands the line to
 * PmSystem and records it in the history and the messages. Results come back separately, as
 * PmCmdEvent, and are listed by the listener registered in OnCreated.
 */
#include "tools/console/commands/PmCmdUi.h"

#include <cmath>

#include "app/commands/PmCmdEvent.h"
#include "app/commands/PmSystem.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/types/Format.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Text.h"
#include "services/input/PmAddMessageEvent.h"
#include "tools/console/commands/PmCmdFiller.h"
#include "tools/console/commands/PmHistoryFiller.h"
#include "tools/console/commands/PmMsgFiller.h"
#include "tools/console/commands/PmUiCtrlBtn.h"
#include "ui/buttons/IndexRecordButton.h"
#include "ui/lists/ListScrollRect.h"

ENGINE_COMPONENT(PmCmdUi);
ENGINE_OPERATION(PmCmdUi, SendCmd);
ENGINE_OPERATION(PmCmdUi, ToggleHistoryList);
ENGINE_OPERATION(PmCmdUi, ToggleCmdList);
ENGINE_OPERATION(PmCmdUi, TogglePmUi);

namespace {

// Goes by the list's own flag, not by whether its parents are shown.
void ShowOrHide(Engine::SceneObject& list) {
    list.SetActive(!list.IsActiveSelf());
}

}  // namespace

void PmCmdUi::OnCreated() {
    RegisterListener(&PmCmdUi::OnReceivePmCmd);
    RegisterListener(&PmCmdUi::OnReceieveAddMessage);
    UIRootHandler::OnCreated();
}

void PmCmdUi::OnStart() {
    DestroyUI();
}

void PmCmdUi::SendCmd() {
    // Kept as a string of its own, since the input is emptied at the end while the line is still
    // needed for both lists.
    const std::string line = input->GetText();
    auto* const commands = GetSubsystem<PmSystem>();
    if (line.empty() || !commands) return;
    commands->ProcessCommand(line);
    // Entered whatever the outcome, so a command that failed can be picked again and corrected.
    historyFiller->AddCommand(line);
    msgFiller->AddMessage(Core::Format("Call [ {0} ]", line));
    historyFiller->GetObject().SetActive(false);
    cmdFiller->GetObject().SetActive(false);
    input->SetText("");
}

void PmCmdUi::ToggleHistoryList() {
    ShowOrHide(historyFiller->GetObject());
}

void PmCmdUi::ToggleCmdList() {
    ShowOrHide(cmdFiller->GetObject());
}

void PmCmdUi::TogglePmUi(bool isOpen) {
    const Engine::Vector2 place = bgRect->AnchoredPosition();
    // Only the sign of x tells open from closed: a panel at -300 opens to 300 and closes to -300.
    // Repeating a call changes nothing.
    bgRect->SetAnchoredPosition({isOpen ? std::abs(place.x) : -std::abs(place.x), place.y});
    ctrlBtn->ChangeImage(isOpen);
}

void PmCmdUi::OnCmdBtnClick(const std::string& cmd) {
    Write(cmd);
    cmdFiller->GetObject().SetActive(false);
}

void PmCmdUi::OnHistoryBtnClick(const std::string& historyCmd) {
    Write(historyCmd);
    historyFiller->GetObject().SetActive(false);
}

// Replaces whatever was typed before.
void PmCmdUi::Write(const std::string& line) {
    input->ActivateInputField();
    input->SetText(line);
}

void PmCmdUi::OnReceivePmCmd(const PmCmdEvent& event) {
    msgFiller->AddMessage(
        Core::Format("Result: {0}, echo: {1}, callback: {2} ", event.result, event.strEcho, event.strCallback));
}

void PmCmdUi::OnReceieveAddMessage(const PmAddMessageEvent& event) {
    msgFiller->AddMessage(event.content);
}
