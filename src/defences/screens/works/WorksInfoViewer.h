#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "ui/lists/RecordRows.h"

class BaseScheduleInfo;
class LanguageSwitcher;
class MainScheduleItemUI;
enum class WorkingPolicy : std::int32_t;

/// Lists what one policy speeds up: the jobs that run, or the revenue of the resources.
class WorksInfoViewer : public BaseComponent {
public:
    void UpdateScheduleInfos(WorkingPolicy policy, const std::string& name);
    /// Also happens in each frame in which jobs have come, gone or changed.
    void RefreshSchedule();

    void OnStart() override;
    void OnFrame() override;

private:
    using Lines = std::vector<std::shared_ptr<BaseScheduleInfo>>;

    static Lines GetPolicyScheduleInfoData(WorkingPolicy policy);

    Engine::Field<LanguageSwitcher> title{this, "title"};
    Engine::Field<LanguageSwitcher> noDataMessage{this, "noDataMessage"};
    Engine::Field<MainScheduleItemUI> NoBarUI{this, "NoBarUI"};  ///< for resources
    Engine::Field<MainScheduleItemUI> ItemUI{this, "ItemUI"};    ///< for jobs

    WorkingPolicy _policy{};
    bool _isDue = false;
    RecordRows _rows;
};
