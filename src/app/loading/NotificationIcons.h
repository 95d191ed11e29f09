#pragma once

class IconIdToTexture2DCollection;

/// Hands the icons of local notifications to the device, which shows them while the game does not run.
class NotificationIcons {
public:
    /// Loads them and hands over those that are new or have changed since the last time.
    static void Export();

private:
    static void Export(const IconIdToTexture2DCollection& icons);
};
