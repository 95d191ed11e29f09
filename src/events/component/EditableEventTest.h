#pragma once

#include "engine/ui/Text.h"
#include "events/component/BaseComponent.h"

/// For developers: shows in a text that the two test events arrive.
class EditableEventTest : public BaseComponent {
public:
    void OnStart() override;

private:
    Engine::Field<Engine::Text> _gameStateText{this, "_gameStateText"};
};
