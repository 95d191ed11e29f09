/*
 * Holds the applicants by player id and hands them out as a copied list that shares their records.
 */
#include "alliance/model/MemberGroup.h"

#include "engine/script/Hotfix.h"
#include "protocol/messages/Alliance.h"

void MemberGroup::Add(Applicant applicant) {
    HOTFIX(Add, applicant);
    // A null applicant is dropped, as there is no id to file him under.
    if (applicant) _applicationList.try_emplace(applicant->u64PlayerId, applicant);
}

void MemberGroup::Remove(std::uint64_t playerId) {
    HOTFIX(Remove, playerId);
    _applicationList.erase(playerId);
}

void MemberGroup::Clear() {
    HOTFIX(Clear);
    _applicationList.clear();
}

std::vector<MemberGroup::Applicant> MemberGroup::GetList() const {
    HOTFIX(GetList);
    std::vector<Applicant> list;
    for (const auto& [playerId, applicant] : _applicationList) list.push_back(applicant);
    return list;
}
