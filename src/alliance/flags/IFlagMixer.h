#pragma once

/// A widget that puts a flag together by itself, from the pictures of FlagManager.
class IFlagMixer {
public:
    virtual ~IFlagMixer() = default;

    // By rows of the table of flags.
    virtual void SetShape(int tableId) = 0;
    virtual void SetIcon(int tableId) = 0;
    /// From 0 to 1.
    virtual void SetHue(float hue) = 0;
};
