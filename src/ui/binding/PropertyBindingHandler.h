#pragma once

#include <memory>

#include "ui/binding/PropertyBindInfo.h"

namespace PropertyObserve {

/// Writes the present value into the widget, and again after each change. The binding must stay where it is until the
/// listener has unsubscribed or the owner is gone. Null, with a warning, when nothing handles its types, and null when
/// the name belongs to values of another type.
std::shared_ptr<CommonUtility::EventSystem::IPropertyListener> HandleBindingInfo(const Engine::Tracked& owner,
                                                                                 PropertyBindInfo& info);

}  // namespace PropertyObserve
