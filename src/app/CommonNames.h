#pragma once

// The short names of what nearly every feature uses. For .cpp files only. It declares them ahead and no more: a file
// still includes the headers of those that it calls.

namespace CommonUtility {
class Debug;
class LogTag;
namespace EventSystem {
class EventSystem;
class PropertyManager;
}  // namespace EventSystem
}  // namespace CommonUtility

namespace Localization {
class LocalizationManager;
}

namespace PropertyObserve {
enum class PropertyKey : int;
}

namespace Subsystems {
class SystemManager;
}

namespace Utility {
class MessageBoxManager;
class MessageBoxRequest;
namespace Log {
struct LogTagEx;
}
namespace Resource {
class LoadManager;
}
namespace Scene {
class SceneManager;
}
namespace Time {
class TimeManager;
}
namespace UI {
class UIManager;
}
}  // namespace Utility

using CommonUtility::Debug;
using CommonUtility::LogTag;
using CommonUtility::EventSystem::EventSystem;
using CommonUtility::EventSystem::PropertyManager;
using Localization::LocalizationManager;
using PropertyObserve::PropertyKey;
using Subsystems::SystemManager;
using Utility::MessageBoxManager;
using Utility::MessageBoxRequest;
using Utility::Log::LogTagEx;
using Utility::Resource::LoadManager;
using Utility::Scene::SceneManager;
using Utility::Time::TimeManager;
using Utility::UI::UIManager;
