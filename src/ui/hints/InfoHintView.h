#pragma once

#include "ui/binding/InvokeEvents.h"

/// Explains something in a title and a text, which data binds to widgets.
class InfoHintView : public Engine::Component {
public:
    StringInvokeEvent titleDisplay{this, "titleDisplay"};
    StringInvokeEvent contentDisplay{this, "contentDisplay"};

    void InitView(const std::string& title, const std::string& content);
    void Show();
    void Hide();
};
