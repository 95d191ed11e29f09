/*
 * Turns the table rows of a lesson into groups of steps and runs the phases of a group.
 * PerformFilter walks the rows in order, starts a new group where a type must stand alone, and
 * fills the groups through PerformFactory. PerformController then awaits Initialize, Execute and
 * Release, passing the neighbouring groups, whose types decide which set-up is carried over.
 */
#include "tutorial/perform/PerformGroup.h"

#include "core/types/TypeName.h"
#include "tables/player/TutorialSettings.h"
#include "tutorial/NewbieRecord.h"
#include "tutorial/perform/FlowSteps.h"
#include "tutorial/perform/SceneSteps.h"
#include "tutorial/perform/TargetSteps.h"
#include "tutorial/perform/WindowSteps.h"

using TableManager::ePerformType;
using TableManager::PerformSetting;
using TableManager::PerformSettings;

namespace Utility::Newbie {

namespace {

// Types that are missing here can share a group with the rows next to them.
constexpr std::array ExclusiveList{ePerformType::Dialogue,    ePerformType::Hint,         ePerformType::CaptureClip,
                                   ePerformType::ChangeScene, ePerformType::LoadResource, ePerformType::ShowUI,
                                   ePerformType::WaitTeach,   ePerformType::ShowPictures, ePerformType::SelectRole,
                                   ePerformType::Rename};

std::string ClassOf(const PerformBase& step) {
    return Core::SimpleName(typeid(step));
}

template <class Step>
std::unique_ptr<PerformBase> Make() {
    return std::make_unique<Step>();
}

std::unique_ptr<PerformBase> MakeStep(ePerformType type) {
    using Maker = std::unique_ptr<PerformBase> (*)();
    // By their numbers.
    static constexpr std::array<Maker, int(ePerformType::ExpandSchedule) + 1> makers{
        &Make<PerformDebug>,          &Make<PerformDialogue>,        &Make<PerformHint>,
        &Make<PerformDebug>,          &Make<PerformChangeScene>,     &Make<PerformOpenWindow>,
        &Make<PerformPluginInvoke>,   &Make<PerformWriteFlag>,       &Make<PerformLoadResource>,
        &Make<PerformWaitTeach>,      &Make<PerformCaptureClip>,     &Make<PerformTimer>,
        &Make<PerformRevealBuilding>, &Make<PerformCameraSpotLight>, &Make<PerformShowPictures>,
        &Make<PerformRename>,         &Make<PerformCloseAllUI>,      &Make<PerformSelectRole>,
        &Make<PerformExpandSchedule>};
    // A negative type becomes a huge unsigned number and so falls to PerformDebug, like one past
    // the end of the table.
    const auto number = std::size_t(type);
    return number < makers.size() ? makers[number]() : Make<PerformDebug>();
}

}  // namespace

const PerformGroup& PerformGroup::None() {
    // Has no steps, so HasPerformType is false for any type and nothing is skipped on its account.
    static const PerformGroup none;
    return none;
}

bool PerformGroup::HasPerformType(ePerformType type) const {
    // Reads the type from the bound row, so a step needs its BindSetting before its group is
    // asked.
    return std::ranges::any_of(_list, [type](const auto& step) { return step->setting().PerformType() == type; });
}

Engine::Routine PerformGroup::Initialize(const PerformGroup& prevGroup) {
    for (const auto& step : _list) {
        // Looks at the previous group alone: two steps of one type within this group are both
        // initialised.
        if (prevGroup.HasPerformType(step->setting().PerformType())) {
            NewbieRecord::WriteLine("已初始化過 [{0}:{1}]", ClassOf(*step), step->setting().ID);
            continue;
        }
        NewbieRecord::WriteLine("初始化Perform[{0}:{1}]", ClassOf(*step), step->setting().ID);
        co_await step->Initialize();
    }
}

Engine::Routine PerformGroup::Execute() {
    // An exception from a step leaves the later ones unexecuted and travels up to
    // PerformController::Play, which breaks the lesson off.
    for (const auto& step : _list) co_await step->Execute();
}

Engine::Routine PerformGroup::Release(const PerformGroup& nextGroup) {
    for (const auto& step : _list) {
        // For the groups Dialogue, Dialogue, ShowUI the first keeps its set-up for the second,
        // which releases it because ShowUI is another type.
        if (nextGroup.HasPerformType(step->setting().PerformType())) {
            NewbieRecord::WriteLine("保留不釋放 [{0}:{1}]", ClassOf(*step), step->setting().ID);
            continue;
        }
        NewbieRecord::WriteLine("釋放Perform[{0}:{1}]", ClassOf(*step), step->setting().ID);
        co_await step->Release();
    }
}

std::unique_ptr<PerformBase> PerformFactory::Create(const PerformSetting& setting) {
    auto step = MakeStep(setting.PerformType());
    // The step keeps a pointer to the row, so the row has to outlive it, and setting() must not be
    // called before this.
    step->BindSetting(setting);
    return step;
}

std::vector<std::shared_ptr<PerformGroup>> PerformFilter::GetListGroup(int performId) {
    std::vector<std::shared_ptr<PerformGroup>> groups;
    // Without rows the result is empty, and the lesson goes straight to its end.
    for (const PerformSetting* const row : PerformSettings::GetList(performId)) {
        // The rows Timer, WriteFlag, Dialogue, Timer give three groups: the first two rows
        // together, Dialogue alone, and the last Timer.
        if (groups.empty() || NeedBreakPoint(row->PerformType(), *groups.back()))
            groups.push_back(std::make_shared<PerformGroup>());
        groups.back()->Add(PerformFactory::Create(*row));
    }
    return groups;
}

bool PerformFilter::NeedBreakPoint(ePerformType performType, const PerformGroup& group) {
    // Breaks both before and after an exclusive step, so two Dialogue rows in a row get a group
    // each.
    return std::ranges::any_of(ExclusiveList, [&](ePerformType exclusive) {
        return exclusive == performType || group.HasPerformType(exclusive);
    });
}

}  // namespace Utility::Newbie
