/*
 * Passes hint messages from anywhere to the one hint window. Initialize asks UIManager for the
 * window, which reports back through SetHintUi. Messages are not stored: those that come before
 * the window, or while lockShow is set, are lost.
 */
#include "ui/hints/HintManager.h"

#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "ui/hints/HintUi.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(HintManager);

void HintManager::OnAwake() {
    HOTFIX(OnAwake);
    StartRoutine(Initialize());
}

Engine::Routine HintManager::Initialize() {
    HOTFIX_ROUTINE(Initialize);
    // The flag lets the first call open the window; later calls just wait for it.
    if (!std::exchange(_isInitialized, true)) Utility::UI::UIManager::Instance()->Show(UIName::HintUI, false);
    co_await Engine::Until([this] { return bool(_hintUi); });
}

bool HintManager::SetHintUi(HintUi& hintUi) {
    HOTFIX(SetHintUi, hintUi);
    // The first window stays. A second one gets false and destroys itself in HintUi::OnCreated.
    if (_hintUi) return false;
    _hintUi = hintUi;
    hintUi.GetObject().SurviveSceneLoads();
    return true;
}

void HintManager::PushHintMessage(HintType hintType, const std::string& msg, const Parameters& param) {
    HOTFIX_STATIC(HintManager, PushHintMessage, hintType, msg, param);
    const HintManager* const manager = Instance();
    if (!manager || manager->lockShow) return;
    if (manager->_hintUi)
        manager->_hintUi->OnHintMessageRequest(hintType, msg, param);
    else
        CommonUtility::Debug::LogWarning("Hint view not exist!");
}
