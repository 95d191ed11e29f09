/*
 * Translates the server's phases into the statuses shown in lists, and builds the rows and the
 * groups of score sources. A row for a server activity gets its status through ShownStatusOf, both
 * when it is made and when a new phase arrives.
 */
#include "events_and_quests/activities/ActivityListInfo.h"

#include <algorithm>

#include "engine/script/Hotfix.h"
#include "events_and_quests/activities/ActivityClickedRecorder.h"

std::optional<ActivityStatus> ShownStatusOf(int activityId, Wire::EClientActivityStatus status) {
    switch (status) {
        using enum Wire::EClientActivityStatus;
        case ePROMOTION:
            // The same phase shows differently once ActivityClickedRecorder holds the id, so the
            // answer may change without word from the server.
            return ActivityClickedRecorder::Contains(activityId) ? ActivityStatus::PromotionCheck
                                                                 : ActivityStatus::PromotionUncheck;
        case ePREPARATION:
            return ActivityStatus::Preparing;
        case eEXECUTION:
            return ActivityStatus::InProgress;
        case eFINALIZATION:
            return ActivityStatus::Finaliztion;
        default:
            return {};
    }
}

ActivityListInfo::ActivityListInfo(int id, int type, int score, std::vector<int> levelList,
                                   Wire::EClientActivityStatus status)
    : Type(type), Id(id), _scoreInfo(std::make_shared<ActiviyScoreInfo>(score, std::move(levelList))) {
    // Types other than these three keep the default, News.
    if (EActivityType(type) == EActivityType::eROUTINE) ItemType = ActivityItemType::Routine;
    if (EActivityType(type) == EActivityType::eWONDER) ItemType = ActivityItemType::Wonder;
    if (EActivityType(type) == EActivityType::eDAILY_QUEST) ItemType = ActivityItemType::Periodic;
    // Needs Id, which the initializer list has set; a closed phase leaves the value-initialized
    // status.
    UpdateStatus(status);
}

ActivityListInfo::ActivityListInfo(int score, std::vector<int> levelList, ActivityStatus status)
    : _status(status), _scoreInfo(std::make_shared<ActiviyScoreInfo>(score, std::move(levelList))) {}

void ActivityListInfo::UpdateStatus(Wire::EClientActivityStatus status) {
    HOTFIX(UpdateStatus, status);
    _status = ShownStatusOf(Id, status).value_or(_status);
}

void ActivitySourceInfo::Add(std::shared_ptr<Wire::ClientScoreSource> source) {
    HOTFIX(Add, source);
    // Compares pointers, so two records with equal contents are both kept.
    if (std::ranges::count(_typeInfos, source) == 0) _typeInfos.push_back(std::move(source));
}
