#pragma once

#include "engine/object/Scene.h"
#include "engine/template/Field.h"
#include "ui/UIName.h"

namespace Utility::UI {

/// Opens and closes a window from a button.
class UiSwitch : public Engine::Component {
public:
    Engine::Field<std::string> UIKey{this, "UIKey"};  ///< the window's name

    void ShowUi();
    void HideUi();
    /// Closes the window, which stays loaded.
    void DestroyUi();

    void OnStart() override;

private:
    void OnUiLoaded(bool isSuccess, const std::string& path, Engine::LoadScene mode);

    UIName _uiName = UIName::None;
};

}  // namespace Utility::UI
