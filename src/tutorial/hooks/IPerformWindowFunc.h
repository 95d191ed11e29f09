#pragma once

namespace Utility::Newbie {

/// A window that has a way of its own to close, when a lesson clears the screen.
class IPerformWindowFunc {
public:
    virtual void OnCloseUiClick() = 0;

protected:
    ~IPerformWindowFunc() = default;
};

}  // namespace Utility::Newbie
