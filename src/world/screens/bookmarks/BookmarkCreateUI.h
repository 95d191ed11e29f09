#pragma once

#include "app/subsystems/RequestMark.h"
#include "ui/windows/UIRootHandler.h"

class LocationTextUI;
struct BookmarkCreateUiInitData;

namespace Engine {
class InputField;
class Toggle;
}  // namespace Engine

/// Bookmarks a place on the world map, or changes a bookmark. It opens with a BookmarkCreateUiInitData, and closes once
/// the server has accepted.
class BookmarkCreateUI : public Utility::UI::UIRootHandler {
public:
    void OnStart() override;
    void OnShow() override;

    void OnSaveClick();

private:
    Engine::Field<LocationTextUI> posText{this, "posText"};
    Engine::Field<Engine::InputField> nameInputField{this, "nameInputField"};
    Engine::Field<Engine::Toggle> favoriteToggle{this, "favoriteToggle"};
    Engine::Field<Engine::Toggle> friendToggle{this, "friendToggle"};
    Engine::Field<Engine::Toggle> enemyToggle{this, "enemyToggle"};

    std::shared_ptr<const BookmarkCreateUiInitData> _uiInitData;  ///< null when it was opened without any
    Subsystems::RequestMark _saving;
};
