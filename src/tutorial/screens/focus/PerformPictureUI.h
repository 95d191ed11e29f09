#pragma once

#include <vector>

#include "ui/windows/UIRootHandler.h"

class LanguageSwitcher;
namespace Engine {
class Button;
class Image;
}  // namespace Engine
namespace TableManager {
class PerformPictureSetting;
}

/// A story in pictures, which the player leafs through. It opens with a PerformPictureInitData.
class PerformPictureUI : public Utility::UI::UIRootHandler {
public:
    /// Forwards or back, up to the last or first page.
    void TurnPage(int offset);

    void OnShow() override;
    void OnHide() override;

private:
    void Refresh();

    Engine::Field<LanguageSwitcher> title{this, "title"};
    Engine::Field<LanguageSwitcher> content{this, "content"};
    Engine::Field<Engine::Image> picture{this, "picture"};
    Engine::Field<Engine::Button> prev{this, "prev"};
    Engine::Field<Engine::Button> next{this, "next"};
    Engine::Field<Engine::SceneObject> closeBtnGo{this, "closeBtnGo"};
    Engine::Field<LanguageSwitcher> pageView{this, "pageView"};
    int _page = 0;
    Engine::Callback<void()> _onEnd;
    std::vector<const TableManager::PerformPictureSetting*> _list;
};
