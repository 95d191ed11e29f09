#pragma once

#include <string>

#include "engine/object/Component.h"
#include "engine/template/Field.h"
#include "engine/ui/Button.h"

namespace Engine {
class Dropdown;
class Slider;
class Text;
}  // namespace Engine

/// The page that tries the platform's games service and the agreements of the device's SDK.
class DebugUISocial : public Engine::Component {
public:
    void SignIn();
    void SignOut();
    void ReportProgress();
    void IncAchievement();
    void ShowAchievementUI();
    /// Writes them to the log.
    void PrintAssignedAgreements();
    void ReloadAssigenedAgreements();
    /// Of the chosen achievement; empty when there is none.
    std::string GetAchieventId() const;

    void OnEnabled() override;
    void OnFrame() override;

private:
    void ShowRating();

    Engine::Field<Engine::Text> socialState{this, "socialState"};
    Engine::Field<Engine::Dropdown> achievementIds{this, "achievementIds"};
    Engine::Field<Engine::Slider> achievementProgress{this, "achievementProgress"};
    Engine::Field<Engine::Button> showRatingButton{this, "showRatingButton", &DebugUISocial::ShowRating};
    Engine::Field<Engine::Button> pringAgreementsButton{this, "pringAgreementsButton",
                                                        &DebugUISocial::PrintAssignedAgreements};
    Engine::Field<Engine::Button> reloadAgreementsButton{this, "reloadAgreementsButton",
                                                         &DebugUISocial::ReloadAssigenedAgreements};
};
