#pragma once

#include <string>

#include "ui/messages/MessageBoxRequest.h"

namespace OrvSdk {
struct CustomConfig;
}

namespace Utility::Resource {
enum class AppUpdate;
}

/// Shows a message box of this name when the remote configuration tells of a newer application, and answers whether the
/// player is offered that one or must take it. Only an offer can be skipped.
Utility::Resource::AppUpdate ShowAppUpdateBox(const std::string& name, const OrvSdk::CustomConfig& config,
                                              Utility::MessageBoxRequest::Action onSkip);
