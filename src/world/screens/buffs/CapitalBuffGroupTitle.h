#pragma once

#include "engine/template/Field.h"

class UITextHandler;

/// The heading of a group of buffs.
class CapitalBuffGroupTitle : public Engine::Component {
public:
    /// Of this type's group.
    void RefreshView(int typeId);

private:
    Engine::Field<UITextHandler> _buffGroupName{this, "_buffGroupName"};
    Engine::Field<Engine::SceneObject> _buffHintGo{this, "_buffHintGo"};  ///< for groups whose buffs replace each other
};
