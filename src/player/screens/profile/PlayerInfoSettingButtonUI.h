#pragma once

#include <memory>
#include <string>

#include "engine/object/Component.h"
#include "engine/template/Field.h"

class LanguageSwitcher;

namespace Engine {
class Image;
class Sprite;
}  // namespace Engine

/// A button that opens a web page, in the game or in the device's browser.
class PlayerInfoSettingButtonUI : public Engine::Component {
public:
    void Init(std::shared_ptr<Engine::Sprite> icon, const std::string& textKey, const std::string& url,
              bool useWebView);
    /// Does nothing before it has an address.
    void OnClick();

private:
    Engine::Field<Engine::Image> Icon{this, "Icon"};
    Engine::Field<LanguageSwitcher> Text{this, "Text"};

    std::string _url;
    bool _useWebView = true;
};
