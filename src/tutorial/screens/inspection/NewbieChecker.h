#pragma once

#include <string>

#include "engine/object/Component.h"

namespace TableManager {
class PerformSetting;
class TeachSetting;
}  // namespace TableManager

/// Says in words what starts a lesson, what it needs and what it plays, by the tables alone. It reads these anew when
/// it is made, so that designers see what they have just written.
class NewbieChecker : public Engine::Component {
public:
    /// False, with empty texts, when there is no such lesson. Keys in the texts are still to be translated.
    static bool GetTeachInfo(int teachId, std::string& trigger, std::string& condition, std::string& perform);
    // These have a line for each condition or step.
    static void GetCondition(const TableManager::TeachSetting& setting, std::string& text);
    static void GetAllPerformText(int performId, std::string& text);
    static void GetPerformText(const TableManager::PerformSetting& setting, std::string& text);

    void OnCreated() override;

private:
    static std::string GetTrigger(const TableManager::TeachSetting& setting);
};
