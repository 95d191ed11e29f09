#pragma once

#include <string>

#include "engine/template/Field.h"
#include "world/alerts/AlertTypes.h"

class UITextHandler;

namespace Engine {
class Image;
}

/// A stack of ships in an approaching fleet.
class AlertFleetIcon : public Engine::Component {
public:
    void Refresh(int shipId, int shipCount);

private:
    /// As far as the Information Centre knows it.
    static std::string GetExpression(eAlertType type, int value);

    Engine::Field<Engine::Image> _shipIcon{this, "_shipIcon"};
    Engine::Field<Engine::Image> _typeIcon{this, "_typeIcon"};
    Engine::Field<UITextHandler> _level{this, "_level"};
    Engine::Field<UITextHandler> _count{this, "_count"};
};
