#pragma once

#include "app/GameApp.h"
#include "base/model/PortClient.h"
#include "engine/ui/Text.h"
#include "ui/TestWidget.h"
#include "ui/hints/HintItem.h"
#include "ui/hints/HintManager.h"
#include "ui/messages/MessageBox.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/windows/UIManager.h"

namespace Standin {

/// A player who is logged in and sees hints and message boxes.
class PromptedClient : public PortClient {
protected:
    void SetUp() override {
        GameApp::SetInitialized(true);
        const auto hints = world.StartRoutine(HintManager::Instance()->Initialize());
        Boxes().LoadMessageBox();
        ASSERT_TRUE(world.PumpUntil([&] { return hints.IsDone() && Windows().IsSettingExist(UIName::MessageBox); }));
        ASSERT_NO_FATAL_FAILURE(LogIn());
        Complaints();
    }

    std::string LastHint() {
        const auto hints = world.GetScenes().FindAll<HintItem>();
        return hints.empty() ? "" : hints.back()->HintText().Text();
    }
    /// The content of the box on the screen; empty without one.
    static std::string Question() { return Boxes().IsShowing() ? Find<Engine::Text>(Box(), "_content").GetText() : ""; }
    void Agree() { Press("_positiveButtonGo"); }
    void Decline() { Press("_negativeButtonGo"); }

    static Utility::MessageBoxManager& Boxes() { return *Utility::MessageBoxManager::Instance(); }

private:
    static Utility::UI::UIManager& Windows() { return *Utility::UI::UIManager::Instance(); }
    /// Urgent questions have a box of their own, above the other.
    static Engine::Component& Box() {
        const bool isUrgent = Windows().IsSettingExist(UIName::SystemMessageBox) &&
                              Windows().GetUI(UIName::SystemMessageBox)->GetObject().IsActive();
        return *Windows().GetUI(isUrgent ? UIName::SystemMessageBox : UIName::MessageBox);
    }
    void Press(const char* button) {
        Find<Engine::Button>(Box(), button).Press();
        Settle();
    }
};

}  // namespace Standin
