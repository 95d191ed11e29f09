#pragma once

#include <optional>

#include "account/sdk/OrvSdkRecords.h"
#include "core/types/DateTime.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "services/localisation/LanguageSwitcher.h"
#include "ui/images/IconIdToSpriteCollection.h"
#include "ui/windows/UIRootHandler.h"

namespace TableManager {
class MaintenanceSetting;
}

namespace Utility::UI {

class MaintainMsgBoxInitData : public Engine::Data {
public:
    enum class Type {
        Maintain = 0,  ///< the game is closed
        LoginTip = 1,  ///< it will be, or was
    };

    MaintainMsgBoxInitData(Type type_, OrvSdk::CustomConfig config_, Engine::Callback<void()> onLoginClick_ = {})
        : type(type_), config(std::move(config_)), onLoginClick(std::move(onLoginClick_)) {}

    Type type;
    OrvSdk::CustomConfig config;
    Engine::Callback<void()> onLoginClick;  ///< for tips
};

}  // namespace Utility::UI

/// Tells the player when the game is closed for maintenance. While it is closed, the window counts down to the end,
/// then asks whether that was all and begins the game anew.
class MaintainanceMessageBoxUI : public Utility::UI::UIRootHandler {
public:
    MaintainanceMessageBoxUI();

    void OnShow() override;
    void OnFrame() override;
    /// Ends the game.
    void OnEscape() override;

    /// Asks for the newest times, at most every 5 seconds.
    void OnRefreshClick();
    void OnForumClick();
    void OnLoginClick();

private:
    void ShowLoginTips(const OrvSdk::CustomConfig& config);
    void ShowMaintenance(const OrvSdk::CustomConfig& config);
    /// Writes the text and counts down to the end, if that is still to come. Throws std::invalid_argument when the
    /// times cannot be read.
    void ShowMaintenanceTimes(const OrvSdk::CustomConfig& config);
    void ShowCountdown();

    void DoRefresh();
    void OnRefreshFailed();
    void RefreshByConfig(const OrvSdk::ORVAppConfig& config);
    Engine::Routine UpdateBundle();

    /// For the player's language, or else for all languages; null without either.
    static const TableManager::MaintenanceSetting* FindForum();

    Engine::Field<Engine::Text> maintainContentText{this, "maintainContentText"};
    Engine::Field<Engine::SceneObject> countDownRoot{this, "countDownRoot"};
    Engine::Field<LanguageSwitcher> countDownText{this, "countDownText"};
    Engine::Field<Engine::Image> forumImage{this, "forumImage"};
    Engine::Field<Engine::Button> forumBtn{this, "forumBtn", &MaintainanceMessageBoxUI::OnForumClick};
    Engine::Field<Engine::Button> refreshBtn{this, "refreshBtn", &MaintainanceMessageBoxUI::OnRefreshClick};
    Engine::Field<Engine::Button> loginBtn{this, "loginBtn", &MaintainanceMessageBoxUI::OnLoginClick};
    Engine::Field<std::shared_ptr<IconIdToSpriteCollection>> forumIcons{this, "forumIcons"};

    std::optional<Core::DateTime> _maintainEndTime;  ///< while there is a countdown
    float _deltaTime = 0;                            ///< since the countdown was last written
    std::optional<double> _lastClickTime;            ///< of a refresh that did not fail, in real seconds
    Engine::Callback<void()> _loginCallback;
    Engine::RoutineHandle _updateTask;
};
