#pragma once

#include <memory>

#include "ui/windows/UIRootHandler.h"

class LanguageSwitcher;
class ShipyardController;
struct ShipyardInitInfo;

/// A shipyard's screen, in which ships are built or, as another window, upgraded. It is opened with a ShipyardInitInfo
/// and keeps its state when it is shown again with the same one.
class ShipyardUI : public Utility::UI::UIRootHandler {
public:
    void OnShow() override;
    void OnHide() override;

private:
    Engine::Field<LanguageSwitcher> titleText{this, "titleText"};
    Engine::Field<ShipyardController> _controller{this, "_controller"};

    std::shared_ptr<ShipyardInitInfo> _initInfo;
};
