#pragma once

/// A window to which the step of a lesson that opens it hands its second value.
class INewbieWindow {
public:
    virtual void InvokeByPerform(int subValue) = 0;

protected:
    ~INewbieWindow() = default;
};
