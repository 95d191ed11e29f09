#include "ui/messages/MessageBox.h"

namespace Utility {

MessageBox::MessageBox() = default;
void MessageBox::OnCreated() {
    UIRootHandler::OnCreated();
}
void MessageBox::Show(const MessageBoxRequest& request) {
    _currentRequest = request;
}
void MessageBox::Dismiss() {}
void MessageBox::HideAtOnce() {}
void MessageBox::Pause() {}

}  // namespace Utility
