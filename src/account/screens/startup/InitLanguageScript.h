#pragma once

#include <string>

#include "engine/object/Component.h"

/// Loads the texts of the player's language whenever the tables have been loaded, since newer content may bring both,
/// and gives those that notifications show to the device.
class InitLanguageScript : public Engine::Component {
public:
    void OnCreated() override;

private:
    void OnRecvInitEvent();
    void OnLoadResult(bool success, const std::string& language);
    static void ExportText(const std::string& key);
};
