#pragma once

#include "engine/template/Field.h"
#include "engine/ui/Button.h"
#include "engine/ui/RectTransform.h"

/// What can be done with the line of another player. It opens below that line.
class ChatToolbarUI : public Engine::Component {
public:
    enum class ButtonType { Copy = 0, Reply = 1, ReportMessage = 2, GoToCoordinate = 3 };
    using Action = Engine::Callback<void()>;

    /// `parent` is the rectangle of the line.
    void Init(const Engine::RectTransform& parent, Action copy, Action tag, bool coordinate);
    bool IsShow() const { return GetObject().IsActiveSelf(); }
    void Show();
    void Hide();

    void OnClickCopy();
    void OnClickReply();
    void OnClickReportHead();
    void OnClickReportMessage();
    void OnClickToCoordinate();
    void OnClickEmpty();

private:
    Engine::Field<Engine::RectTransform> MainTransform{this, "MainTransform"};
    Engine::Field<Engine::RectTransform> ButtonRootTransform{this, "ButtonRootTransform"};
    Engine::FieldList<Engine::Button> Buttons{this, "Buttons"};

    Action _copyFunc, _tagFunc;
};
