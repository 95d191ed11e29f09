#pragma once

#include <cstdint>
#include <string>

#include "engine/motion/Tween.h"
#include "engine/template/Field.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"

class LanguageSwitcher;

namespace Engine {
class Text;
}

/// What can be done with the mails that are selected, or with a thread. Its two halves slide in from above and below
/// the window. The owner hears which button was pressed and does the rest.
class MailBoxToolbar : public Engine::Component {
public:
    using Action = Engine::Callback<void()>;

    /// The owner numbers the buttons.
    void Init(Engine::Callback<void(std::int32_t)> onClick);
    void Init(Action onSelectAll, Action onRead, Action onBackUp, Action onDelete, Action onClose);
    void OnCancel(Action onCancel);

    /// With `allCollect` the selected are in the collection, and the button takes them out of it.
    void Refresh(int selectCount, int allCount, bool allCollect);
    void Show();
    void Hide();
    bool IsShow() const { return GetObject().IsActiveSelf(); }
    float GetLowerPanelHeight() const;

    void OnClickSelectAll();
    void OnClickRead();
    void OnClickBackUp();
    void OnClickCancel();
    void OnClickDelete();
    void OnClickButton(int index);
    void OnClickClose();

    /// Moves two panels in from above and below, to where they hang.
    static void SlideIn(Engine::RectTransform& upper, Engine::RectTransform& lower);
    /// "3/10", the second number dimmed.
    static std::string CountText(int count, int all);

private:
    Engine::Field<Engine::Text> SelectCount{this, "SelectCount", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::Image> SelectAllIcon{this, "SelectAllIcon", Engine::Unset::StaysEmpty};
    Engine::FieldList<Engine::Button> Buttons{this, "Buttons"};
    Engine::Field<LanguageSwitcher> BackUpButtonText{this, "BackUpButtonText"};
    Engine::FieldList<Engine::CanvasGroup> CanvasGroups{this, "CanvasGroups"};
    Engine::Field<Engine::RectTransform> UpperPanel{this, "UpperPanel"};
    Engine::Field<Engine::RectTransform> LowerPanel{this, "LowerPanel"};

    Engine::Tween _moveSequence;  ///< of the hiding
    Action _onSelectAll, _onRead, _onBackUp, _onCancel, _onDelete, _onClose;
    Engine::Callback<void(std::int32_t)> _onClick;
};
