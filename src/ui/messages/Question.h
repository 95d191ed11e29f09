#pragma once

#include <string>

#include "ui/messages/MessageBoxRequest.h"

namespace Utility {

/// "Do you really want to...?": a box with a button for yes and one for no, which both close it.
///
///     MessageBoxManager::Ask({.title = "{Message_100070}",
///                             .content = "{Message_100071}",
///                             .onYes = {this, [this, item] { Use(item); }}});
struct Question {
    using Action = MessageBoxRequest::Action;

    /// By it the question can be withdrawn, such as when what it is about has ended.
    std::string name;
    std::string title;
    std::string content;
    MessageBoxRequest::Parameters parameters;  ///< of the content
    std::string yes = MessageBoxRequest::ConfirmStringKey;
    std::string no = MessageBoxRequest::CancelStringKey;
    Action onYes;
    Action onNo;
    bool hasCloseButton = false;  ///< a third way out, which does nothing
    bool closesByTouchOutside = true;
};

}  // namespace Utility
