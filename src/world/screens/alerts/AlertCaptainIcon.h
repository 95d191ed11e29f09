#pragma once

#include "engine/template/Field.h"

class LanguageSwitcher;
class SceneObjectSwitch;
class UITextHandler;

namespace Engine {
class Image;
}

/// A captain of an approaching fleet. His level and quality are shown as far as the Information Centre knows them.
class AlertCaptainIcon : public Engine::Component {
public:
    void Refresh(int captainId, int level, int quality);

private:
    Engine::Field<SceneObjectSwitch> _quality{this, "_quality"};
    Engine::Field<Engine::Image> _icon{this, "_icon"};
    Engine::Field<LanguageSwitcher> _name{this, "_name"};
    Engine::Field<UITextHandler> _level{this, "_level"};
};
