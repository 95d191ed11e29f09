#pragma once

#include "ui/text/UITextHandler.h"

/// A button that tells its number; its click calls OnClick.
class IndexRecordButton : public Engine::Component {
public:
    Engine::Field<int> index{this, "index"};
    Engine::Field<UITextHandler> text{this, "text"};
    Engine::Callback<void(int index)> onClick;

    void OnClick();
};
