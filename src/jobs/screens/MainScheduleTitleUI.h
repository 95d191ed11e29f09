#pragma once

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"

class BaseHintComponent;
class EventWorkingPolicyChange;
class LanguageSwitcher;
enum class MainScheduleTitle : int;
enum class WorkingPolicy : std::int32_t;

/// The title over a group of lines of the schedule bar. It is marked while the works bureau's policy speeds them up.
class MainScheduleTitleUI : public BaseComponent {
public:
    void Init(MainScheduleTitle type);
    /// Takes the policy in force.
    void CheckPolicy(WorkingPolicy policy);
    /// Explains the mark.
    void OnClickPolicy();

    void OnStart() override;

private:
    void OnPolicyChanged(const EventWorkingPolicyChange& event);

    Engine::Field<LanguageSwitcher> Title{this, "Title"};
    Engine::Field<Engine::SceneObject> Working{this, "Working"};
    Engine::Field<BaseHintComponent> Hint{this, "Hint"};

    WorkingPolicy _relationPolicy{};  ///< the one that speeds up such jobs
};
