/*
 * Switches an explanation on and off; InitView shows it first and then raises title and text for
 * the widgets bound to them.
 */
#include "ui/hints/InfoHintView.h"

#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(InfoHintView);

void InfoHintView::InitView(const std::string& title, const std::string& content) {
    HOTFIX(InitView, title, content);
    Show();
    titleDisplay.Raise(title);
    contentDisplay.Raise(content);
}

void InfoHintView::Show() {
    HOTFIX(Show);
    GetObject().SetActive(true);
}

void InfoHintView::Hide() {
    HOTFIX(Hide);
    GetObject().SetActive(false);
}
